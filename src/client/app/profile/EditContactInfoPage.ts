/*
 * Creates or edits one set of contact information of a user. `createWidget` loads the data, by
 * owner for a new entry and by id for an existing one, and fills a single form with it. On saving,
 * the uploads are awaited first; then `buildContactInfo` lays the values of the fields over the
 * loaded entry, and `save` sends the result as a new entry or as an update. The name, the hidden
 * switch and the address field are made in `createWidget`, so the methods that read them depend on
 * it having run.
 */
import { UploadHandler } from '@/client/ui/UploadHandler';
import { MobileCustomFieldHelper as Helper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { createSwitch } from '@/client/widgets/fields/choice/createSwitch';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { entityChoice } from '@/client/widgets/fields/selection/entityChoice';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { Upload } from '@/client/widgets/upload/Upload';
import { type ContactInfoEdit, ContactInfosApi } from '@/rest/api/users/ContactInfosApi';
import { ImageTarget } from '@/rest/files/ContentHelper';
import type { Entity } from '@/rest/model/common/Entity';
import { BasicProfileFieldEnum, PhoneKind } from '@/rest/model/enums';
import type { Phone } from '@/rest/model/users/Phone';
import type { ContactInfoData } from '@/rest/model/users/profileEditing';
import { AbstractProfileItemPage, type ItemTexts } from './AbstractProfileItemPage';
import { toContactFieldName } from './toContactFieldName';

/** A further way to reach a user, which his profile shows to others. */
export class EditContactInfoPage extends AbstractProfileItemPage {
  protected override readonly texts: ItemTexts = {
    newTitle: 'USERS.newContactInfoHeading',
    editTitle: 'USERS.editContactInfoHeading',
    name: 'USERS.name',
    next: 'USERS.next',
    save: 'USERS.save',
    remove: 'USERS.remove',
    question: 'USERS.removeConfirm',
    created: 'USERS.contactInfoCreated',
    edited: 'USERS.contactInfoEdited',
    removed: 'USERS.contactInfoRemoved',
  };
  private readonly form = new FormPanel();
  private readonly email = this.registerField(new TextField(message('USERS.email')), 'email');
  /**
   * Phones and custom fields are shown in the same panel but have separate forms, so that each
   * group's values can be read without the other's.
   */
  private readonly phones = this.registerForm(new CustomFieldForm(this.form));
  private readonly customFields = this.registerForm(new CustomFieldForm(this.form));
  private readonly image = Upload.temporary(true);
  private data: ContactInfoData = {};
  private name!: TextField;
  private hidden!: BooleanField;
  /**
   * Remains null if there are no addresses to choose from. `buildContactInfo` then leaves the
   * entry's address as it was loaded.
   */
  private address: SingleSelectionField<Entity> | null = null;

  protected override async createWidget(): Promise<Content> {
    const data = await (this.isNew
      ? this.load(ContactInfosApi.getContactInfoDataForNew, { user: this.getOwner() })
      : this.load(ContactInfosApi.getContactInfoDataForEdit, { id: this.id }));
    const { contactInfo, customFields } = data;
    // Kept for saving: `buildContactInfo` and `readPhones` need the loaded entry for what the
    // fields don't cover.
    this.data = data;
    // The panel belongs to the page and not to one call of this method, so it's emptied before
    // it's filled; otherwise a second call would add to the earlier fields.
    this.form.clear();
    this.name = this.createNameField(contactInfo?.name);
    this.hidden = createSwitch('USERS.hidden', contactInfo?.hidden);
    this.email.setInputType('email');
    this.email.setText(contactInfo?.email ?? null);
    this.form.addAll([this.name, this.hidden, this.email]);
    this.addPhones(data);
    this.addAddress(data);
    this.customFields.setFields(customFields);
    this.customFields.setCustomValues(
      Helper.toCustomFieldValues(customFields, contactInfo?.customValues, data.binaryValues),
    );
    this.addImage(data);
    // The entry is put together only after the uploads, because `buildContactInfo` reads the id of
    // the image at that moment.
    const saveAfterUploads = (password: string | null) =>
      UploadHandler.runAfterUploads(() => this.save(password), [this.image, this.customFields]);
    return this.credential.around(this.form, this.createActions(data, saveAfterUploads));
  }

  protected override remove(confirmationPassword: string | null): Promise<unknown> {
    return this.write(ContactInfosApi.deleteContactInfo, { id: this.id, confirmationPassword });
  }

  /**
   * Asks for the definitions of all contact fields and keeps those for phones, as the email and
   * the image have their own fields on this page. Without a phone configuration there are no phone
   * fields, and `buildContactInfo` uses the same condition to leave the stored numbers alone.
   */
  private addPhones({
    contactInfo,
    phoneConfiguration,
    mobileCountry,
    landLineCountry,
  }: ContactInfoData): void {
    if (!phoneConfiguration) return;
    const options = { phoneConfiguration, mobileCountry, landLineCountry };
    const definitions = Helper.getContactInfoFieldDefinitions({ ...contactInfo, image: undefined }, options);
    this.phones.setPropertyResolver(toContactFieldName);
    this.phones.setFields(
      definitions.filter((field) => Helper.isProfileField(BasicProfileFieldEnum.PHONE, field)),
    );
  }

  private addAddress({ contactInfo, addresses }: ContactInfoData): void {
    if (!addresses?.length) return;
    // A user's only address is always attached.
    const isClearable = addresses.length > 1;
    this.address = new SingleSelectionField<Entity>({
      ...entityChoice(message('USERS.address'), addresses),
      isClearable,
    });
    // With two or more addresses, the entry's own one is selected, or none if it has no address or
    // one that isn't in the list. With a single address, nothing is set here and the selection
    // can't be cleared.
    if (isClearable) this.address.setValue(EntityHelper.findByKey(addresses, contactInfo?.address) ?? null);
    this.form.add(this.address);
  }

  /**
   * Needs the name field, so it must run after that one is created. The field holds one image at
   * most and starts with the stored one, if there is one.
   */
  private addImage({ image: stored }: ContactInfoData): void {
    const { image, name } = this;
    image.setLabel(message('USERS.image'));
    image.setMaxItems(1);
    image.setItems(stored ? [stored] : null);
    image.addParameter('target', ImageTarget.CONTACT_INFO);
    if (!this.isNew) image.addParameter('user', this.parameters.getString('userId'));
    image.setGalleryTitle(name.getText());
    // The title of the gallery follows the name while the user is still typing it.
    name.addInstantChangeHandler(() => image.setGalleryTitle(name.getText()));
    this.form.add(image);
  }

  /**
   * Later entries win over earlier ones, so the loaded entry comes first and the fields replace
   * its values. A part that is missing, such as the phones without a configuration, adds nothing,
   * and the loaded value stays. A null, by contrast, replaces it: if the user has taken the image
   * away, the list of items is empty and `image` becomes null. Custom values are merged by key:
   * stored a=1 and b=2 with b=3 from the form give a=1 and b=3.
   */
  private buildContactInfo(): ContactInfoEdit {
    const { contactInfo, phoneConfiguration } = this.data;
    const values = this.customFields.getCustomValues();
    return {
      ...contactInfo,
      name: this.name.getText(),
      hidden: this.hidden.getValue(),
      email: this.email.getText(),
      image: this.image.getItems()[0]?.id ?? null,
      ...(phoneConfiguration && this.readPhones()),
      ...(this.address && { address: EntityHelper.getIdentifier(this.address.getValue()) }),
      ...(values && { customValues: { ...contactInfo?.customValues, ...Helper.toStringValues(values) } }),
    };
  }

  /**
   * Both calls get the values of all phone fields, and the kind tells which of them to apply. The
   * extension starts with the stored one, while the numbers start unset: a number that no field
   * supplies is sent as null and not as the stored number.
   */
  private readPhones(): ContactInfoEdit {
    const mobile: Phone = {};
    const landLine: Phone = { extension: this.data.contactInfo?.landLineExtension };
    Helper.applyPhoneValues(PhoneKind.MOBILE, mobile, this.phones.getCustomValues());
    Helper.applyPhoneValues(PhoneKind.LAND_LINE, landLine, this.phones.getCustomValues());
    return {
      mobilePhone: mobile.number ?? null,
      landLinePhone: landLine.number ?? null,
      landLineExtension: landLine.extension ?? null,
    };
  }

  /**
   * Reads the fields when it's called, so changes made up to then are included. If the write
   * fails, the error skips the last two steps: no success is reported, and the page stays open
   * with what the user entered.
   */
  private async save(confirmationPassword: string | null): Promise<void> {
    const info = this.buildContactInfo();
    await (this.isNew
      ? this.write(ContactInfosApi.createContactInfo, {
          user: this.getOwner(),
          contactInfoNew: info,
          confirmationPassword,
        })
      : this.write(ContactInfosApi.updateContactInfo, {
          id: this.id,
          contactInfoEdit: info,
          confirmationPassword,
        }));
    this.tellSaved();
    this.navigation.back();
  }
}
