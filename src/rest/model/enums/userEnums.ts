/*
 * Builds frozen tables for addresses, profiles, groups, messages, notifications, references,
 * alerts and user searches, with a union type under each table's name. The values are the JSON
 * texts that serverEnum derives from the names, so they are compared and sent without conversion.
 * Lists follow the order written here, which is seldom a ranking, so code that needs severity or
 * quality must not rely on positions. Unions with equal texts are interchangeable to the compiler,
 * even where the tables serve different purposes.
 */
import { type ConstantOf, serverEnum } from './serverEnum';

/**
 * A number after an underscore is joined directly: ADDRESS_LINE_1 is "addressLine1". PO_BOX
 * becomes "poBox".
 */
export const AddressFieldEnum = serverEnum(
  'ADDRESS_LINE_1',
  'ADDRESS_LINE_2',
  'BUILDING_NUMBER',
  'CITY',
  'COMPLEMENT',
  'COUNTRY',
  'NEIGHBORHOOD',
  'PO_BOX',
  'REGION',
  'STREET',
  'ZIP',
);
export type AddressFieldEnum = ConstantOf<typeof AddressFieldEnum>;

/**
 * Has a single ADDRESS in place of the address lines, street, building number and complement of
 * AddressFieldEnum. A field of that enum therefore can't be passed on here unchecked.
 */
export const AddressQueryFieldEnum = serverEnum(
  'ADDRESS',
  'CITY',
  'COUNTRY',
  'NEIGHBORHOOD',
  'PO_BOX',
  'REGION',
  'ZIP',
);
export type AddressQueryFieldEnum = ConstantOf<typeof AddressQueryFieldEnum>;

/**
 * USERNAME is one word and stays "username", while ACCOUNT_NUMBER becomes "accountNumber".
 */
export const BasicProfileFieldEnum = serverEnum(
  'ACCOUNT_NUMBER',
  'ADDRESS',
  'EMAIL',
  'IMAGE',
  'NAME',
  'PHONE',
  'USERNAME',
);
export type BasicProfileFieldEnum = ConstantOf<typeof BasicProfileFieldEnum>;

/**
 * RELEVANCE has no direction, unlike the two alphabetical orders.
 */
export const ContactOrderByEnum = serverEnum('ALPHABETICALLY_ASC', 'ALPHABETICALLY_DESC', 'RELEVANCE');
export type ContactOrderByEnum = ConstantOf<typeof ContactOrderByEnum>;

export const DistanceUnitEnum = serverEnum('KILOMETER', 'MILE');
export type DistanceUnitEnum = ConstantOf<typeof DistanceUnitEnum>;

export const GroupKind = serverEnum('ADMIN_GROUP', 'BROKER_GROUP', 'GROUP_SET', 'MEMBER_GROUP');
export type GroupKind = ConstantOf<typeof GroupKind>;

/**
 * Listed from large to tiny, so valuesOf yields the biggest size first.
 */
export const ImageSizeEnum = serverEnum('LARGE', 'MEDIUM', 'SMALL', 'TINY');
export type ImageSizeEnum = ConstantOf<typeof ImageSizeEnum>;

export const MapPreferenceEnum = serverEnum('DEFAULT_MAP', 'FILTERS', 'LOCAL_MAP');
export type MapPreferenceEnum = ConstantOf<typeof MapPreferenceEnum>;

export const MessageBoxEnum = serverEnum('INBOX', 'SENT', 'TRASH');
export type MessageBoxEnum = ConstantOf<typeof MessageBoxEnum>;

export const MessageDestinationEnum = serverEnum('BROKERED', 'GROUP', 'SYSTEM', 'USER');
export type MessageDestinationEnum = ConstantOf<typeof MessageDestinationEnum>;

export const MessageKind = serverEnum('INCOMING', 'OUTGOING');
export type MessageKind = ConstantOf<typeof MessageKind>;

/**
 * The same texts as AccountKind, so the compiler would accept a message owner as an account kind.
 */
export const MessageOwnerEnum = serverEnum('SYSTEM', 'USER');
export type MessageOwnerEnum = ConstantOf<typeof MessageOwnerEnum>;

export const NotificationEntityTypeEnum = serverEnum(
  'ACCOUNT',
  'AD_QUESTION',
  'ERROR_LOG',
  'FEEDBACK',
  'MARKETPLACE',
  'NETWORK',
  'ORDER',
  'PASSWORD_TYPE',
  'REFERENCE',
  'SYSTEM_ALERT',
  'TOKEN',
  'TRANSACTION',
  'TRANSFER',
  'USER',
  'USER_ALERT',
  'USER_IMPORTED_FILE',
  'VOUCHER',
  'VOUCHER_TRANSACTION',
  'VOUCHER_TYPE',
);
export type NotificationEntityTypeEnum = ConstantOf<typeof NotificationEntityTypeEnum>;

/**
 * Alphabetical, not by severity: "information" stands between "error" and "warning". A filter for
 * a minimum level needs its own ranking.
 */
export const NotificationLevelEnum = serverEnum('ERROR', 'INFORMATION', 'WARNING');
export type NotificationLevelEnum = ConstantOf<typeof NotificationLevelEnum>;

/**
 * SUCCESS is one of the constants, so the presence of a status does not mean that sending failed.
 */
export const OutboundSmsStatusEnum = serverEnum(
  'GATEWAY_UREACHABLE',
  'INVALID',
  'MAX_MESSAGES_REACHED',
  'REJECTED',
  'SUCCESS',
  'TIMEOUT',
  'UNEXPECTED',
);
export type OutboundSmsStatusEnum = ConstantOf<typeof OutboundSmsStatusEnum>;

export const PhoneKind = serverEnum('LAND_LINE', 'MOBILE');
export type PhoneKind = ConstantOf<typeof PhoneKind>;

/**
 * LOGGED_OUT has the same text as the code in UnauthorizedErrorCode, "loggedOut", although one is
 * an event and the other an error. DEVICE_CONFIRMATION is a prefix of
 * DEVICE_CONFIRMATION_FEEDBACK, so match whole texts and not their beginnings.
 */
export const PushNotificationEventKind = serverEnum(
  'ACCOUNT_STATUS',
  'BULK_ACTION_PROGRESS',
  'DEVICE_CONFIRMATION',
  'DEVICE_CONFIRMATION_FEEDBACK',
  'IDENTITY_PROVIDER_CALLBACK',
  'IMPORT_PROGRESS',
  'LOGGED_OUT',
  'NEW_MESSAGE',
  'NEW_NOTIFICATION',
  'PAYMENT_AUTHORIZATION',
  'PERMISSIONS_CHANGED',
  'TICKET',
);
export type PushNotificationEventKind = ConstantOf<typeof PushNotificationEventKind>;

export const ReferenceDirectionEnum = serverEnum('GIVEN', 'RECEIVED');
export type ReferenceDirectionEnum = ConstantOf<typeof ReferenceDirectionEnum>;

/**
 * The order is alphabetical: "bad", "good", "neutral", "veryBad", "veryGood". It is not a scale,
 * so a rating control or an average needs an explicit order from worst to best.
 */
export const ReferenceLevelEnum = serverEnum('BAD', 'GOOD', 'NEUTRAL', 'VERY_BAD', 'VERY_GOOD');
export type ReferenceLevelEnum = ConstantOf<typeof ReferenceLevelEnum>;

export const RoleEnum = serverEnum('ADMINISTRATOR', 'BROKER', 'MEMBER', 'OPERATOR');
export type RoleEnum = ConstantOf<typeof RoleEnum>;

/**
 * A fee run has two constants, "accountFeeChargedNoFailures" and "accountFeeChargedWithFailures",
 * so the alert type itself carries the outcome. Not every constant reports a problem:
 * BACKGROUND_TASKS_FINISHED is listed as well.
 */
export const SystemAlertTypeEnum = serverEnum(
  'ACCOUNT_BALANCE_FIXED',
  'ACCOUNT_FEE_CHARGED_NO_FAILURES',
  'ACCOUNT_FEE_CHARGED_WITH_FAILURES',
  'APPLICATION_RESTARTED',
  'ARCHIVING_FAILED',
  'BACKGROUND_TASKS_FINISHED',
  'CUSTOM',
  'CUSTOM_TRANSLATIONS_INVALIDATED',
  'EMAIL_SENDING_FAILED',
  'INCONSISTENT_BALANCE_BELOW_LIMIT',
  'INCONSISTENT_DB_SCHEMA',
  'LOCK_ACQUISITION_FAILED',
  'MAX_BLOCKED_USERS_REACHED',
  'MAX_GLOBAL_SMS_REACHED',
  'MAX_INCORRECT_LOGIN_ATTEMPTS',
  'MAX_USERS_ALMOST_REACHED',
  'PARTIAL_DATA_RETURNED',
  'RECURRING_TASK_MAX_FAILURES_REACHED',
  'SMS_SENDING_FAILED',
);
export type SystemAlertTypeEnum = ConstantOf<typeof SystemAlertTypeEnum>;

/**
 * Adds PRIMARY to the constants of AdAddressResultEnum, so code shared by both searches can't
 * assume that "primary" is accepted for advertisements.
 */
export const UserAddressResultEnum = serverEnum('ALL', 'NEAREST', 'NONE', 'PRIMARY');
export type UserAddressResultEnum = ConstantOf<typeof UserAddressResultEnum>;

/**
 * CUSTOM and INCONSISTENT_BALANCE_BELOW_LIMIT also exist in SystemAlertTypeEnum with equal texts.
 * Where both sorts of alert are handled together, keep the source beside the type, or a user alert
 * can be taken for a system alert.
 */
export const UserAlertTypeEnum = serverEnum(
  'CUSTOM',
  'GIVEN_VERY_BAD_REFS',
  'INCONSISTENT_BALANCE_BELOW_LIMIT',
  'INSUFFICIENT_BALANCE_FOR_INITIAL_CREDIT',
  'MAX_CLIENT_ACTIVATION_ATTEMPTS_REACHED',
  'MAX_DEVICE_ACTIVATION_ATTEMPTS_REACHED',
  'MAX_DEVICE_CONFIRMATION_CHECK_ATTEMPTS_REACHED',
  'MAX_TOKEN_ACTIVATION_ATTEMPTS_REACHED',
  'MAX_TOTP_ACTIVATION_ATTEMPTS_REACHED',
  'MAX_TOTP_ATTEMPTS_REACHED',
  'MAX_USER_LOCALIZATION_ATTEMPTS_REACHED',
  'MAX_VOUCHER_REDEEM_ATTEMPTS_REACHED',
  'MOVE_USER_AUTOMATICALLY_FAILED',
  'PASSWORD_DISABLED_BY_TRIES',
  'PASSWORD_TEMPORARILY_BLOCKED',
  'RECEIVED_VERY_BAD_REFS',
  'REMOVE_DATA_REQUESTED',
  'SCHEDULED_PAYMENT_FAILED',
);
export type UserAlertTypeEnum = ConstantOf<typeof UserAlertTypeEnum>;

export const UserImageKind = serverEnum('CUSTOM', 'PROFILE');
export type UserImageKind = ConstantOf<typeof UserImageKind>;

/**
 * Only the alphabetical orders state a direction. CREATION_DATE is just "creationDate", unlike the
 * voucher orders, which have an ascending and a descending form.
 */
export const UserOrderByEnum = serverEnum(
  'ALPHABETICALLY_ASC',
  'ALPHABETICALLY_DESC',
  'CREATION_DATE',
  'DISTANCE',
  'RANDOM',
  'RELEVANCE',
);
export type UserOrderByEnum = ConstantOf<typeof UserOrderByEnum>;

/**
 * ACTIVE is the only text shared with UserStatusEnum. "inactive" and "emailValidation" do not
 * exist there, so a registration status can't stand in for a user status.
 */
export const UserRegistrationStatusEnum = serverEnum('ACTIVE', 'EMAIL_VALIDATION', 'INACTIVE');
export type UserRegistrationStatusEnum = ConstantOf<typeof UserRegistrationStatusEnum>;

/**
 * REMOVED and PURGED are two states, as are BLOCKED and DISABLED. A check for users who are no
 * longer usable has to name the ones it means, since a comparison with one constant misses the
 * others.
 */
export const UserStatusEnum = serverEnum('ACTIVE', 'BLOCKED', 'DISABLED', 'PENDING', 'PURGED', 'REMOVED');
export type UserStatusEnum = ConstantOf<typeof UserStatusEnum>;
