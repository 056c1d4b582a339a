/*
 * Checks how names become JSON texts, how the lookups treat unknown input, and that the order of
 * an enum survives.
 */
import { expect, it } from 'vitest';
import {
  AddressFieldEnum,
  CaptchaProviderEnum,
  CustomFieldKind,
  FileMimeTypeEnum,
  MobileAppOperationEnum,
  NotificationTypeEnum,
  TimeFormatEnum,
} from './index';
import { constantNamed, constantOf, nameOf, valuesOf } from './serverEnum';

// Covers digits after an underscore, acronyms and the triple underscore beside the single one.
it.each([
  [AddressFieldEnum.ADDRESS_LINE_1, 'addressLine1'],
  [CaptchaProviderEnum.RECAPTCHA_V_2, 'recaptchaV2'],
  [TimeFormatEnum.H_12, 'h12'],
  [NotificationTypeEnum.ALL_NON_SMS_PERFORMED_PAYMENTS, 'allNonSmsPerformedPayments'],
  [CustomFieldKind.CUSTOM___OPERATION, 'custom_operation'],
  [CustomFieldKind.CONTACT_INFO, 'contactInfo'],
  [FileMimeTypeEnum.MS___WORD, 'ms_word'],
])('the server knows a constant as %j', (constant, text) => {
  expect(constant).toBe(text);
});

it('finds constants by text and by name', () => {
  // The text really is "custom_operation", so the plain camel-case form must find nothing.
  expect(constantOf(CustomFieldKind, 'customOperation')).toBeNull();
  expect(nameOf(CustomFieldKind, 'custom_operation')).toBe('CUSTOM___OPERATION');
  expect(constantNamed(TimeFormatEnum, 'H_24')).toBe(TimeFormatEnum.H_24);
  // "constructor" is inherited by ordinary objects, so a bare property lookup would find it. The
  // search through own entries must not.
  for (const name of ['h24', 'constructor']) expect(() => constantNamed(TimeFormatEnum, name)).toThrow(name);
});

it('lists the permissions in the order of the server, which departs from that of their names', () => {
  const { EXTERNAL_PAYMENT_PERFORM, SCHEDULED_PAYMENTS, FORMAT_NFC } = MobileAppOperationEnum;
  const operations = valuesOf(MobileAppOperationEnum);
  // Slicing from a found position keeps the test independent of what precedes these three.
  const start = operations.indexOf(EXTERNAL_PAYMENT_PERFORM);
  expect(operations.slice(start, start + 3)).toEqual([
    EXTERNAL_PAYMENT_PERFORM,
    SCHEDULED_PAYMENTS,
    FORMAT_NFC,
  ]);
});
