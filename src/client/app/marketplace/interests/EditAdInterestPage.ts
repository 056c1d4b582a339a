/*
 * Loads the data for a new or an existing interest, shows them in a form and writes the result
 * back. The id from the parameters decides throughout: which data are loaded, whether the form
 * treats its values as stored, which operation saves, and whether the button for removing is
 * there. After a successful write the page goes back with a notice.
 */
import { createCancelButton } from '@/client/ui/frames/createCancelButton';
import { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { AdInterestsApi } from '@/rest/api/marketplace/AdInterestsApi';
import type { AdInterestEdit } from '@/rest/model/marketplace/AdInterest';
import { AdInterestForm } from './AdInterestForm';

/** Creates an advertisement interest or, with the parameter "id", changes or removes an existing one. */
export class EditAdInterestPage extends Page {
  private readonly id = this.parameters.getText('id');

  protected override readonly title = () =>
    message(this.id ? 'MARKETPLACE.editAdInterestHeading' : 'MARKETPLACE.newAdInterestHeading');

  protected override async createWidget(): Promise<Content> {
    const { id } = this;
    const data = await (id
      ? this.load(AdInterestsApi.getAdInterestDataForEdit, { id })
      : this.load(AdInterestsApi.getAdInterestDataForNew, { user: 'self' }));
    const form = new AdInterestForm(this.inputs, data, id !== '');
    return column(
      form,
      new ActionPanel(
        {
          key: 'MARKETPLACE.save',
          // The form is read inside the callback, thus after the uploads have finished and with
          // the values the fields have then.
          onTap: () => UploadHandler.runAfterUploads(() => this.save(form.read())),
        },
        createCancelButton(),
        id !== '' && { key: 'MARKETPLACE.remove', isSecondary: true, onTap: () => this.remove() },
      ),
    );
  }

  /**
   * The page goes back only after the write was awaited. If the write rejects, the last line isn't
   * reached and the user stays on the form with their input.
   */
  private async save(interest: AdInterestEdit): Promise<void> {
    const { id } = this;
    if (id) await this.write(AdInterestsApi.updateAdInterest, { id, adInterestEdit: interest });
    else await this.write(AdInterestsApi.createAdInterest, { user: 'self', adInterestNew: interest });
    this.backWithInfo(message(id ? 'MARKETPLACE.adInterestEdited' : 'MARKETPLACE.adInterestCreated'));
  }

  private remove(): void {
    // Nothing is deleted until the user confirms, as the request is sent only from the callback.
    this.notificationHandler.confirm(message('MARKETPLACE.removeAdInterestConfirm'), async () => {
      await this.write(AdInterestsApi.deleteAdInterest, { id: this.id });
      this.backWithInfo(message('MARKETPLACE.adInterestRemoved'));
    });
  }
}
