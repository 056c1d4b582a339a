/*
 * Defines the closed sets of names that the REST model uses for logins, passwords, devices,
 * confirmations and tokens. Each set is a constant built by `serverEnum` when the module loads,
 * followed by a type of the same name that `ConstantOf` derives from it, so the names are written
 * once. Model interfaces such as `DataForLogin` and `UserData` bring in the types alone through
 * `import type`. Names stand in alphabetical order, so a position says nothing about rank or
 * sequence.
 */
import { type ConstantOf, serverEnum } from './serverEnum';

export const CaptchaProviderEnum = serverEnum('INTERNAL', 'RECAPTCHA_V_2');
/**
 * Values and types have separate namespaces in TypeScript, so both can share this name, and one
 * import gives access to the two.
 */
export type CaptchaProviderEnum = ConstantOf<typeof CaptchaProviderEnum>;

export const ClientStatusEnum = serverEnum('ACTIVE', 'BLOCKED', 'REMOVED', 'UNASSIGNED');
export type ClientStatusEnum = ConstantOf<typeof ClientStatusEnum>;

export const CodeVerificationStatusEnum = serverEnum(
  'CODE_NOT_SENT',
  'EXPIRED',
  'FAILED',
  'MAX_ATTEMPTS_REACHED',
  'SUCCESS',
);
export type CodeVerificationStatusEnum = ConstantOf<typeof CodeVerificationStatusEnum>;

export const CredentialTypeEnum = serverEnum('DEVICE', 'PASSWORD', 'PIN', 'TOTP');
export type CredentialTypeEnum = ConstantOf<typeof CredentialTypeEnum>;

export const DeviceActionEnum = serverEnum('ACTIVATE', 'REMOVE');
export type DeviceActionEnum = ConstantOf<typeof DeviceActionEnum>;

/**
 * Three of the modes begin with `REQUIRED`, so a comparison with `'REQUIRED'` alone misses
 * `REQUIRED_NO_MEDIUMS` and `REQUIRED_WITH_DEVICE`. Servers that send `canActivateAsTrustedDevice`
 * instead give only a boolean, which can't express these differences.
 */
export const DeviceActivationModeEnum = serverEnum(
  'DISABLED',
  'OPTIONAL',
  'REQUIRED',
  'REQUIRED_NO_MEDIUMS',
  'REQUIRED_WITH_DEVICE',
);
export type DeviceActivationModeEnum = ConstantOf<typeof DeviceActivationModeEnum>;

export const DeviceConfirmationStatusEnum = serverEnum('APPROVED', 'PENDING', 'REJECTED');
export type DeviceConfirmationStatusEnum = ConstantOf<typeof DeviceConfirmationStatusEnum>;

/**
 * Performing and managing are separate entries: `PERFORM_EXTERNAL_PAYMENT` doesn't cover
 * `MANAGE_EXTERNAL_PAYMENT`, so code that handles one must name the other too.
 */
export const DeviceConfirmationTypeEnum = serverEnum(
  'ACCEPT_ORDER',
  'APPROVE_TICKET',
  'BUY_VOUCHERS',
  'CHANGE_ACCOUNT_LIMITS',
  'CHARGEBACK',
  'CLIENT_ACTION',
  'EDIT_PROFILE',
  'GENERATE_PASSWORD',
  'GENERATE_VOUCHERS',
  'IMPORT_PAYMENTS',
  'IMPORT_USER_PAYMENTS',
  'IMPORT_USER_SEND_VOUCHERS',
  'MANAGE_ADDRESS',
  'MANAGE_AUTHORIZATION',
  'MANAGE_CONTACT_INFO',
  'MANAGE_DEVICE',
  'MANAGE_EXTERNAL_PAYMENT',
  'MANAGE_FAILED_OCCURRENCE',
  'MANAGE_INSTALLMENT',
  'MANAGE_PAYMENT_REQUEST',
  'MANAGE_PHONE',
  'MANAGE_RECORD',
  'MANAGE_RECURRING_PAYMENT',
  'MANAGE_SCHEDULED_PAYMENT',
  'MANAGE_VOUCHER',
  'PERFORM_EXTERNAL_PAYMENT',
  'PERFORM_PAYMENT',
  'PERSONALIZE_NFC',
  'PRIVACY_SETTINGS',
  'REMOVE_TOTP_SECRET',
  'RUN_OPERATION',
  'RUN_WIZARD',
  'SECONDARY_LOGIN',
  'SEND_VOUCHER',
  'SHOPPING_CART_CHECKOUT',
  'TOP_UP_VOUCHER',
);
export type DeviceConfirmationTypeEnum = ConstantOf<typeof DeviceConfirmationTypeEnum>;

/**
 * `PaymentData` carries one of these as `defaultIdMethod`, next to the separate flags
 * `allowAutocomplete` and `allowContacts`.
 */
export const IdentificationMethodEnum = serverEnum('AUTOCOMPLETE', 'CONTACTS', 'PRINCIPAL_TYPE');
export type IdentificationMethodEnum = ConstantOf<typeof IdentificationMethodEnum>;

export const IdentityProviderCallbackStatusEnum = serverEnum(
  'DENIED',
  'ERROR',
  'LINKED',
  'LOGIN_EMAIL',
  'LOGIN_LINK',
  'LOGIN_NO_EMAIL',
  'LOGIN_NO_MATCH',
  'REGISTRATION_DATA',
  'REGISTRATION_DONE',
  'WIZARD',
);
export type IdentityProviderCallbackStatusEnum = ConstantOf<typeof IdentityProviderCallbackStatusEnum>;

export const IdentityProviderNotLinkReasonEnum = serverEnum(
  'GLOBAL_USER_NETWORK_IDP_IGNORED',
  'UNSUPPORTED_PRINCIPAL_TYPE',
  'USER_DISABLED',
);
export type IdentityProviderNotLinkReasonEnum = ConstantOf<typeof IdentityProviderNotLinkReasonEnum>;

export const InvalidDeviceConfirmationEnum = serverEnum(
  'INVALID_CONFIRMATION',
  'INVALID_DEVICE',
  'MAX_CHECK_ATEMPTS_REACHED',
);
export type InvalidDeviceConfirmationEnum = ConstantOf<typeof InvalidDeviceConfirmationEnum>;

export const NfcTagKeyEnum = serverEnum('APP_MASTER', 'OPERATIONAL', 'PICC_MASTER');
export type NfcTagKeyEnum = ConstantOf<typeof NfcTagKeyEnum>;

export const PasswordInputMethodEnum = serverEnum('TEXT_BOX', 'VIRTUAL_KEYBOARD');
export type PasswordInputMethodEnum = ConstantOf<typeof PasswordInputMethodEnum>;

export const PasswordModeEnum = serverEnum('GENERATED', 'MANUAL', 'OTP', 'SCRIPT');
export type PasswordModeEnum = ConstantOf<typeof PasswordModeEnum>;

/**
 * Unlike the client and token statuses, this set has no plain `BLOCKED`: a check for a blocked
 * password has to cover both `INDEFINITELY_BLOCKED` and `TEMPORARILY_BLOCKED`.
 */
export const PasswordStatusEnum = serverEnum(
  'ACTIVE',
  'DISABLED',
  'EXPIRED',
  'INDEFINITELY_BLOCKED',
  'NEVER_CREATED',
  'PENDING',
  'RESET',
  'TEMPORARILY_BLOCKED',
);
export type PasswordStatusEnum = ConstantOf<typeof PasswordStatusEnum>;

export const PrincipalTypeKind = serverEnum(
  'ACCESS_CLIENT',
  'ACCOUNT_NUMBER',
  'CUSTOM_FIELD',
  'EMAIL',
  'MOBILE_PHONE',
  'TOKEN',
  'TRUSTED_DEVICE',
  'USERNAME',
);
export type PrincipalTypeKind = ConstantOf<typeof PrincipalTypeKind>;

/**
 * `DataForLogin` holds a list of these in `forgotPasswordMediums`, so both can be offered at once.
 */
export const SendMediumEnum = serverEnum('EMAIL', 'SMS');
export type SendMediumEnum = ConstantOf<typeof SendMediumEnum>;

export const SessionSourceEnum = serverEnum('DEVICE', 'LOGIN');
export type SessionSourceEnum = ConstantOf<typeof SessionSourceEnum>;

/**
 * `ACTIVATION_EXPIRED` and `EXPIRED` are distinct values, and a test for one doesn't match the
 * other. Several names also occur in `PasswordStatusEnum` and `ClientStatusEnum`, but the sets
 * differ: `CANCELED`, for example, is found only here.
 */
export const TokenStatusEnum = serverEnum(
  'ACTIVATION_EXPIRED',
  'ACTIVE',
  'BLOCKED',
  'CANCELED',
  'EXPIRED',
  'PENDING',
  'UNASSIGNED',
);
export type TokenStatusEnum = ConstantOf<typeof TokenStatusEnum>;

/**
 * NFC is split in two, so a check for any NFC token must accept both `NFC_DEVICE` and `NFC_TAG`.
 */
export const TokenTypeEnum = serverEnum('BARCODE', 'NFC_DEVICE', 'NFC_TAG', 'OTHER', 'QRCODE', 'SWIPE');
export type TokenTypeEnum = ConstantOf<typeof TokenTypeEnum>;
