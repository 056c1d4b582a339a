/*
 * Builds one form out of fixed fields, phone fields, an address choice, custom fields and an
 * image, and writes them as one contact information. The parts append themselves to a shared
 * panel, so the order of the calls in `createWidget` is the order on the screen. A save loads the
 * stored data again and passes it to `buildContactInfo`, which lays only the user's changes over
 * it. The data from the opening of the page is kept beside it, because the image needs both states
 * to tell a change by this user from one made elsewhere.
 */
import { UploadHandler } from '@/client/ui/UploadHandler';
import { MobileCustomFieldHelper as Helper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { withCountries } from '@/client/utils/entities/withCountries';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { BooleanField } from '@/client/widgets/fields/choice/BooleanField';
import { createSwitch } from '@/client/widgets/fields/choice/createSwitch';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { entityChoice } from '@/client/widgets/fields/selection/entityChoice';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { keepStored, readChanged } from '@/client/widgets/fields/storedFields';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { Upload } from '@/client/widgets/upload/Upload';
import { type ContactInfoEdit, ContactInfosApi } from '@/rest/api/users/ContactInfosApi';
import { ImageTarget } from '@/rest/files/ContentHelper';
import type { Entity } from '@/rest/model/common/Entity';
import { BasicProfileFieldEnum } from '@/rest/model/enums';
import type { ContactInfoData } from '@/rest/model/users/profileEditing';
import { AbstractProfileItemPage, type ItemTexts } from './AbstractProfileItemPage';
import { toContactFieldName } from './toContactFieldName';

/** Creates, changes or removes additional contact information of a user, such as the phone number of their office. */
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
  /**
   * Has to be declared before the two custom field forms, whose initializers receive it.
   */
  private readonly form = new FormPanel().addFormStyle('mediumSpace');
  private readonly email = this.inputs.registerField(new TextField(message('USERS.email')), 'email');
  /**
   * Phones have a form of their own because they are properties of the contact information itself,
   * while the values of the other form go into `customValues`.
   */
  private readonly phones = this.inputs.registerForm(new CustomFieldForm(this.form));
  private readonly customFields = this.inputs.registerForm(new CustomFieldForm(this.form));
  private readonly image = Upload.temporary(true);
  private data: ContactInfoData = {};
  private name!: TextField;
  private hidden!: BooleanField;
  /**
   * Stays null if the user has no addresses. A save then leaves the stored address as it is.
   */
  private address: SingleSelectionField<Entity> | null = null;

  protected override async createWidget(): Promise<Content> {
    const data = await (this.isNew
      ? this.load(withCountries(ContactInfosApi.getContactInfoDataForNew), { user: this.getOwner() })
      : this.load(withCountries(ContactInfosApi.getContactInfoDataForEdit), { id: this.id }));
    const { contactInfo, customFields } = data;
    this.data = data;
    // The panel belongs to the page and not to a single call of this method, so old fields have to
    // go before new ones are added.
    this.form.clear();
    this.name = this.createNameField(contactInfo?.name);
    this.hidden = createSwitch('USERS.hidden', contactInfo?.hidden);
    this.email.setInputType('email');
    this.email.setText(contactInfo?.email ?? null);
    this.form.addAll([this.name, this.hidden, this.email]);
    this.addPhones(data);
    this.addAddress(data);
    const values = Helper.toCustomFieldValues(customFields, contactInfo?.customValues, data.binaryValues);
    this.customFields.showFields(customFields, values, this.isNew);
    this.addImage(data);
    // Placed after `addAddress`, since `address` is null until then, and after the fields have
    // received their stored values.
    if (!this.isNew) keepStored(this.hidden, this.email, this.address);
    const saveAfterUploads = (password: string | null) =>
      UploadHandler.runAfterUploads(() => this.save(password), [this.image, this.customFields]);
    return this.credential.around(this.form, this.createActions(data, saveAfterUploads));
  }

  protected override remove(confirmationPassword: string | null): Promise<unknown> {
    return this.write(ContactInfosApi.deleteContactInfo, { id: this.id, confirmationPassword });
  }

  private addPhones({
    contactInfo,
    phoneConfiguration,
    mobileCountry,
    landLineCountry,
  }: ContactInfoData): void {
    // Without a configuration no phone fields are shown, and the stored phones are sent back
    // unchanged through `contactInfo`.
    if (!phoneConfiguration) return;
    const options = { phoneConfiguration, mobileCountry, landLineCountry };
    // The image is taken out because `addImage` shows it with its own upload widget.
    const definitions = Helper.getContactInfoFieldDefinitions({ ...contactInfo, image: undefined }, options);
    this.phones.setPropertyResolver(toContactFieldName);
    // The definitions also cover other contact fields, so the filter leaves just the phones. The
    // e-mail address, for one, already has its field above.
    this.phones.showFields(
      definitions.filter((field) => Helper.isProfileField(BasicProfileFieldEnum.PHONE, field)),
      [],
      this.isNew,
    );
  }

  private addAddress({ contactInfo, addresses }: ContactInfoData): void {
    if (!addresses?.length) return;
    // If the user has only one address, it always belongs to the contact information, and can't be cleared.
    const isClearable = addresses.length > 1;
    this.address = new SingleSelectionField<Entity>({
      ...entityChoice(message('USERS.address'), addresses),
      isClearable,
    });
    // A stored address that isn't among the choices appears as no selection. With a single
    // address, no value is set here.
    if (isClearable) this.address.setValue(EntityHelper.findByKey(addresses, contactInfo?.address) ?? null);
    this.form.add(this.address);
  }

  private addImage({ image: stored }: ContactInfoData): void {
    const { image, name } = this;
    image.setLabel(message('USERS.image'));
    image.setMaxItems(1);
    // The upload starts with the stored image, if any, so an unchanged form returns the same id
    // that `buildContactInfo` compares with.
    image.setItems(stored ? [stored] : null);
    image.addParameter('target', ImageTarget.CONTACT_INFO);
    if (!this.isNew) image.addParameter('user', this.parameters.getString('userId'));
    image.setGalleryTitle(name.getText());
    // Keeps the title of the gallery in step with the name while the user is typing.
    name.addInstantChangeHandler(() => image.setGalleryTitle(name.getText()));
    this.form.add(image);
  }

  /**
   * The parameter holds the freshly loaded data, whereas `this.data` holds what the page has shown
   * since it was opened.
   */
  private buildContactInfo({ contactInfo, image: storedImage }: ContactInfoData): ContactInfoEdit {
    const { name, hidden, email, address } = this;
    const phones = {};
    // Collected in an empty object, so that only changed phones cover the fresh ones in the
    // result.
    Helper.applyContactInfoValues({ contactInfo: phones }, null, this.phones.getChangedValues());
    const shownImage = this.image.getItems()[0]?.id;
    // If the page opened with image 7 and another phone has stored 9 since, an untouched 7 becomes
    // 9. A new upload 12 stays 12, and a removed image becomes null.
    const image = (shownImage === this.data.image?.id ? storedImage?.id : shownImage) ?? null;
    // Later entries win: the fresh data is the base, and the changes of this user cover it. For an
    // existing item that has no image before or after, the property is left out.
    return {
      ...contactInfo,
      ...phones,
      ...readChanged({ name, hidden, email }),
      // Send the image even if it's unchanged: `contactInfo` may lack it, and the server deletes what is missing.
      ...((this.isNew || image || storedImage) && { image }),
      ...(address?.isChanged() && { address: EntityHelper.getIdentifier(address.getValue()) }),
      customValues: this.customFields.mergeInto(contactInfo?.customValues),
    };
  }

  private async save(confirmationPassword: string | null): Promise<void> {
    // The result isn't merged into `this.data`: the comparison of images would then see the fresh
    // image as the one shown, and take an untouched old one for a new upload.
    const stored = await this.renew(this.data, ContactInfosApi.getContactInfoDataForEdit, { id: this.id });
    const info = this.buildContactInfo(stored);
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
    // The notice has to be set up before the navigation, as it is meant for the page that follows.
    this.tellSaved();
    this.navigation.back();
  }
}
