/*
 * Edits an address and, where the data enables it, its contact information in one set of fields.
 * The constructor fills the fields and then notes the position on the map along with the text of
 * the address fields. `getAddress` lays the values of the fields over the server's address and
 * keeps the position only if that text is still the same.
 */
import { MobileCustomFieldHelper as Helper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { Address, GeographicalCoordinate } from '@/rest/model/users/Address';
import type { AddressData } from '@/rest/model/users/profileEditing';
import { isBlank } from '@/utils/MobileUtils';
import { toContactFieldName } from './toContactFieldName';

/** The fields of an address and of its contact information, and its position on the map. */
export class AddressForm extends CustomFieldForm {
  private location: GeographicalCoordinate | undefined;
  /** What the address fields said when the position was found. */
  private locatedText = '';

  constructor(
    panel: FormPanel,
    private readonly data: AddressData,
  ) {
    super(panel);
    const { address, contactInfoFields: customFields, contactInfoBinaryValues } = data;
    const contactFields = Helper.getContactInfoFieldDefinitions(address?.contactInfo, {
      ...data,
      customFields,
      reduced: true,
    });
    // Drops the prefix of contact properties: "contactInfo.email" is looked up as "email", while a
    // property without the prefix is passed on as it is.
    this.setPropertyResolver((property) => toContactFieldName(property.replace(/^contactInfo\./, '')));
    this.setFields([
      ...Helper.getAddressFieldDefinitions(data, address),
      ...(data.contactInfoEnabled ? contactFields : []),
    ]);
    this.setCustomValues(
      Helper.toCustomFieldValues(customFields, address?.contactInfo?.customValues, contactInfoBinaryValues),
    );
    // Comes after the fields are set, because it reads their text for the later comparison.
    this.setLocation(address?.location);
  }

  /** It counts until an address field changes. */
  setLocation(location: GeographicalCoordinate | undefined): void {
    this.location = location;
    this.locatedText = this.getAddressText();
  }

  /** The server's address with what the fields hold now. */
  getAddress(): Address {
    const { address, contactInfoEnabled, contactInfoFields } = this.data;
    const values = this.getCustomValues();
    // If the street is changed from "Elm 1" to "Elm 2", the position is left out. If it's changed
    // back before saving, the texts agree again and the position is kept.
    const edited = {
      ...address,
      location: this.getAddressText() === this.locatedText ? this.location : undefined,
    };
    Helper.applyAddressValues(edited, values);
    if (!contactInfoEnabled) return edited;
    const contactInfo = { ...address?.contactInfo };
    Helper.applyContactInfoValues({ contactInfo }, contactInfoFields, values);
    // Custom values from the server stay unless the form has a value for the same key.
    const customValues = { ...address?.contactInfo?.customValues, ...contactInfo.customValues };
    const { email, mobilePhone, landLinePhone } = contactInfo;
    const isEmpty = [email, mobilePhone, landLinePhone, ...Object.values(customValues)].every(isBlank);
    // Blank fields don't create contact information where there was none. Where there was some,
    // it's returned even if all of it is blank now, so that the user can empty it.
    if (isEmpty && !address?.contactInfo) return edited;
    return { ...edited, contactInfo: { ...contactInfo, customValues } };
  }

  private getAddressText(): string {
    const fields = {};
    Helper.applyAddressValues(fields, this.getCustomValues());
    return JSON.stringify(fields);
  }
}
