/*
 * Builds a contact form in one of two modes, chosen by whether the page has an id parameter.
 * Without one, it shows a user field and empty or default custom fields, and saving goes through
 * saveNewContact. With one, it shows the contact's user above the stored values, and saving writes
 * the changed contact. Both modes share the same steps for creating the form, reading it back and
 * running the save.
 */
import { Icon } from '@/client/model/Icon';
import { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { canViewProfile } from '@/client/utils/compatibility/users';
import { toCustomFieldValues } from '@/client/utils/customFields/valueMaps';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { UserAutoCompleteField } from '@/client/widgets/fields/autocomplete/UserAutoCompleteField';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { saveOrFind } from '@/client/widgets/fields/custom/saveOrFind';
import { column } from '@/client/widgets/forms/column';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { pictureOf } from '@/client/widgets/images/createPicture';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { ContactsApi } from '@/rest/api/users/ContactsApi';
import { UsersApi } from '@/rest/api/users/UsersApi';
import { isOlderThan } from '@/rest/isOlderThan';
import { MobileAppOperationEnum } from '@/rest/model/enums';
import type { ContactDataForEdit } from '@/rest/model/users/Contact';
import type { User } from '@/rest/model/users/User';
import { saveNewContact } from './addToContacts';
import { contactProfileParameters } from './contactProfileParameters';

/** Adds a user to the contact list, or shows and edits the custom fields of a contact. */
export class EditContactPage extends Page {
  /**
   * Without a value the page creates a new contact. The title, the data to load and the way the
   * form shows its fields depend on it.
   */
  private readonly contactId = this.parameters.getText('id');

  protected override readonly title = () =>
    message(this.contactId ? 'USERS.editContactHeading' : 'USERS.newContactHeading');

  protected override async createWidget(): Promise<Content> {
    return this.contactId
      ? this.createForEdit(await this.load(ContactsApi.getContactDataForEdit, { id: this.contactId }))
      : this.createForNew(
          await this.load(ContactsApi.getContactDataForNew, { user: 'self' }),
          await this.loadChosenUser(),
        );
  }

  /** Null if the user still has to be chosen on this page. A link names them only by their id. */
  private async loadChosenUser(): Promise<User | null> {
    const id = this.parameters.getText('userId');
    const display = this.parameters.getTextOfPage('username');
    // With userId 5 and username Ann, the result is built from these two without a request. An id
    // without a name is looked up.
    if (!id || display) return id ? { id, display } : null;
    return this.load(UsersApi.locateUser, { user: id });
  }

  private createForNew(data: ContactDataForEdit, chosen: User | null): Content {
    // The name given here must match the one in add(), which uses it to put its error on this
    // field.
    const userField = this.inputs.registerField(createUserField(chosen), 'contact', true);
    const panel = new FormPanel(userField);
    const form = this.createForm(panel, data);
    return column(
      panel,
      createSavePanel(form, () => this.add(userField.getValue(), readContact(data, form))),
    );
  }

  private createForEdit(data: ContactDataForEdit): Content {
    const { contactUser: user, editableFields = [] } = data;
    const name = formatter().formatDisplayName(user);
    const panel = new FormPanel().addFormStyle('mediumSpace');
    const form = this.createForm(panel, data);
    for (const field of form.getFields()) {
      // Fields missing from editableFields are still shown, but read-only. If the server sends no
      // such list, it counts as empty: every field is read-only and the save panel below is left
      // out.
      if (!EntityHelper.matchesAny(editableFields, field.definition)) form.showAsReadOnly(field);
    }
    const mayViewProfile =
      MobilePermissions.hasPermission(MobileAppOperationEnum.VIEW_USER_PROFILE) && canViewProfile(user);
    // The id passed here is that of the contact, not of the user. contactProfileParameters hands
    // it on as contactId and takes the profile's id from the user.
    const openProfile = () =>
      this.navigation.replace(
        'USER_PROFILE',
        contactProfileParameters({ id: this.contactId, contact: user }),
      );
    const head = new DetailsHead({ picture: pictureOf(user), title: name });
    head.addStyleName('imagePanel');
    return column(
      head,
      panel,
      new MenuList([
        mayViewProfile && { icon: Icon.PROFILE, key: 'PAYMENTS.toUserProfile', onTap: openProfile },
      ]).setDependentStyle('mediumSpace'),
      editableFields.length > 0 && createSavePanel(form, () => this.update(name, data, form)),
    );
  }

  private createForm(panel: FormPanel, data: ContactDataForEdit): CustomFieldForm {
    const { customFields, contact, binaryValues } = data;
    const form = this.inputs.registerForm(new CustomFieldForm(panel));
    const values = toCustomFieldValues(customFields, contact?.customValues, binaryValues);
    form.showFields(customFields, values, !this.contactId);
    return form;
  }

  private async add(user: User | null, contact: ContactDataForEdit['contact']): Promise<void> {
    // Old servers expect the user in the path, so the request can't be sent without one.
    if (!user && isOlderThan(11, 0)) {
      this.inputs.refuseField('contact', message('USERS.noUserSelected'));
      return;
    }
    // User 5 appears twice in the request, as userId and as contact.contact. The latter comes
    // after the spread, so it replaces a value from the loaded data. Servers from 11.0 on get the
    // request even if no user was chosen, then without an id in either place.
    const request = { userId: user?.id ?? '', contact: { ...contact, contact: user?.id } };
    // Going back is left to saveNewContact, which does it after a successful add and before its
    // notice. If the contact is refused, the form stays open with what was entered.
    await saveNewContact(this, request, formatter().formatDisplayName(user), () => this.navigation.back());
  }

  private async update(name: string, data: ContactDataForEdit, form: CustomFieldForm): Promise<void> {
    const id = this.contactId;
    // Just a function here, for saveOrFind to call if it needs the stored contact. It asks the API
    // directly instead of going through the page's load().
    const findStored = async () => (await ContactsApi.getContactDataForEdit({ id })).contact;
    const contactEdit = readContact(data, form) ?? {};
    await this.write(saveOrFind(ContactsApi.updateContact, form, findStored), { id, contactEdit });
    this.backWithInfo(message('USERS.contactEdited', name));
  }
}

function createUserField(chosen: User | null): UserAutoCompleteField {
  const field = new UserAutoCompleteField({ label: message(chosen ? 'UI.user' : 'USERS.selectUser') });
  field.getSearchParams().excludeContacts = true;
  if (chosen) {
    // A user who came with the page's parameters is shown but can't be exchanged for another.
    field.setValue(chosen);
    field.setReadOnly();
  }
  return field;
}

/**
 * Copies the loaded contact and replaces just its customValues, so its other properties go back to
 * the server as they came. Without a contact, the result holds customValues alone.
 */
function readContact({ contact }: ContactDataForEdit, form: CustomFieldForm): ContactDataForEdit['contact'] {
  return { ...contact, customValues: form.mergeInto(contact?.customValues) };
}

function createSavePanel(form: CustomFieldForm, save: () => void): ActionPanel {
  // The save function reads the form when it's called, not when the panel is built. Running it
  // after the uploads lets it pick up their results as well.
  const onTap = () => UploadHandler.runAfterUploads(save, [form]);
  return new ActionPanel({ key: 'USERS.save', onTap }).addFormStyle('mediumSpace');
}
