import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { CustomField, FilesAndImages } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { EditRights } from '@/rest/model/common/EditRights';
import type { Entity } from '@/rest/model/common/Entity';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { PhoneKind } from '@/rest/model/enums';
import type { Address, AddressConfiguration } from './Address';
import type { ContactInfo } from './ContactInfo';
import type { ListedPhone, PhoneConfiguration } from './Phone';

/**
 * Whether the user may edit each field, by the name of a basic field or the key of a custom one. A field that is absent
 * isn't shown.
 */
export type ProfileFieldActions = Readonly<Record<string, { readonly edit?: boolean }>>;

export interface EditedUser {
  readonly name?: string;
  readonly username?: string;
  readonly email?: string;
  readonly customValues?: CustomValues;
}

interface Confirmed {
  /** Present if saving and removing must be confirmed with a credential. */
  readonly confirmationPasswordInput?: PasswordInput;
}

export interface UserDataForEdit extends Confirmed {
  readonly user?: EditedUser;
  readonly profileFieldActions?: ProfileFieldActions;
  readonly emailRequired?: boolean;
  readonly customFields?: readonly CustomField[];
  readonly binaryValues?: FilesAndImages;
}

/** Data for the form of a new or an existing address. */
export interface AddressData extends AddressConfiguration, EditRights, Confirmed {
  readonly address?: Address & { readonly hidden?: boolean };
  readonly managePrivacy?: boolean;
  readonly contactInfoBinaryValues?: FilesAndImages;
  readonly mobileCountry?: string;
  readonly landLineCountry?: string;
}

/** Data for the form of a new or an existing phone. */
export interface PhoneData extends EditRights, Confirmed {
  readonly type?: PhoneKind;
  readonly phone?: ListedPhone;
  readonly country?: string;
  readonly example?: string;
  readonly extensionEnabled?: boolean;
  readonly managePrivacy?: boolean;
  readonly smsEnabled?: boolean;
  /** Whether the current user may mark the phone as verified without a code. */
  readonly manuallyVerify?: boolean;
}

/** Data for the form of new or existing contact information. */
export interface ContactInfoData extends EditRights, Confirmed {
  /** The address and the image are given by their identifiers. */
  readonly contactInfo?: Omit<ContactInfo, 'image'> & { readonly address?: string; readonly image?: string };
  readonly phoneConfiguration?: PhoneConfiguration;
  readonly mobileCountry?: string;
  readonly landLineCountry?: string;
  readonly addresses?: readonly Entity[];
  readonly customFields?: readonly CustomField[];
  readonly binaryValues?: FilesAndImages;
  readonly image?: StoredFile;
}
