import { expect, test } from 'vitest';
import { ErrorCode } from './ErrorCode';
import { parseErrorText } from './parseErrorText';

test.each([
  ['502', ErrorCode.NFC_DISABLED, null],
  ['0', ErrorCode.INVOCATION_NOT_SUPPORTED, null],
  ['{"errorCode":502,"message":"off"}', ErrorCode.NFC_DISABLED, 'off'],
  ['{"errorCode":null}', ErrorCode.UNKNOWN_GENERAL_ERROR, '{"errorCode":null}'],
  ['TAG_LOST', ErrorCode.TAG_LOST, 'TAG_LOST'],
  ['toString', ErrorCode.UNKNOWN_GENERAL_ERROR, 'toString'],
  ['Refused: BLUETOOTH_SCAN_PERMISSION_ERROR!', 905, 'Refused: BLUETOOTH_SCAN_PERMISSION_ERROR!'],
  [' 502', ErrorCode.UNKNOWN_GENERAL_ERROR, ' 502'],
  ['42', ErrorCode.UNKNOWN_GENERAL_ERROR, '42'],
  [' ', ErrorCode.UNKNOWN_GENERAL_ERROR, null],
  [null, ErrorCode.UNKNOWN_GENERAL_ERROR, null],
])('%j reads as code %i', (text, code, message) => {
  expect(parseErrorText(text)).toEqual({ code, message });
});
