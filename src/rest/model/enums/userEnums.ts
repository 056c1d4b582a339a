import { type ConstantOf, serverEnum } from './serverEnum';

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

export const ContactOrderByEnum = serverEnum('ALPHABETICALLY_ASC', 'ALPHABETICALLY_DESC', 'RELEVANCE');
export type ContactOrderByEnum = ConstantOf<typeof ContactOrderByEnum>;

export const DistanceUnitEnum = serverEnum('KILOMETER', 'MILE');
export type DistanceUnitEnum = ConstantOf<typeof DistanceUnitEnum>;

export const GroupKind = serverEnum('ADMIN_GROUP', 'BROKER_GROUP', 'GROUP_SET', 'MEMBER_GROUP');
export type GroupKind = ConstantOf<typeof GroupKind>;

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

export const NotificationLevelEnum = serverEnum('ERROR', 'INFORMATION', 'WARNING');
export type NotificationLevelEnum = ConstantOf<typeof NotificationLevelEnum>;

export const NotificationTypeEnum = serverEnum(
  'AD_AUTHORIZED',
  'AD_EXPIRED',
  'AD_INTEREST_NOTIFICATION',
  'AD_PENDING_AUTHORIZATION',
  'AD_PENDING_BY_ADMIN_AUTHORIZATION',
  'AD_QUESTION_ANSWERED',
  'AD_QUESTION_CREATED',
  'AD_REJECTED',
  'ALL_NON_SMS_PERFORMED_PAYMENTS',
  'APPLICATION_ERROR',
  'ARTICLE_OUT_OF_STOCK',
  'AUTHORIZED_PAYMENT_CANCELED',
  'AUTHORIZED_PAYMENT_DENIED',
  'AUTHORIZED_PAYMENT_EXPIRED',
  'AUTHORIZED_PAYMENT_SUCCEEDED',
  'BROKER_ASSIGNED',
  'BROKER_UNASSIGNED',
  'EXTERNAL_PAYMENT_EXPIRED',
  'EXTERNAL_PAYMENT_PERFORMED_FAILED',
  'EXTERNAL_PAYMENT_RECEIVED_FAILED',
  'EXTERNAL_USER_PAYMENT_EXPIRED',
  'EXTERNAL_USER_PAYMENT_PERFORMED_FAILED',
  'FEEDBACK_CHANGED',
  'FEEDBACK_CREATED',
  'FEEDBACK_EXPIRATION_REMINDER',
  'FEEDBACK_OPTIONAL',
  'FEEDBACK_REPLY_CREATED',
  'FEEDBACK_REQUIRED',
  'GENERATED_VOUCHERS_ABOUT_TO_EXPIRE',
  'GENERATED_VOUCHERS_EXPIRED',
  'INCOMING_RECURRING_PAYMENT_CANCELED',
  'INCOMING_RECURRING_PAYMENT_FAILED',
  'INCOMING_RECURRING_PAYMENT_RECEIVED',
  'INCOMING_SCHEDULED_PAYMENT_CANCELED',
  'INCOMING_SCHEDULED_PAYMENT_FAILED',
  'INCOMING_SCHEDULED_PAYMENT_RECEIVED',
  'LIMIT_CHANGE',
  'LOW_STOCK_QUANTITY',
  'MAX_SMS_PER_MONTH_REACHED',
  'MEMBER_ASSIGNED',
  'MEMBER_UNASSIGNED',
  'NETWORK_CREATED',
  'NEW_TOKEN',
  'NEW_TOKEN_PENDING_ACTIVATION',
  'OPERATOR_AUTHORIZED_PAYMENT_APPROVED_STILL_PENDING',
  'OPERATOR_AUTHORIZED_PAYMENT_CANCELED',
  'OPERATOR_AUTHORIZED_PAYMENT_DENIED',
  'OPERATOR_AUTHORIZED_PAYMENT_EXPIRED',
  'OPERATOR_AUTHORIZED_PAYMENT_SUCCEEDED',
  'OPERATOR_PAYMENT_AWAITING_AUTHORIZATION',
  'ORDER_CANCELED_BUYER',
  'ORDER_CANCELED_SELLER',
  'ORDER_CREATED',
  'ORDER_PAYMENT_CANCELED_BUYER',
  'ORDER_PAYMENT_CANCELED_SELLER',
  'ORDER_PAYMENT_DENIED_BUYER',
  'ORDER_PAYMENT_DENIED_SELLER',
  'ORDER_PAYMENT_EXPIRED_BUYER',
  'ORDER_PAYMENT_EXPIRED_SELLER',
  'ORDER_PENDING_AUTHORIZATION_BUYER',
  'ORDER_PENDING_AUTHORIZATION_SELLER',
  'ORDER_PENDING_BUYER',
  'ORDER_PENDING_DELIVERY_DATA_BUYER',
  'ORDER_PENDING_DELIVERY_DATA_SELLER',
  'ORDER_REALIZED_BUYER',
  'ORDER_REALIZED_SELLER',
  'ORDER_REJECTED_BY_BUYER',
  'ORDER_REJECTED_BY_SELLER',
  'PASSWORD_STATUS_CHANGED',
  'PAYMENT_AWAITING_ADMIN_AUTHORIZATION',
  'PAYMENT_AWAITING_AUTHORIZATION',
  'PAYMENT_PERFORMED',
  'PAYMENT_PERFORMED_CHARGED_BACK',
  'PAYMENT_RECEIVED',
  'PAYMENT_RECEIVED_CHARGED_BACK',
  'PAYMENT_REQUEST_CANCELED',
  'PAYMENT_REQUEST_DENIED',
  'PAYMENT_REQUEST_EXPIRATION_DATE_CHANGED',
  'PAYMENT_REQUEST_EXPIRED',
  'PAYMENT_REQUEST_PROCESSED',
  'PAYMENT_REQUEST_RECEIVED',
  'RECURRING_PAYMENT_FAILED',
  'RECURRING_PAYMENT_OCCURRENCE_PROCESSED',
  'REFERENCE_CHANGED',
  'REFERENCE_CREATED',
  'SALE_PENDING_BUYER',
  'SALE_REALIZED_BUYER',
  'SALE_REJECTED_SELLER',
  'SCHEDULED_PAYMENT_FAILED',
  'SCHEDULED_PAYMENT_INSTALLMENT_PROCESSED',
  'SCHEDULED_PAYMENT_REQUEST_FAILED',
  'SENT_PAYMENT_REQUEST_EXPIRATION_DATE_CHANGED',
  'SENT_PAYMENT_REQUEST_EXPIRED',
  'SMS_PERFORMED_PAYMENT',
  'SYSTEM_ALERT',
  'SYSTEM_PAYMENT_REQUEST',
  'TICKET_WEBHOOK_FAILED',
  'TOKEN_STATUS_CHANGED',
  'USER_ALERT',
  'USER_IMPORT',
  'USER_REGISTRATION',
  'USER_STATUS_CHANGED',
  'VOUCHER_ABOUT_TO_EXPIRE',
  'VOUCHER_ASSIGNED',
  'VOUCHER_BUYING_ABOUT_TO_EXPIRE',
  'VOUCHER_EXPIRATION_DATE_CHANGED',
  'VOUCHER_EXPIRED',
  'VOUCHER_PIN_BLOCKED',
  'VOUCHER_REDEEM',
  'VOUCHER_TOP_UP',
);
export type NotificationTypeEnum = ConstantOf<typeof NotificationTypeEnum>;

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

export const ReferenceLevelEnum = serverEnum('BAD', 'GOOD', 'NEUTRAL', 'VERY_BAD', 'VERY_GOOD');
export type ReferenceLevelEnum = ConstantOf<typeof ReferenceLevelEnum>;

export const RoleEnum = serverEnum('ADMINISTRATOR', 'BROKER', 'MEMBER', 'OPERATOR');
export type RoleEnum = ConstantOf<typeof RoleEnum>;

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

export const UserAddressResultEnum = serverEnum('ALL', 'NEAREST', 'NONE', 'PRIMARY');
export type UserAddressResultEnum = ConstantOf<typeof UserAddressResultEnum>;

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

export const UserOrderByEnum = serverEnum(
  'ALPHABETICALLY_ASC',
  'ALPHABETICALLY_DESC',
  'CREATION_DATE',
  'DISTANCE',
  'RANDOM',
  'RELEVANCE',
);
export type UserOrderByEnum = ConstantOf<typeof UserOrderByEnum>;

export const UserRegistrationStatusEnum = serverEnum('ACTIVE', 'EMAIL_VALIDATION', 'INACTIVE');
export type UserRegistrationStatusEnum = ConstantOf<typeof UserRegistrationStatusEnum>;

export const UserStatusEnum = serverEnum('ACTIVE', 'BLOCKED', 'DISABLED', 'PENDING', 'PURGED', 'REMOVED');
export type UserStatusEnum = ConstantOf<typeof UserStatusEnum>;
