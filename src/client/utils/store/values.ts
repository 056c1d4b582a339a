import type { Account } from '@/rest/model/banking/Account';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { Decimal } from '@/utils/Decimal';
import { isBlank } from '@/utils/MobileUtils';

// These functions read stored values. A value of an unexpected type counts as absent.

export function toObject<T extends object = JsonObject>(value: unknown): T | null {
  return typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as T) : null;
}

/** Only the id, since accounts also have a number and a balance. */
export function toAccountId(value: unknown): Pick<Account, 'id'> | null {
  const id = toText(toObject(value)?.id);
  return id === null ? null : { id };
}

export function toText(value: unknown): string | null {
  return isBlank(value) || typeof value === 'object' ? null : String(value);
}

/** Leaves out what isn't a text. */
export function toTexts(values: unknown): string[] {
  return Array.isArray(values) ? values.flatMap((value) => toText(value) ?? []) : [];
}

export function toFlag(value: unknown): boolean {
  return Boolean(value);
}

export function toInteger(value: unknown): number | null {
  return typeof value === 'number' && Number.isFinite(value) ? value | 0 : null;
}

export function toNumber(value: unknown): number | null {
  return typeof value === 'number' && Number.isFinite(value) ? value : null;
}

export function toDecimal(value: unknown): Decimal | null {
  if (value instanceof Decimal) return value;
  try {
    return isBlank(value) ? null : Decimal.parse(String(value));
  } catch {
    return null;
  }
}
