/*
 * Connects enum constants and field names with translation keys for addresses, distances, devices,
 * maps, vouchers and times. Where a shared prefix is enough, the table is built from the enum;
 * otherwise the keys are written out. Units of time have no handler, only functions that return a
 * key for the caller to translate.
 */
import {
  DistanceUnitEnum,
  InvalidDeviceConfirmationEnum,
  type TimeFieldEnum,
  VoucherStatusEnum,
} from '@/rest/model/enums';
import { MapKeyExceptionType } from '@/rest/model/errors/exceptions';
import { keysByName, translationHandler } from './translationHandler';

/**
 * Written out because the field names differ from the key endings, as in `poBox` and "PO_BOX".
 */
export const AddressFieldEnumTranslationHandler = translationHandler({
  addressLine1: 'ADDRESSES.addressFields.ADDRESS_LINE1',
  addressLine2: 'ADDRESSES.addressFields.ADDRESS_LINE2',
  buildingNumber: 'ADDRESSES.addressFields.BUILDING_NUMBER',
  city: 'ADDRESSES.addressFields.CITY',
  complement: 'ADDRESSES.addressFields.COMPLEMENT',
  country: 'ADDRESSES.addressFields.COUNTRY',
  neighborhood: 'ADDRESSES.addressFields.NEIGHBORHOOD',
  poBox: 'ADDRESSES.addressFields.PO_BOX',
  region: 'ADDRESSES.addressFields.REGION',
  street: 'ADDRESSES.addressFields.STREET',
  zip: 'ADDRESSES.addressFields.ZIP',
});

/**
 * The constant "mile", for example, is shown as "mi" in English.
 */
export const DistanceUnitEnumTranslationHandler = translationHandler(
  keysByName(DistanceUnitEnum, 'UI.distance.'),
);

/** Why the server refused a device confirmation. */
export const InvalidDeviceConfirmationEnumTranslationHandler = translationHandler(
  keysByName(InvalidDeviceConfirmationEnum, 'DEVICES.error.deviceConfirmation.'),
);

/**
 * The enum's values serve as property names, so the handler is called with the constant itself.
 */
export const MapKeyExceptionTypeTranslationHandler = translationHandler({
  [MapKeyExceptionType.NOT_DEFINED]: 'GENERAL.error.invalidMapApiKey.notDefined',
  [MapKeyExceptionType.AUTHENTICATION]: 'GENERAL.error.invalidMapApiKey.authentication',
});

export const VoucherStatusEnumTranslationHandler = translationHandler(
  keysByName(VoucherStatusEnum, 'VOUCHERS.status.'),
);

export const WeekDayTranslationHandler = translationHandler({
  fri: 'UI.weekDay.FRIDAY',
  mon: 'UI.weekDay.MONDAY',
  sat: 'UI.weekDay.SATURDAY',
  sun: 'UI.weekDay.SUNDAY',
  thu: 'UI.weekDay.THURSDAY',
  tue: 'UI.weekDay.TUESDAY',
  wed: 'UI.weekDay.WEDNESDAY',
});

/**
 * `as const` keeps the exact keys in the type, so that `getSingularKey` returns known keys instead
 * of any string.
 */
const SINGULAR_UNITS = {
  days: 'UI.day',
  hours: 'UI.hour',
  millis: 'UI.milli',
  minutes: 'UI.minute',
  months: 'UI.month',
  seconds: 'UI.second',
  weeks: 'UI.week',
  years: 'UI.year',
} as const;

/** The text keys for a unit of time, in the singular and the plural. */
export const TimeFieldHelper = {
  getSingularKey: (field: TimeFieldEnum) => SINGULAR_UNITS[field],
  // The plural key is the field name itself: "days" gives "UI.days", while the table above gives
  // "UI.day".
  getPluralKey: (field: TimeFieldEnum) => `UI.${field}` as const,
};
