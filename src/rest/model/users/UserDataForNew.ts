/*
 * Gathers what a registration form needs before the user exists: the values to begin with, the
 * settings for the fields, and the choices offered. `UserDataForNew` carries the starting values
 * in `user`, a `PrefilledUser`, and the settings beside it. A wizard's step embeds the same data
 * as `dataForNew`, so a change here reaches both registration and wizards.
 * `ProviderRegistrationResult` is a separate, flatter shape for data from an identity provider.
 */
import type { Agreement } from '@/rest/model/access/Agreement';
import type { CaptchaInput } from '@/rest/model/access/CaptchaInput';
import type { IdentityProviderResult } from '@/rest/model/access/IdentityProviderResult';
import type { PasswordType } from '@/rest/model/access/PasswordInput';
import type { CustomField, FilesAndImages } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { Entity } from '@/rest/model/common/Entity';
import type { IdentityProvider } from '@/rest/model/common/MobileData';
import type { StoredFile } from '@/rest/model/common/StoredFile';
import type { AvailabilityEnum, CaptchaProviderEnum } from '@/rest/model/enums';
import type { Address, AddressConfiguration } from './Address';
import type { NewContactInfo } from './ContactInfo';
import type { Phone, PhoneConfiguration } from './Phone';
import type { EditedUser, ProfileFieldActions } from './profileEditing';

/** What is known about a user before they are registered. */
export interface PrefilledUser extends EditedUser {
  readonly mobilePhones?: readonly Phone[];
  readonly landLinePhones?: readonly Phone[];
  readonly addresses?: readonly Address[];
  readonly securityQuestion?: string;
  readonly securityAnswer?: string;
  readonly acceptAgreements?: readonly string[];
  /**
   * The image in each entry is an identifier, not a stored file as in `ContactInfo`.
   */
  readonly contactInfos?: readonly NewContactInfo[];
}

/** Data for the registration form of one group. */
export interface UserDataForNew {
  readonly user?: PrefilledUser;
  readonly group?: Entity;
  /**
   * Keyed by field name; a field without an entry isn't shown, which differs from an entry whose
   * `edit` is false.
   */
  readonly profileFieldActions?: ProfileFieldActions;
  readonly generatedUsername?: boolean;
  readonly emailRequired?: boolean;
  readonly customFields?: readonly CustomField[];
  /**
   * Has a `phoneConfiguration` of its own, apart from the one below that belongs to the user's
   * phones.
   */
  readonly addressConfiguration?: AddressConfiguration;
  readonly phoneConfiguration?: PhoneConfiguration;
  /** The first country of each list is the default. */
  readonly mobileCountries?: readonly string[];
  readonly landLineCountries?: readonly string[];
  readonly addressContactInfoMobileCountries?: readonly string[];
  readonly addressContactInfoLandLineCountries?: readonly string[];
  readonly imageConfiguration?: {
    readonly manage?: boolean;
    readonly availability?: AvailabilityEnum;
    readonly maxImages?: number;
  };
  readonly images?: readonly StoredFile[];
  readonly securityQuestions?: readonly Entity[];
  readonly passwordTypes?: readonly PasswordType[];
  readonly agreements?: readonly Agreement[];
  readonly captchaInput?: CaptchaInput;
  /** Sent by servers before 4.15 in place of `captchaInput`. */
  readonly captchaType?: CaptchaProviderEnum;
  readonly allowSetSendActivationEmail?: boolean;
  readonly identityProviders?: readonly IdentityProvider[];
  readonly nfcTokenTypes?: readonly Entity[];

  // Only wizards ask for public contact information.
  readonly contactInfoConfiguration?: { readonly customFields?: readonly CustomField[] };
  readonly contactInfoMobileCountries?: readonly string[];
  readonly contactInfoLandLineCountries?: readonly string[];
  readonly contactInfoBinaryValues?: FilesAndImages;
  /**
   * The file itself, with the type that `ContactInfo` uses for its image; `NewContactInfo` has
   * room only for an identifier.
   */
  readonly contactInfoImage?: StoredFile;
}

/** What an identity provider knows about somebody who registers. */
export interface ProviderRegistrationResult extends IdentityProviderResult {
  readonly username?: string;
  /**
   * A single text, whereas `PrefilledUser` keeps a list of `Phone` objects, so the two can't be
   * assigned to each other directly.
   */
  readonly mobilePhone?: string;
  readonly landLinePhone?: string;
  readonly landLineExtension?: string;
  readonly customValues?: CustomValues;
  readonly image?: StoredFile;
}
