import { expect, it } from 'vitest';
import {
  AddressFieldEnum,
  CaptchaProviderEnum,
  CustomFieldKind,
  FileMimeTypeEnum,
  NotificationTypeEnum,
  TimeFormatEnum,
} from './index';
import { constantNamed, constantOf, nameOf } from './serverEnum';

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
  expect(constantOf(CustomFieldKind, 'customOperation')).toBeNull();
  expect(nameOf(CustomFieldKind, 'custom_operation')).toBe('CUSTOM___OPERATION');
  expect(constantNamed(TimeFormatEnum, 'H_24')).toBe(TimeFormatEnum.H_24);
  for (const name of ['h24', 'constructor']) expect(() => constantNamed(TimeFormatEnum, name)).toThrow(name);
});
