import { JSONUtils, type JsonObject } from '@/rest/model/json/JsonHelper';
import { parseInteger } from '@/utils/MobileUtils';
import { ErrorCode } from './ErrorCode';

export interface ParsedError {
  readonly code: ErrorCode;
  readonly message: string | null;
}

/** Names of errors that plugins put into longer messages. The first one that is found counts. */
const PERMISSION_ERRORS = [
  'ACCESS_COARSE_LOCATION_PERMISSION_ERROR',
  'BLUETOOTH_ADVERTISE_PERMISSION_ERROR',
  'BLUETOOTH_CONNECT_PERMISSION_ERROR',
  'BLUETOOTH_SCAN_PERMISSION_ERROR',
] as const;

/** Reads the error that a plugin reports: a number, a JSON object, the name of a code, or a free message. */
export function parseErrorText(text: string | null): ParsedError {
  if (!text?.trim()) return { code: ErrorCode.UNKNOWN_GENERAL_ERROR, message: null };
  const number = findCode(parseInteger(text));
  if (number !== null) return { code: number, message: null };
  const named = PERMISSION_ERRORS.find((name) => text.includes(name)) ?? text;
  return (
    parseJson(text) ?? {
      code:
        Object.entries(ErrorCode).find(([name]) => name === named)?.[1] ?? ErrorCode.UNKNOWN_GENERAL_ERROR,
      message: text,
    }
  );
}

function parseJson(text: string): ParsedError | null {
  const { errorCode, message } = JSONUtils.parse<JsonObject | null>(text, null) ?? {};
  const code = findCode(errorCode);
  return code === null ? null : { code, message: typeof message === 'string' ? message : null };
}

function findCode(code: unknown): ErrorCode | null {
  return Object.values(ErrorCode).find((known) => known === code || String(known) === code) ?? null;
}
