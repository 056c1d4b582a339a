/*
 * Shows an authentication form for one phone and, once it is submitted, asks the server to stop
 * text messages to that phone. The input for the credential and the id of the phone must both be
 * there before the form is built. After a successful write, the user goes back and sees a notice.
 */
import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import { AuthenticationForm } from '@/client/widgets/confirmation/AuthenticationForm';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { PhonesApi } from '@/rest/api/users/PhonesApi';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import { disablePhoneInput } from './phonesForSms';

/** Asks for the credential before a phone gets no more text messages. */
export class DisablePhoneForSmsPage extends Page {
  protected override readonly title = 'PHONES.disablePhoneForSmsHeading';

  protected override createWidget(): Content {
    const input = disablePhoneInput.require(this);
    const id = this.parameters.getString('id');
    if (!id) throw new PageNotAvailableException('There is no phone to disable');
    const form = new AuthenticationForm(input, { onSubmit: (password) => this.disable(id, password) });
    form.setVisible(true);
    return column(form);
  }

  private async disable(idOrNumber: string, confirmationPassword: string | null): Promise<void> {
    // Read before the write, so that navigation during the request can't change which place is
    // passed along.
    const checkAt = this.navigation.getPreviousPlace();
    await this.write(PhonesApi.disablePhoneForSms, { idOrNumber, confirmationPassword }, { checkAt });
    this.backWithInfo(message('CONFIGURATION.phoneDisabledForSms'));
  }
}
