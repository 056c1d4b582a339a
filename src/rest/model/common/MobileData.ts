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

/** A large part of the data that the phone keeps. The server leaves it out while the kept one is current. */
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

/** Texts of the server that stand in for the application's own. */
export interface Translations extends ContentItem {
  readonly locale?: string;
  readonly translations?: Readonly<Record<string, string | null>>;
  /** Only data of old versions hold it. */
  readonly countries?: unknown;
}

export interface Language {
  readonly code?: string;
  readonly name?: string;
}

/** What guests, users and points of sale get alike. */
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
  /** Of servers before 4.17; others tell it by the permissions. */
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
  /** They name a user who has forgotten his password, but log nobody in. */
  readonly extraForgotPasswordPrincipalTypes?: readonly PrincipalType[];
  readonly forgotPasswordCaptchaInput?: CaptchaInput;
  /** In place of the captcha input before 4.15. */
  readonly forgotPasswordCaptchaProvider?: CaptchaProviderEnum;
}

export interface GuestData extends MobileData {
  readonly header?: ContentItem;
  readonly footer?: ContentItem;
  readonly welcomePageEnabled?: boolean;
  readonly welcomePage?: ContentItem;
  readonly allowQuickPayment?: boolean;
  readonly dataForLogin?: DataForLogin;
  /** Guests may register in these groups. */
  readonly groupsForRegistration?: readonly Group[];
  /** In place of the registration page. */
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
  /** A broker may also give cards to users whom he doesn't look after. */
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
  /** How often to offer a device PIN after the login; 9 never runs out. */
  readonly pinPrompt?: number;
  readonly trustedDevicePrompt?: number;
  readonly deviceActivationMode?: DeviceActivationModeEnum;
  /** In place of the mode on servers before 4.13. */
  readonly canActivateAsTrustedDevice?: boolean;
  readonly enableBluetoothPrinter?: boolean;
  readonly mobileCameraOnPayment?: boolean;
  readonly canReceiveFromNfcTag?: boolean;
  /** Whether the balance of vouchers can grow. */
  readonly topUpEnabled?: boolean;
  readonly scanQr?: boolean;
}
