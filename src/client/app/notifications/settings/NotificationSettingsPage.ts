/*
 * Edits the user's notification settings in sections and saves them as a whole. `createWidget`
 * loads the settings into a draft, which the sections for mailings and types also receive. The
 * limits for payments take another path: their fields are collected in `limits`, and `save` copies
 * the changed ones into the draft before it sends the draft to the server.
 */
import { Page } from '@/client/ui/Page';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { present } from '@/client/widgets/core/parts';
import { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { column, pageHint } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { NotificationSettingsApi } from '@/rest/api/messaging/NotificationSettingsApi';
import type { AccountType } from '@/rest/model/banking/Account';
import type { NumberRange } from '@/rest/model/json/ranges';
import { createMailingsSection } from './createMailingsSection';
import { createSmsSection } from './createSmsSection';
import { createTypeSections } from './createTypeSections';
import { SettingsDraft } from './SettingsDraft';
import { SettingsSection } from './SettingsSection';

const ACCOUNT_TITLE = 'infoBoxLabelMediumLeft infoBoxTitle infoBoxSpace';

/**
 * Ties a field to its place in the draft: the key of the account and the end of the range, such as
 * "min" or "max".
 */
interface Limit {
  readonly account: string;
  readonly end: keyof NumberRange;
  readonly field: AmountField;
}

export class NotificationSettingsPage extends Page {
  protected override readonly title = 'NOTIFICATION_SETTINGS.heading';
  protected override readonly floatsNotices = true;
  private draft = new SettingsDraft();
  private limits: Limit[] = [];

  protected override async createWidget(): Promise<Content> {
    const data = await this.load(NotificationSettingsApi.getNotificationSettingsDataForEdit, {
      user: 'self',
    });
    // Must come before the sections are built, because they read their first values from the draft
    // or keep a reference to it.
    this.draft = new SettingsDraft(data.settings);
    // `createLimit` appends to this list. If the widget were created again without emptying it,
    // `save` would also read the fields of the former form.
    this.limits = [];
    const sections = present([
      this.createPaymentsSection(data.userAccounts ?? []),
      data.smsAllowed && createSmsSection(this, data),
      createMailingsSection(data, this.draft),
      ...createTypeSections(data, this.draft),
    ]);
    // Needs the complete list, because opening a section closes the others in it.
    SettingsSection.connect(sections);
    return column(
      pageHint(message('NOTIFICATION_SETTINGS.hint')),
      new FormPanel(...sections),
      new ActionPanel({ key: 'UI.save', onTap: () => this.save() }).addFormStyle('smallSpace'),
    );
  }

  private createPaymentsSection(accounts: readonly AccountType[]): SettingsSection | null {
    // The account's name is shown only if there are several accounts. One account gives two rows,
    // two accounts give six, and no account gives none, in which case the whole section is left
    // out.
    const rows = accounts.flatMap((account) =>
      present<Content>([
        accounts.length > 1 && element('h3', ACCOUNT_TITLE, account.name ?? ''),
        this.createLimit(account, 'min', 'NOTIFICATION_SETTINGS.paymentNotifications.above'),
        this.createLimit(account, 'max', 'NOTIFICATION_SETTINGS.paymentNotifications.below'),
      ]),
    );
    return rows.length > 0 ? new SettingsSection('NOTIFICATION_SETTINGS.payments', rows) : null;
  }

  private createLimit(type: AccountType, end: keyof NumberRange, label: PlainKey): AmountField {
    // The draft files limits under this key. `getLimit` and `setLimit` must get the same one, or a
    // changed limit would end up in another entry than the one it was read from.
    const account = EntityHelper.getInternalNameOrId(type) ?? '';
    const field = new AmountField(type.currency ?? 2);
    field.setLabel(message(label));
    field.setMustBePositive(false);
    field.setValue(this.draft.getLimit(account, end));
    field.keepStored();
    this.limits.push({ account, end, field });
    return field;
  }

  private async save(): Promise<void> {
    // The limits are read here, not on change events: these come after a pause, and the user may tap Save before.
    for (const { account, end, field } of this.limits) {
      // Limits that the user didn't touch are skipped, so they go back in the form in which the
      // server sent them. A field that was emptied counts as a change and passes null.
      if (field.isChanged()) this.draft.setLimit(account, end, field.getValue());
    }
    await this.write(NotificationSettingsApi.saveNotificationSettings, {
      user: 'self',
      notificationSettingsEdit: this.draft.value,
    });
    // The page stays open after saving. The draft keeps the saved values, and a further save
    // builds on them.
    this.notificationHandler.showInfo(message('NOTIFICATION_SETTINGS.saved'));
  }
}
