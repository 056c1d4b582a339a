/*
 * Leads from an optional choice between landline and mobile to the form of a phone, and writes the
 * result. Both steps are shown inside the same credential step, which is the page's content and is
 * refilled by `showKindChoice` and `showForm`. `chosenKind` records which step is visible, so that
 * going back from the form returns to the choice and going back from there leaves the page. A save
 * renews the data that the form was given, reads the phone from the form and then decides where to
 * go.
 */
import { canEdit } from '@/client/utils/compatibility/users';
import { withCountries } from '@/client/utils/entities/withCountries';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { type PhoneEdit, PhonesApi } from '@/rest/api/users/PhonesApi';
import { PhoneKind } from '@/rest/model/enums';
import type { PhoneData } from '@/rest/model/users/profileEditing';
import { AbstractProfileItemPage, type ItemTexts } from './AbstractProfileItemPage';
import { PhoneForm } from './PhoneForm';
import { PhoneKindTranslationHandler } from './PhoneKindTranslationHandler';

/** Edits or adds a phone. If both mobile and landline phones can be added, the user chooses the kind first. */
export class EditPhonePage extends AbstractProfileItemPage {
  protected override readonly texts: ItemTexts = {
    newTitle: 'PHONES.newPhoneHeading',
    editTitle: 'PHONES.editPhoneHeading',
    name: 'USERS.name',
    next: 'PHONES.next',
    save: 'PHONES.save',
    remove: 'PHONES.remove',
    question: 'PHONES.removeConfirm',
    created: 'PHONES.phoneCreated',
    edited: 'PHONES.phoneEdited',
    removed: 'PHONES.phoneRemoved',
  };
  /** The kind that the user has chosen on this page. Null before the choice, and if there is nothing to choose. */
  private chosenKind: PhoneKind | null = null;
  /**
   * Kept for the life of the page, so the warning appears once and not at each change of the
   * number.
   */
  private hasWarned = false;

  /**
   * Back at the choice, the former kind is selected again. `showKindChoice` also resets
   * `chosenKind`, so the next step back leaves the page.
   */
  protected override readonly onBack = () => {
    if (this.chosenKind === null) {
      this.navigation.back();
      return;
    }
    this.notificationHandler.hideNotice();
    this.showKindChoice(this.chosenKind);
    ScriptBridge.refreshScroll(true);
  };

  protected override async createWidget(): Promise<Content> {
    const canCreateMobile = this.parameters.getChoice('canCreateMobile');
    if (!this.isNew) {
      this.showForm(await this.load(withCountries(PhonesApi.getPhoneDataForEdit), { idOrNumber: this.id }));
    } else if (canCreateMobile && this.parameters.getChoice('canCreateLandline')) {
      // No phone data is loaded yet, because the request needs the kind that the user is about to
      // choose.
      this.showKindChoice(PhoneKind.LAND_LINE);
    } else {
      // Landline is also taken if neither kind is named in the parameters.
      const type = canCreateMobile ? PhoneKind.MOBILE : PhoneKind.LAND_LINE;
      this.showForm(
        await this.load(withCountries(PhonesApi.getPhoneDataForNew), { user: this.getOwner(), type }),
      );
    }
    // Already filled by one of the branches above. Later steps replace its content without
    // building the page again.
    return this.credential;
  }

  protected override remove(confirmationPassword: string | null): Promise<unknown> {
    return this.write(PhonesApi.deletePhone, { idOrNumber: this.id, confirmationPassword });
  }

  private showKindChoice(selected: PhoneKind): void {
    const user = this.getOwner();
    const kinds = new RadioButtonGroupField<PhoneKind>('phoneKind', {
      label: message('PHONES.phoneType'),
      resolver: optionResolver((kind) => PhoneKindTranslationHandler.translate(kind)),
      options: [PhoneKind.LAND_LINE, PhoneKind.MOBILE],
    });
    kinds.setValue(selected);
    const onTap = async () => {
      const type = kinds.getValue() ?? selected;
      this.showForm(await this.load(withCountries(PhonesApi.getPhoneDataForNew), { user, type }));
      // Set only after the data has arrived: if loading fails, the choice is still visible and
      // going back has to leave the page.
      this.chosenKind = type;
      ScriptBridge.refreshScroll(true);
    };
    this.chosenKind = null;
    this.credential.around(
      new FormPanel(kinds).addFormStyle('mediumSpace'),
      new ActionPanel({ key: 'PHONES.next', onTap }),
    );
  }

  private showForm(data: PhoneData): void {
    // Someone who can't edit the phone but may manage its privacy gets the number and the name as
    // read-only. For a new phone this is false.
    const isNumberReadOnly = !this.isNew && !canEdit(data) && data.managePrivacy === true;
    const form = new PhoneForm(data, {
      name: this.createNameField(data.phone?.name, isNumberReadOnly),
      isNew: this.isNew,
      isNumberReadOnly,
      onNumberChange: () => this.warnOfLostVerification(data),
    });
    // Only the number's part is registered here, because `createNameField` has already registered
    // the name.
    this.inputs.registerForm(form.numberForm);
    this.credential.around(
      form,
      this.createActions(data, async (password) => {
        // The fresh data goes into the very object the form was built with, and this has to happen
        // before `getPhone` is called.
        Object.assign(data, await this.renew(data, PhonesApi.getPhoneDataForEdit, { idOrNumber: this.id }));
        await this.save(form.getPhone(), password);
      }),
    );
  }

  private warnOfLostVerification({ smsEnabled, phone }: PhoneData): void {
    // A warning makes sense only if there is a verification to lose: with `smsEnabled` true but
    // `verified` false, nothing is shown.
    if (this.hasWarned || !smsEnabled || !phone?.verified) return;
    this.hasWarned = true;
    this.notificationHandler.showInfo(message('PHONES.changingVerifiedPhone'));
  }

  private async save(phone: PhoneEdit, confirmationPassword: string | null): Promise<void> {
    // Starts as the id of the page, which is empty for a new phone, and is then replaced by the id
    // that the server returns.
    let id: string | null = this.id;
    if (this.isNew) {
      id = await this.write(PhonesApi.createPhone, {
        user: this.getOwner(),
        phoneNew: phone,
        confirmationPassword,
      });
    } else {
      await this.write(PhonesApi.updatePhone, { idOrNumber: id, phoneEdit: phone, confirmationPassword });
    }
    this.tellSaved();
    // A phone that is added from the notification settings is meant to get text messages.
    if (this.navigation.getPreviousAnchor() === 'NOTIFICATION_SETTINGS') {
      // Passes the id on, so that the next page knows a phone that was created just now.
      this.navigation.backOrOpen('ENABLE_PHONE_FOR_SMS', { id });
    } else {
      this.navigation.back();
    }
  }
}
