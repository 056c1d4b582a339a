import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { toObject } from './values';

/** For each property of a stored entry, the function that reads its value. */
export type Readers = Readonly<Record<string, (value: unknown) => unknown>>;
export type Values<R extends Readers> = { readonly [M in keyof R]: ReturnType<R[M]> };

/**
 * Left out of the stored entry when null. The application then offers a PIN or a trusted device as often as to a new
 * user, and uses the phone's own text size.
 */
const OMITTED_WITHOUT_VALUE = new Set([
  'pinPrompt',
  'trustedDevicePrompt',
  'scaleFactor',
  'promptsWithoutKey',
]);

export function readEntry<R extends Readers>(readers: R, entry: unknown): Values<R> {
  const object = toObject(entry);
  return Object.fromEntries(
    Object.entries(readers).map(([member, toValue]) => [member, toValue(object?.[member])]),
  ) as Values<R>;
}

/** Returns the entry with the changed properties, in the form in which it is stored. */
export function changeEntry(readers: Readers, entry: unknown, changes: JsonObject): JsonObject {
  const values = readEntry(readers, { ...toObject(entry), ...changes });
  return Object.fromEntries(
    Object.entries(values).filter(([member, value]) => value !== null || !OMITTED_WITHOUT_VALUE.has(member)),
  );
}
