/*
 * Builds the fields for a new user's contact information from the server's configuration, fills in
 * what is stored, and reads the values back for a request. Built-in and custom fields share one
 * list, in which an id in the definition marks a custom field. The switch decides both which
 * fields are visible and whether getContactInfo returns anything.
 */
import { MobileCustomFieldHelper as Helper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { CustomValueField } from '@/client/widgets/fields/custom/CustomValueField';
import { FileUploadField } from '@/client/widgets/upload/FileUploadField';
import { ImageTarget } from '@/rest/files/ContentHelper';
import { BasicProfileFieldEnum, PhoneKind } from '@/rest/model/enums';
import type { NewContactInfo } from '@/rest/model/users/ContactInfo';
import type { UserDataForNew } from '@/rest/model/users/UserDataForNew';
import { markAsBlock } from '../../registration/form/blocks';
import { RegistrationForm } from '../../registration/form/RegistrationForm';

const { EMAIL, IMAGE, NAME } = BasicProfileFieldEnum;
const { CONTACT_INFO_CONTROL, HIDDEN, LAND_LINE_EXTENSION } = Helper.OwnField;

/** The public contact information of a new user, with a switch for leaving it out. */
export class ContactInfoForm extends CustomFieldForm {
  /** @param contactInfo the contact information that the server has stored so far */
  constructor(
    container: HTMLElement,
    private readonly data: UserDataForNew,
    private readonly contactInfo: NewContactInfo | undefined,
  ) {
    super(container);
    const customFields = data.contactInfoConfiguration?.customFields;
    // The handler has to be set before setFields, so that it gets to adjust the fields that are
    // added there.
    this.setFieldAddedHandler((field) => this.adjustContactInfoField(field));
    // The image is left out here, because fill sets it with the data that belongs to it.
    this.setFields(
      Helper.getContactInfoFieldDefinitions(
        { ...contactInfo, image: undefined },
        {
          landLineCountry: data.contactInfoLandLineCountries?.[0],
          mobileCountry: data.contactInfoMobileCountries?.[0],
          phoneConfiguration: data.phoneConfiguration,
          customFields,
        },
      ),
    );
    if (contactInfo) this.fill(contactInfo);
    // This comes after fill, which turns the switch on if contact information is stored.
    this.updateContactInfoVisibility();
  }

  /** Removes empty fields and makes built-in ones read-only. The switch and filled custom fields stay editable. */
  setReadOnly(): void {
    for (const field of this.getFields()) {
      if (field === this.findOwn(CONTACT_INFO_CONTROL)) continue;
      if (!field.definition.id || Helper.isEmpty(field.getValue())) this.showAsReadOnly(field);
    }
  }

  /** Null while the contact information is switched off. */
  getContactInfo(): NewContactInfo | null {
    if (!this.isEnabled()) return null;
    // A built-in field that the form lacks reads as an empty object, so its property becomes
    // undefined and covers the stored one. The extension is set only if its field exists, so
    // without the field the stored extension remains.
    const read = (name: string) => this.findOwn(name)?.getValue() ?? {};
    const values = this.getCustomValues();
    const customFields = this.data.contactInfoConfiguration?.customFields;
    return {
      ...this.contactInfo,
      name: read(NAME).stringValue,
      email: read(EMAIL).stringValue,
      hidden: read(HIDDEN).booleanValue,
      image: EntityHelper.getIdentifier(read(IMAGE).imageValues?.[0]) ?? undefined,
      mobilePhone: read(PhoneKind.MOBILE).stringValue,
      landLinePhone: read(PhoneKind.LAND_LINE).stringValue,
      ...(this.findOwn(LAND_LINE_EXTENSION) && { landLineExtension: read(LAND_LINE_EXTENSION).stringValue }),
      customValues: {
        ...Helper.getUnshownValues(customFields, values, this.contactInfo?.customValues),
        ...Helper.toStringValues(values, true),
      },
    };
  }

  private adjustContactInfoField(field: CustomValueField): void {
    const { definition, innerField } = field;
    markAsBlock(field, 'contactInfo');
    // Custom fields are done here. What follows compares internal names and field types, and is
    // meant for built-in fields alone.
    if (definition.id) return;
    if (definition.internalName === CONTACT_INFO_CONTROL) {
      field.addChangeHandler(() => this.updateContactInfoVisibility());
    } else if (innerField instanceof FileUploadField) {
      innerField.setTarget(ImageTarget.CONTACT_INFO);
      // The image is uploaded under the guest key that the registration form supplies.
      innerField.setGuestKey(RegistrationForm.getGuestKey());
      innerField.forgetCustomField();
    }
  }

  private fill({ customValues, image }: NewContactInfo): void {
    const { contactInfoConfiguration, contactInfoBinaryValues, contactInfoImage } = this.data;
    const values = Helper.toCustomFieldValues(
      contactInfoConfiguration?.customFields,
      customValues,
      contactInfoBinaryValues,
    );
    // Definitions are matched by identity and not by name, so a copy of a definition wouldn't get
    // its value.
    this.setCustomValues(values, false, (definition, { field }) => definition === field);
    this.findOwn(CONTACT_INFO_CONTROL)?.setValue({ booleanValue: true });
    // If the server sent no data for the image, its id alone has to do.
    if (image) this.findOwn(IMAGE)?.setValue({ imageValues: [contactInfoImage ?? { id: image }] });
  }

  private isEnabled(): boolean {
    // A switch that is missing or has no value counts as off.
    return this.findOwn(CONTACT_INFO_CONTROL)?.getValue().booleanValue === true;
  }

  private updateContactInfoVisibility(): void {
    const control = this.findOwn(CONTACT_INFO_CONTROL);
    // The switch itself stays visible, or nobody could turn it on again. The other fields are only
    // hidden here, not cleared.
    for (const field of this.getFields()) field.setVisible(field === control || this.isEnabled());
    ScriptBridge.refreshScroll(false);
  }
}
