/*
 * Lists the agreements of the logged-in user and saves which optional ones are accepted. One
 * loaded result feeds both the list and the decision whether there is a save button. Tapping it
 * reads the list's state at that moment, writes it and reloads with a notice.
 */
import { reloadWithNotice } from '@/client/ui/notices/reloadWithNotice';
import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AgreementsList } from '@/client/widgets/confirmation/AgreementsList';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { HintField } from '@/client/widgets/fields/text/HintField';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { AgreementsApi } from '@/rest/api/users/AgreementsApi';

/** Shows the user's agreements. The user can still accept or revoke the optional ones. */
export class UserAgreementsPage extends Page {
  protected override readonly title = 'AGREEMENTS.heading';
  protected override readonly floatsNotices = true;

  protected override async createWidget(): Promise<Content> {
    const data = await this.load(AgreementsApi.getUserAgreements, { user: 'self' });
    const list = AgreementsList.forShowing(data);
    // Undefined without agreements and false if each is required; either way there is nothing to
    // save, and the button is left out.
    const hasOptional = data.agreements?.some(({ required }) => !required);
    return column(
      new FormPanel(new HintField(message('AGREEMENTS.message')), list),
      hasOptional && new ActionPanel({ key: 'UI.save', onTap: () => this.save(list.getAccepted()) }),
    );
  }

  private async save(agreements: string[]): Promise<void> {
    await this.write(AgreementsApi.acceptOptionalAgreements, { agreements });
    // Not reached if the write fails, so the choices stay on the page.
    reloadWithNotice(message('AGREEMENTS.agreementsSaved'));
  }
}
