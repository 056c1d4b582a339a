import type { RecordPermissions, TokenPermissions, TokenType } from '@/rest/model/access/Permissions';
import type { Account } from '@/rest/model/banking/Account';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { AvailabilityEnum } from '@/rest/model/enums';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { Wizard } from '@/rest/model/operations/Wizard';
import type { Address } from './Address';
import type { ContactInfo } from './ContactInfo';
import type { Phone } from './Phone';
import type { User } from './User';

/** What the current user may change in the profile. */
export interface ProfileRights {
  readonly editProfile?: boolean;
  readonly canCreateAddress?: boolean;
  readonly canCreateContactInfo?: boolean;
  readonly canCreateLandLine?: boolean;
  readonly canCreateMobile?: boolean;
  readonly manageAddresses?: boolean;
  readonly manageAddressesPrivacy?: boolean;
  readonly manageContactInfos?: boolean;
  readonly managePhones?: boolean;
  readonly managePhonesPrivacy?: boolean;
  readonly manageImages?: boolean;
  readonly maxImages?: number;
  readonly profileImageAvailability?: AvailabilityEnum;
}

/** What the current user may do with the user of the profile. */
export interface UserProfilePermissions {
  readonly profile?: ProfileRights;
  readonly payment?: { readonly userToUser?: boolean };
  readonly messages?: { readonly send?: boolean };
  readonly contact?: { readonly add?: boolean; readonly remove?: boolean };
  readonly references?: { readonly view?: boolean };
  readonly marketplace?: {
    readonly simple?: { readonly view?: boolean };
    readonly webshop?: { readonly view?: boolean };
  };
  readonly records?: readonly RecordPermissions[];
  readonly operations?: readonly CustomOperation[];
  readonly wizards?: readonly Wizard[];
  readonly tokens?: readonly TokenPermissions[];
  /** Sent by servers before 4.12.1 in place of `tokens`. */
  readonly personalizeNfcTokens?: readonly TokenType[];
}

export interface Rating {
  readonly score?: number | string;
  readonly count?: number;
}

/** Contact information as a profile shows it. */
export interface PublicContact extends Omit<ContactInfo, 'customValues'> {
  readonly address?: Address;
  readonly customValues?: readonly CustomFieldValue[];
  readonly operations?: readonly CustomOperation[];
}

/** The profile of a user, with the properties that the current user may see. */
export interface UserProfile extends User {
  readonly activationDate?: string;
  readonly customValues?: readonly CustomFieldValue[];
  readonly online?: boolean;
  readonly firstLogin?: string;
  readonly lastLogin?: string;
  readonly references?: Rating;
  readonly paymentFeedbacks?: Rating;
  readonly accounts?: readonly Account[];
  readonly phones?: readonly Phone[];
  readonly addresses?: readonly Address[];
  readonly contactInfos?: readonly PublicContact[];
  /** The user's entry in the contact list of the current user. */
  readonly contact?: { readonly id?: string; readonly operations?: readonly CustomOperation[] };
  /** The user's records, by the key of the record type. */
  readonly records?: Readonly<Record<string, { readonly count?: number }>>;
  readonly permissions?: UserProfilePermissions;
  readonly brokers?: readonly { readonly broker?: User }[];
}
