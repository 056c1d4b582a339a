/*
 * Describes phones at three levels: the plain phone, the phone as an entry of a list with its
 * state, and the settings for entering new ones. `PhoneConfiguration` treats mobile and landline
 * numbers separately, each with its own availability, example and default.
 */
import type { AvailabilityEnum, PhoneKind } from '@/rest/model/enums';

export interface Phone {
  readonly id?: string;
  readonly name?: string;
  readonly kind?: PhoneKind;
  readonly number?: string;
  readonly extension?: string;
}

export interface ListedPhone extends Phone {
  /**
   * Same enum as the inherited `kind`; both are optional, so either may be absent.
   */
  readonly type?: PhoneKind;
  readonly hidden?: boolean;
  readonly verified?: boolean;
  readonly enabledForSms?: boolean;
}

export interface PhonesListData {
  readonly phones?: readonly ListedPhone[];
  readonly canEnableForSms?: boolean;
  readonly canCreateMobile?: boolean;
}

/** The settings for entering a user's phone numbers: which are possible or required, with examples and defaults. */
export interface PhoneConfiguration {
  readonly country?: string;
  readonly mobileAvailability?: AvailabilityEnum;
  readonly mobileExample?: string;
  readonly mobilePhone?: Phone;
  readonly landLineAvailability?: AvailabilityEnum;
  readonly landLineExample?: string;
  readonly landLinePhone?: Phone;
  readonly extensionEnabled?: boolean;
}
