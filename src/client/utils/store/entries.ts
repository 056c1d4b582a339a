import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { toObject } from './values';

/** How each member of a stored entry is read back. */
export type Readers = Readonly<Record<string, (value: unknown) => unknown>>;
export type Values<R extends Readers> = { readonly [M in keyof R]: ReturnType<R[M]> };

/** Null isn't written for these: an unset counter starts anew, an unset factor follows the phone. */
const OMITTED_WITHOUT_VALUE = new Set(['pinPrompt', 'trustedDevicePrompt', 'scaleFactor']);

export function readEntry<R extends Readers>(readers: R, entry: unknown): Values<R> {
  const object = toObject(entry);
  return Object.fromEntries(
    Object.entries(readers).map(([member, toValue]) => [member, toValue(object?.[member])]),
  ) as Values<R>;
}

/** The entry as it is stored once some members have changed. */
export function changeEntry(readers: Readers, entry: unknown, changes: JsonObject): JsonObject {
  const values = readEntry(readers, { ...toObject(entry), ...changes });
  return Object.fromEntries(
    Object.entries(values).filter(([member, value]) => value !== null || !OMITTED_WITHOUT_VALUE.has(member)),
  );
}
