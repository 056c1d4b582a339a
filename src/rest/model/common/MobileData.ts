import type { Auth, PrincipalType } from '@/rest/model/access/Auth';
import type { CaptchaInput } from '@/rest/model/access/CaptchaInput';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type {
  CaptchaProviderEnum,
  DateFormatEnum,
  DeviceActivationModeEnum,
  MapPreferenceEnum,
  NumberFormatEnum,
  SendMediumEnum,
  TimeFormatEnum,
} from '@/rest/model/enums';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { Wizard } from '@/rest/model/operations/Wizard';
import type { Group } from '@/rest/model/users/Group';
import type { MenuItem } from './MenuItem';

/**
 * A part of the server's data that the phone stores, such as the home page. The server leaves the part out of its
 * response if the stored one is still current.
 */
export interface ContentItem {
  readonly contentHash?: string;
  readonly id?: string;
  readonly version?: number;
  readonly dataTranslationId?: string;
  readonly dataTranslationVersion?: number;
  readonly content?: string;
}

export interface Theme extends ContentItem {
  readonly definitions?: string;
  readonly advancedDefinitions?: string;
  readonly customStyle?: string;
}

/** Texts of the server that replace the application's own. */
export interface Translations extends ContentItem {
  readonly locale?: string;
  readonly translations?: Readonly<Record<string, string | null>>;
  /** Only present in data that an old version of the application stored. */
  readonly countries?: unknown;
}

export interface Language {
  readonly code?: string;
  readonly name?: string;
}

/** The data that guests, users and points of sale have in common. */
export interface MobileData {
  readonly tesmarVersion?: string;
  readonly rootUrl?: string;
  readonly locale?: string;
  readonly allowedLocales?: readonly Language[];
  readonly currentClientTime?: string;
  readonly dateFormat?: DateFormatEnum;
  readonly timeFormat?: TimeFormatEnum;
  readonly numberFormat?: NumberFormatEnum;
  readonly theme?: Theme;
  readonly translations?: Translations;
  /** Sent by servers before 4.17. Newer ones send permissions instead. */
  readonly allowedOperations?: readonly string[];
  readonly applicationUsername?: string;
  readonly mapBrowserApiKey?: string;
  readonly maxTransactionAmountIntegers?: number;
  readonly maxUploadSize?: number;
  readonly maxImageWidth?: number;
  readonly maxImageHeight?: number;
  readonly jpegQuality?: number;
}

export interface IdentityProvider {
  readonly name?: string;
  readonly internalName?: string;
  readonly backgroundColor?: string;
  readonly textColor?: string;
  readonly borderColor?: string;
  readonly image?: { readonly url?: string };
}

export interface DataForLogin {
  readonly principalTypes?: readonly PrincipalType[];
  readonly defaultPrincipalType?: string;
  readonly loginPasswordInput?: PasswordInput;
  readonly accessPasswordType?: { readonly id?: string; readonly internalName?: string };
  readonly identityProviders?: readonly IdentityProvider[];
  readonly pinActive?: boolean;
  readonly deviceConfirmation?: { readonly id?: string; readonly qrContent?: string };
  readonly forgotPasswordMediums?: readonly SendMediumEnum[];
  /** Types of identifiers, such as e-mail addresses, with which users can ask for a new password, but can't log in. */
  readonly extraForgotPasswordPrincipalTypes?: readonly PrincipalType[];
  readonly forgotPasswordCaptchaInput?: CaptchaInput;
  /** Sent by servers before 4.15 in place of `forgotPasswordCaptchaInput`. */
  readonly forgotPasswordCaptchaProvider?: CaptchaProviderEnum;
}

export interface GuestData extends MobileData {
  readonly header?: ContentItem;
  readonly footer?: ContentItem;
  readonly welcomePageEnabled?: boolean;
  readonly welcomePage?: ContentItem;
  readonly allowQuickPayment?: boolean;
  readonly dataForLogin?: DataForLogin;
  /** The groups in which guests may register. */
  readonly groupsForRegistration?: readonly Group[];
  /** The wizards that replace the registration page. */
  readonly smallScreenRegistrationWizard?: Wizard;
  readonly mediumScreenRegistrationWizard?: Wizard;
  readonly dataForDeviceConfirmationApproval?: { readonly allowGuest?: boolean };
}

/** A page that the administration wrote, or one of another site. */
export interface MobilePage extends MenuItem {
  readonly externalUrl?: string;
  readonly useFullSpace?: boolean;
}

/** The data of a logged user, and those of a point of sale. */
export interface UserData extends MobileData {
  readonly auth?: Auth;
  readonly nameOfUser?: string;
  readonly homePageEnabled?: boolean;
  readonly homePage?: ContentItem;
  readonly mobileHelp?: ContentItem;
  readonly posHelp?: ContentItem;
  readonly reloadHomePage?: boolean;
  readonly autoCompleteResults?: number;
  readonly applyDefaultUserSearchFiltersOnPayment?: boolean;
  /** Whether a broker may also give cards to users who aren't their clients. */
  readonly personalizeOtherUsers?: boolean;
  readonly mapPreference?: MapPreferenceEnum;
  readonly hideQuickActions?: boolean;
  readonly hideUsersSearchMenu?: boolean;
  readonly operations?: readonly CustomOperation[];
  readonly wizards?: readonly Wizard[];
  readonly pages?: readonly MobilePage[];
  readonly principalsAllowingQRCode?: readonly { readonly value?: string; readonly type?: PrincipalType }[];
  readonly updateHomeOnEvents?: readonly string[];
  readonly messagesStatus?: { readonly newMessages?: number };
  readonly notificationsStatus?: { readonly newNotifications?: number };
  readonly shoppingCartWebShopCount?: number;
  /** How many times to offer setting a device PIN after a login; with 9 the offers never end. */
  readonly pinPrompt?: number;
  readonly trustedDevicePrompt?: number;
  readonly deviceActivationMode?: DeviceActivationModeEnum;
  /** Sent by servers before 4.13 in place of `deviceActivationMode`. */
  readonly canActivateAsTrustedDevice?: boolean;
  readonly enableBluetoothPrinter?: boolean;
  readonly mobileCameraOnPayment?: boolean;
  readonly canReceiveFromNfcTag?: boolean;
  /** Whether vouchers can be topped up. */
  readonly topUpEnabled?: boolean;
  readonly scanQr?: boolean;
}
