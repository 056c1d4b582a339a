import {
  AddressFieldEnum,
  DistanceUnitEnum,
  InvalidDeviceConfirmationEnum,
  TimeFieldEnum,
  VoucherStatusEnum,
  WeekDayEnum,
} from '@/rest/model/enums';
import { MapKeyExceptionType } from '@/rest/model/errors/exceptions';
import { keysByName, translationHandler } from './translationHandler';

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
