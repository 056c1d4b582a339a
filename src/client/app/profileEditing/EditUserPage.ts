/*
 * Shows the basic and custom fields of a user according to the actions the server grants for each,
 * and saves the changes. `createWidget` has to load the data first, since the methods that build
 * the fields read it from `this.data`. A field without an action is left out, and one without the
 * right to edit is read-only. A save loads the data again, lays the changed fields over it and
 * writes the result; for the logged user, the local copies of their names are updated afterwards.
 */
import { CssClassPrefix } from '@/client/model/CssClassPrefix';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { toCustomFieldValues } from '@/client/utils/customFields/valueMaps';
import { isEmpty } from '@/client/utils/customFields/valueTexts';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { SectionedFieldForm } from '@/client/widgets/fields/custom/SectionedFieldForm';
import { readChanged } from '@/client/widgets/fields/storedFields';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { type UserEdit, UsersApi } from '@/rest/api/users/UsersApi';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { UserDataForEdit } from '@/rest/model/users/profileEditing';

/**
 * Sets the order on the screen. Each name also serves as a property of the user, a key of the
 * actions and the end of a text key, so a new entry needs all three.
 */
const BASIC_FIELDS = ['username', 'name', 'email'] as const;
type BasicField = (typeof BASIC_FIELDS)[number];

/** A user's names, e-mail address and custom fields, as far as the logged user may edit them. */
export class EditUserPage extends Page {
  protected override readonly title = 'USERS.editUserHeading';
  /**
   * Without an id, the page edits the logged user, whom the requests call `self`.
   */
  private readonly user = this.parameters.getText('id') || 'self';
  private readonly credential = this.inputs.registerForm(new CredentialStep());
  /**
   * Holds just the fields that are shown, so a save can't change a basic field the user never saw.
   */
  private readonly texts: Partial<Record<BasicField, TextField>> = {};
  private customFields!: SectionedFieldForm;
  private data: UserDataForEdit = {};

  protected override async createWidget(): Promise<Content> {
    this.data = await this.load(UsersApi.getUserDataForEdit, { user: this.user });
    const input = this.data.confirmationPasswordInput;
    const form = new FormPanel(...BASIC_FIELDS.map((name) => this.createBasicField(name)));
    form.addFormStyle('mediumSpace');
    this.addCustomFields(form);
    const saveAfterUploads = (password: string | null) =>
      UploadHandler.runAfterUploads(() => this.save(password), [this.customFields]);
    const save = new ActionButton({
      key: input ? 'USERS.next' : 'USERS.save',
      // Waits for uploads before the credential step. `saveAfterUploads` waits again after it,
      // this time for the custom fields.
      onTap: () => UploadHandler.runAfterUploads(() => this.credential.run(input, saveAfterUploads)),
    });
    return this.credential.around(form, new ActionPanel(save).addFormStyle('smallSpace'));
  }

  private createBasicField(name: BasicField): TextField | null {
    const { user, profileFieldActions, emailRequired = false } = this.data;
    const action = profileFieldActions?.[name];
    // Null leaves a gap that the panel receives among its fields, so the other fields keep their
    // order.
    if (!action) return null;
    const field = new TextField(message(`USERS.${name}`));
    field.setText(user?.[name] ?? null);
    field.setReadOnly(!action.edit);
    field.addStyleName(CssClassPrefix.getCssClass(CssClassPrefix.CUSTOM_FIELD, name));
    if (name === 'email') field.setInputType('email');
    if (name === 'username') field.disableAutoCorrection();
    field.keepStored();
    this.texts[name] = field;
    // The last argument makes the field required: an editable username gives true, an editable
    // e-mail address gives true only with `emailRequired`, and a read-only field gives false.
    return this.inputs.registerField(
      field,
      name,
      action.edit === true && (name !== 'email' || emailRequired),
    );
  }

  private addCustomFields(panel: FormPanel): void {
    const { customFields = [], user, binaryValues } = this.data;
    const values = toCustomFieldValues(customFields, user?.customValues, binaryValues);
    // A read-only field is worth showing only if it has a value. The comparison by identity works
    // because the values are made from the same `customFields` array.
    const isShown = (field: CustomField) => {
      const action = this.getAction(field);
      return action && (action.edit || values.some((value) => value.field === field && !isEmpty(value)));
    };
    this.customFields = this.inputs.registerForm(new SectionedFieldForm(panel));
    this.customFields.showFields(customFields.filter(isShown), values, false);
    // The fields exist only after `showFields`, so their rights are applied in a second pass.
    for (const field of this.customFields.getFields()) {
      if (!this.getAction(field.definition)?.edit) field.setReadOnly();
    }
  }

  private getAction(field: CustomField | undefined) {
    // Custom fields share the map of actions with the basic ones and are found by internal name or
    // id.
    return this.data.profileFieldActions?.[EntityHelper.getInternalNameOrId(field) ?? ''];
  }

  /**
   * Call it after the reload in `save`, so that fields this user hasn't changed carry the latest
   * stored values.
   */
  private buildUser(): UserEdit {
    const { user } = this.data;
    return {
      ...user,
      ...readChanged(this.texts),
      customValues: this.customFields.mergeInto(user?.customValues),
    };
  }

  private async save(confirmationPassword: string | null): Promise<void> {
    // Kept before the reload replaces `this.data.user`, because the local updates below need the
    // user as the page first loaded it.
    const { user = {} } = this.data;
    // Another phone may have saved meanwhile what this user hasn't touched.
    Object.assign(this.data, await this.loadForWrite(UsersApi.getUserDataForEdit, { user: this.user }));
    const userEdit = this.buildUser();
    // The own profile can be opened with `self` or with the user's real id, and both have to
    // count.
    const isOwn = this.user === 'self' || LoggedUser.isCurrentUser(this.user);
    // The home menu leads here, too, past the profile.
    const checkAt = isOwn
      ? ({ title: message('USERS.myProfileHeading'), anchor: 'MY_PROFILE' } as const)
      : undefined;
    const request = { user: this.user, userEdit, confirmationPassword };
    await this.write(UsersApi.updateUser, request, { checkAt });
    // Reached only if the write succeeded, so a rejected change leaves the local names alone.
    // Editing somebody else must not touch them either.
    if (isOwn) {
      Configuration.replacePrincipal(user, userEdit);
      LoggedUser.rename(user.name, userEdit.name);
    }
    this.backWithInfo(message('USERS.userEdited'));
  }
}
