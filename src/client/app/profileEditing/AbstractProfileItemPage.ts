/*
 * Gives the pages for a single profile item their shared frame, in which the `id` parameter
 * decides between creating and editing. A subclass loads its data, builds its fields and passes
 * its own save callback to `createActions`, whose buttons lead through the credential step to that
 * callback or to `remove`. A save first calls `renew`, then writes, then calls `tellSaved` and
 * leaves the page last, because the notice is deferred to the next page.
 */
import { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { canRemove } from '@/client/utils/compatibility/users';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import { keepStored } from '@/client/widgets/fields/storedFields';
import { TextField } from '@/client/widgets/fields/text/TextField';
import type { Call } from '@/rest/ask';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { EditRights } from '@/rest/model/common/EditRights';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';

type Purpose =
  | 'newTitle'
  | 'editTitle'
  | 'name'
  | 'next'
  | 'save'
  | 'remove'
  | 'question'
  | 'created'
  | 'edited'
  | 'removed';

export type ItemTexts = Readonly<Record<Purpose, PlainKey>>;

/** Creates, edits or removes an item of which a user can have several: an address, a phone or a public contact. */
export abstract class AbstractProfileItemPage extends Page {
  protected abstract readonly texts: ItemTexts;
  protected readonly id = this.parameters.getText('id');
  /**
   * Without an id there is no stored item, so removing, reloading and keeping stored values are
   * skipped.
   */
  protected readonly isNew = this.id === '';
  protected readonly credential = this.inputs.registerForm(new CredentialStep());

  protected abstract remove(confirmationPassword: string | null): Promise<unknown>;

  /**
   * A function, because `texts` is a field of the subclass and still undefined while the fields of
   * this class are initialized.
   */
  protected override readonly title = () => message(this.isNew ? this.texts.newTitle : this.texts.editTitle);

  /** The user to whom the new item will belong. */
  protected getOwner(): string {
    const owner = this.parameters.getText('userId');
    if (!owner) throw new PageNotAvailableException('A new item needs its owner');
    return owner;
  }

  protected createNameField(name: string | undefined, isReadOnly = false): TextField {
    const field = new TextField(message(this.texts.name));
    field.setText(name ?? null);
    field.setReadOnly(isReadOnly);
    if (!this.isNew) keepStored(field);
    // A read-only name isn't required, since the user couldn't fill in a missing one.
    return this.inputs.registerField(field, 'name', !isReadOnly);
  }

  protected createActions(
    data: EditRights & { readonly confirmationPasswordInput?: PasswordInput },
    save: (confirmationPassword: string | null) => unknown,
  ): ActionPanel {
    const { texts, credential } = this;
    const input = data.confirmationPasswordInput;
    const remove = async (password: string | null) => {
      await this.remove(password);
      this.backWithInfo(message(texts.removed));
    };
    // The question comes before the credential step, so nobody enters a password for a removal
    // they then cancel.
    const askToRemove = () =>
      this.notificationHandler.confirm(message(texts.question), () => credential.run(input, remove));
    // The second entry is false for a new item or without the right to remove, which leaves only
    // the save button.
    return new ActionPanel(
      {
        key: input ? texts.next : texts.save,
        onTap: () => UploadHandler.runAfterUploads(() => credential.run(input, save)),
      },
      !this.isNew && canRemove(data) && { key: texts.remove, isSecondary: true, onTap: askToRemove },
    ).addFormStyle('smallSpace');
  }

  /** Loads the data of the form again: another phone may have saved meanwhile what this user hasn't touched. */
  protected async renew<Request, Data extends object>(
    data: Data,
    call: Call<Request, Data>,
    request: NoInfer<Request>,
  ): Promise<Data> {
    // For a new item the caller gets its own object back, so assigning the result to `data`
    // changes nothing.
    return this.isNew ? data : this.loadForWrite(call, request);
  }

  /** Shows the success notice on the next page. */
  protected tellSaved(): void {
    this.notificationHandler
      .deferToNextPage()
      .showInfo(message(this.isNew ? this.texts.created : this.texts.edited));
  }
}
