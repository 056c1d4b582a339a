/*
 * Shows the fields of an address and, if enabled, of its contact information in one form, and
 * turns the changed values back into an `Address`. The form keeps a reference to the data it was
 * built from and reads it again in `getAddress`, so fresh data that is merged into that object
 * becomes the base for the user's edits. A location is tied to the address text at the moment it
 * was set and is left out while the text differs.
 */
import { MobileCustomFieldHelper as Helper } from '@/client/utils/customFields/MobileCustomFieldHelper';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import { BasicProfileFieldEnum } from '@/rest/model/enums';
import type { Address, GeographicalCoordinate } from '@/rest/model/users/Address';
import type { AddressData } from '@/rest/model/users/profileEditing';
import { toContactFieldName } from './toContactFieldName';

const { ADDRESS } = BasicProfileFieldEnum;

/** The fields of an address and of its contact information, and its position on the map. */
export class AddressForm extends CustomFieldForm {
  private readonly storedLocation: GeographicalCoordinate | undefined;
  private location: GeographicalCoordinate | undefined;
  /** The content of the address fields for which `location` was found. */
  private locatedText = '';

  constructor(
    panel: FormPanel,
    private readonly data: AddressData,
    isNew: boolean,
  ) {
    super(panel);
    const { address, contactInfoFields: customFields, contactInfoBinaryValues } = data;
    const contactFields = Helper.getContactInfoFieldDefinitions(address?.contactInfo, {
      ...data,
      customFields,
      reduced: true,
    });
    // The prefix is cut off only at the start: `contactInfo.email` is looked up as `email`, and a
    // property without the prefix passes unchanged.
    this.setPropertyResolver((property) => toContactFieldName(property.replace(/^contactInfo\./, '')));
    this.showFields(
      [
        ...Helper.getAddressFieldDefinitions(data, address),
        ...(data.contactInfoEnabled ? contactFields : []),
      ],
      Helper.toCustomFieldValues(customFields, address?.contactInfo?.customValues, contactInfoBinaryValues),
      isNew,
    );
    this.storedLocation = address?.location;
    // Has to follow `showFields`, because it records the text of the fields that are filled there.
    this.setLocation(address?.location);
  }

  /** Sets the location, which is valid until an address field changes. */
  setLocation(location: GeographicalCoordinate | undefined): void {
    this.location = location;
    this.locatedText = this.getAddressText();
  }

  getAddress(): Address {
    const { address, contactInfoEnabled, contactInfoFields } = this.data;
    const values = this.getChangedValues();
    // If nobody has set another location, the one now in `data` counts, which may be newer than
    // the one the form started with.
    const location = this.location === this.storedLocation ? address?.location : this.location;
    const edited = {
      ...address,
      location: this.getAddressText() === this.locatedText ? location : undefined,
    };
    Helper.applyAddressValues(edited, values);
    const contactValues = values.filter(({ field }) => !Helper.isProfileField(ADDRESS, field));
    // With existing contact information, emptying a field is a change to be sent. Without it, a
    // lone switch at `false` creates none.
    const hasContactInfo = address?.contactInfo
      ? contactValues.length > 0
      : contactValues.some(saysSomething);
    if (!contactInfoEnabled || !hasContactInfo) return edited;
    const contactInfo = { ...address?.contactInfo };
    Helper.applyContactInfoValues({ contactInfo }, contactInfoFields, contactValues);
    return { ...edited, contactInfo };
  }

  /**
   * Uses the current values rather than the changed ones, so a street changed from "A 1" to "A 2"
   * and back makes the location count again.
   */
  private getAddressText(): string {
    const fields = {};
    Helper.applyAddressValues(fields, this.getCustomValues());
    return JSON.stringify(fields);
  }
}

/** Whether the user has filled the field in. `false` doesn't count: an untouched switch has this value, too. */
function saysSomething(value: CustomFieldValue): boolean {
  return value.booleanValue !== false && !Helper.isEmpty(value);
}
