import type { CustomField } from '@/rest/model/common/CustomField';
import type { AddressFieldEnum, AvailabilityEnum } from '@/rest/model/enums';
import type { ContactInfo } from './ContactInfo';
import type { PhoneConfiguration } from './Phone';

export interface GeographicalCoordinate {
  readonly latitude?: number;
  readonly longitude?: number;
}

export interface Address {
  readonly id?: string;
  readonly name?: string;
  readonly addressLine1?: string;
  readonly addressLine2?: string;
  readonly street?: string;
  readonly buildingNumber?: string;
  readonly complement?: string;
  readonly neighborhood?: string;
  readonly poBox?: string;
  readonly zip?: string;
  readonly city?: string;
  readonly region?: string;
  /** The country's code. */
  readonly country?: string;
  readonly location?: GeographicalCoordinate;
  readonly contactInfo?: ContactInfo;
}

/** The fields of a form for an address, and the address with which the form begins. */
export interface AddressConfiguration {
  readonly availability?: AvailabilityEnum;
  readonly enabledFields?: readonly AddressFieldEnum[];
  readonly requiredFields?: readonly AddressFieldEnum[];
  readonly address?: Address;
  /** Whether addresses get a position on the map. */
  readonly useMap?: boolean;
  readonly contactInfoEnabled?: boolean;
  readonly contactInfoFields?: readonly CustomField[];
  readonly phoneConfiguration?: PhoneConfiguration;
}
