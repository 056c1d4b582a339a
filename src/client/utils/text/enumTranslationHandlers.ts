import { BiometricType } from '@/client/model/access/BiometricType';
import { Period } from '@/client/model/Period';
import {
  AddressFieldEnum,
  DistanceUnitEnum,
  InvalidDeviceConfirmationEnum,
  TimeFieldEnum,
  VoucherStatusEnum,
  WeekDayEnum,
} from '@/rest/model/enums';
import { MapKeyExceptionType } from '@/rest/model/errors/exceptions';
import type { TranslationKey } from './MobileKeys';
import { keysByName, translationHandler, usageTranslationHandler } from './translationHandler';

export const AddressFieldEnumTranslationHandler = translationHandler({
  [AddressFieldEnum.ADDRESS_LINE_1]: 'ADDRESSES.addressFields.ADDRESS_LINE1',
  [AddressFieldEnum.ADDRESS_LINE_2]: 'ADDRESSES.addressFields.ADDRESS_LINE2',
  [AddressFieldEnum.BUILDING_NUMBER]: 'ADDRESSES.addressFields.BUILDING_NUMBER',
  [AddressFieldEnum.CITY]: 'ADDRESSES.addressFields.CITY',
  [AddressFieldEnum.COMPLEMENT]: 'ADDRESSES.addressFields.COMPLEMENT',
  [AddressFieldEnum.COUNTRY]: 'ADDRESSES.addressFields.COUNTRY',
  [AddressFieldEnum.NEIGHBORHOOD]: 'ADDRESSES.addressFields.NEIGHBORHOOD',
  [AddressFieldEnum.PO_BOX]: 'ADDRESSES.addressFields.PO_BOX',
  [AddressFieldEnum.REGION]: 'ADDRESSES.addressFields.REGION',
  [AddressFieldEnum.STREET]: 'ADDRESSES.addressFields.STREET',
  [AddressFieldEnum.ZIP]: 'ADDRESSES.addressFields.ZIP',
});

export const DistanceUnitEnumTranslationHandler = translationHandler(
  keysByName(DistanceUnitEnum, 'UI.distance.'),
);

/** Why the server refused a device confirmation. */
export const InvalidDeviceConfirmationEnumTranslationHandler = translationHandler(
  keysByName(InvalidDeviceConfirmationEnum, 'DEVICES.error.deviceConfirmation.'),
);

export const MapKeyExceptionTypeTranslationHandler = translationHandler({
  [MapKeyExceptionType.NOT_DEFINED]: 'GENERAL.error.invalidMapApiKey.notDefined',
  [MapKeyExceptionType.AUTHENTICATION]: 'GENERAL.error.invalidMapApiKey.authentication',
});

export const VoucherStatusEnumTranslationHandler = translationHandler(
  keysByName(VoucherStatusEnum, 'VOUCHERS.status.'),
);

export const WeekDayTranslationHandler = translationHandler({
  [WeekDayEnum.FRI]: 'UI.weekDay.FRIDAY',
  [WeekDayEnum.MON]: 'UI.weekDay.MONDAY',
  [WeekDayEnum.SAT]: 'UI.weekDay.SATURDAY',
  [WeekDayEnum.SUN]: 'UI.weekDay.SUNDAY',
  [WeekDayEnum.THU]: 'UI.weekDay.THURSDAY',
  [WeekDayEnum.TUE]: 'UI.weekDay.TUESDAY',
  [WeekDayEnum.WED]: 'UI.weekDay.WEDNESDAY',
});

/** The keys that have a second text, for face recognition. */
type BiometricKey = { [K in TranslationKey]: `${K}.face` extends TranslationKey ? K : never }[TranslationKey];

const biometric = (key: BiometricKey) => ({
  [BiometricType.FINGERPRINT]: key,
  [BiometricType.FACE]: `${key}.face` as TranslationKey,
});

const BIOMETRIC_TEXTS = {
  CONFIRM: biometric('UI.confirmWithFingerprint'),
  DISABLE_NOTIFICATIONS: biometric('CONFIGURATION.disableFingerprintNotifications'),
  DISABLE_NOTIFICATIONS_CONFIRMATION_DESCRIPTION: biometric(
    'CONFIGURATION.disableFingerprintNotifications.confirmation.description',
  ),
  DISABLE_NOTIFICATIONS_LOGIN_DESCRIPTION: biometric(
    'CONFIGURATION.disableFingerprintNotifications.login.description',
  ),
  DISABLE_NOTIFICATIONS_DESCRIPTION: biometric('CONFIGURATION.disableFingerprintNotifications.description'),
  DISABLE_QUICK_LOGIN_DESCRIPTION: biometric('CONFIGURATION.disableQuickLogin.description'),
  ENABLE_NOTIFICATIONS: biometric('CONFIGURATION.enableFingerprintNotifications'),
  ENABLE_NOTIFICATIONS_CONFIRMATION_DESCRIPTION: biometric(
    'CONFIGURATION.enableFingerprintNotifications.confirmation.description',
  ),
  ENABLE_NOTIFICATIONS_LOGIN_DESCRIPTION: biometric(
    'CONFIGURATION.enableFingerprintNotifications.login.description',
  ),
  ENABLE_NOTIFICATIONS_DESCRIPTION: biometric('CONFIGURATION.enableFingerprintNotifications.description'),
  ENABLE_QUICK_LOGIN_DESCRIPTION: biometric('CONFIGURATION.enableQuickLogin.description'),
  ENABLE_QUICK_LOGIN_INFORMATION: biometric('CONFIGURATION.enableQuickLogin.information'),
  ERROR_INVALID_DISABLED: biometric('GENERAL.error.invalidFingerprintDisabled'),
  ERROR_INVALID_PASSWORD_TYPE: biometric('GENERAL.error.invalidFingerprintPasswordType'),
  ERROR_INVALID_PASSWORD: biometric('GENERAL.error.invalidFingerprintPassword'),
  HINT: biometric('CONFIGURATION.fingerprintHint'),
  LOGIN: biometric('LOGIN.loginWithFingerprint'),
  MANAGE: biometric('CONFIGURATION.manageFingerprint'),
  MANAGE_DESCRIPTION: biometric('CONFIGURATION.manageFingerprint.description'),
  MANAGE_HEADING: biometric('CONFIGURATION.manageFingerprintHeading'),
  NOTIFICATIONS_DISABLED: biometric('CONFIGURATION.fingerprintNotificationsDisabled'),
  NOTIFICATIONS_ENABLED: biometric('CONFIGURATION.fingerprintNotificationsEnabled'),
  REMOVED: biometric('CONFIGURATION.fingerprintRemoved'),
  REMOVE: biometric('CONFIGURATION.removeFingerprint'),
  REMOVE_DESCRIPTION: biometric('CONFIGURATION.removeFingerprint.description'),
  LOGIN_REMOVED: biometric('LOGIN.removedFingerprint'),
  REMOVE_LOGIN: biometric('CONFIGURATION.removeLoginFingerprint'),
  REMOVE_LOGIN_DESCRIPTION: biometric('CONFIGURATION.removeLoginFingerprint.description'),
  REMOVE_CONFIRMATION: biometric('CONFIGURATION.removeConfirmationFingerprint'),
  REMOVE_CONFIRMATION_DESCRIPTION: biometric('CONFIGURATION.removeConfirmationFingerprint.description'),
  USE: biometric('UI.useFingerprint'),
};

/** The texts that exist in two versions, for fingerprint and for face recognition. */
export type BiometricTypeUsage = keyof typeof BIOMETRIC_TEXTS;

export const BiometricTypeTranslationHandler = usageTranslationHandler(BIOMETRIC_TEXTS);

const PERIOD_TEXTS = {
  RESULTS: keysByName(Period, 'TRANSACTIONS.result.period.'),
  HEADING: keysByName(Period, 'TRANSACTIONS.heading.period.'),
  PERIOD: keysByName(Period, 'TRANSACTIONS.period.'),
  RECEIVED: keysByName(Period, 'TRANSACTIONS.received.period.'),
  SPENT: keysByName(Period, 'TRANSACTIONS.spent.period.'),
};

/** The texts that exist in one version for each period, such as "Received today" and "Received this week". */
export type PeriodUsage = keyof typeof PERIOD_TEXTS;

export const PeriodTranslationHandler = usageTranslationHandler(PERIOD_TEXTS);

const SINGULAR_UNITS = {
  [TimeFieldEnum.DAYS]: 'UI.day',
  [TimeFieldEnum.HOURS]: 'UI.hour',
  [TimeFieldEnum.MILLIS]: 'UI.milli',
  [TimeFieldEnum.MINUTES]: 'UI.minute',
  [TimeFieldEnum.MONTHS]: 'UI.month',
  [TimeFieldEnum.SECONDS]: 'UI.second',
  [TimeFieldEnum.WEEKS]: 'UI.week',
  [TimeFieldEnum.YEARS]: 'UI.year',
} as const;

/** The text keys for a unit of time, in the singular and the plural. */
export const TimeFieldHelper = {
  getSingularKey: (field: TimeFieldEnum) => SINGULAR_UNITS[field],
  getPluralKey: (field: TimeFieldEnum) => `UI.${field}` as const,
};
