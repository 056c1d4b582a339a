import { type ConstantOf, constantOf } from '@/rest/model/enums/serverEnum';
import { Decimal } from '@/utils/Decimal';
import { parseInteger } from '@/utils/MobileUtils';
import { DateTime } from './DateTime';

/** The JSON array behind each view. */
const sources = new WeakMap<readonly unknown[], unknown[]>();

/**
 * A typed view of a JSON array. Nothing is copied: elements are converted when they are read, and changes go straight
 * into the array of the server's object.
 */
function viewOf<T>(
  array: unknown[],
  read: (element: unknown) => T | null,
  write: (element: T) => unknown = String,
): (T | null)[] {
  const isElement = (key: string | symbol) => typeof key === 'string' && /^\d+$/.test(key);
  const view = new Proxy(array, {
    get(target, key) {
      const value: unknown = Reflect.get(target, key);
      return isElement(key) && value != null ? read(value) : value;
    },
    set: (target, key, value) =>
      Reflect.set(target, key, isElement(key) && value != null ? write(value) : value),
  });
  sources.set(view, array);
  return view as (T | null)[];
}

/**
 * The JSON array for a list. If `viewOf` created the list, this is the original array, so that two objects can share
 * it. Any other list is copied.
 */
export function toJsonArray(list: Iterable<unknown>): unknown[] {
  const source = Array.isArray(list) ? sources.get(list) : undefined;
  return source ?? Array.from(list, (element) => (element == null ? null : String(element)));
}

export type JsObjectList<T extends object> = T[];

export type JsStringList = string[];
export const JsStringList = (array: unknown[]): JsStringList => viewOf(array, String) as string[];

/** Throws an error when an element is read that isn't a decimal number. */
export type JsBigDecimalList = (Decimal | null)[];
export const JsBigDecimalList = (array: unknown[]): JsBigDecimalList =>
  viewOf(array, (element) => Decimal.parse(String(element)));

export type JsDateTimeList = (DateTime | null)[];
export const JsDateTimeList = (array: unknown[]): JsDateTimeList => viewOf(array, DateTime.read);

/** An element that isn't in the enum is read as null, but the JSON array keeps its text. */
export type JsEnumList<E extends object> = (ConstantOf<E> | null)[];
export const JsEnumList = <E extends object>(array: unknown[], type: E): JsEnumList<E> =>
  viewOf(array, (element) => constantOf(type, String(element)));

/** Converts a value to a whole number of 32 bits. What isn't a number becomes 0. */
export function toInteger(value: unknown): number {
  return Math.min(Math.max(Number(value) || 0, -(2 ** 31)), 2 ** 31 - 1) | 0;
}

/**
 * Reads an element as a whole number of 8 or 32 bits. A number that doesn't fit is cut; a text that doesn't fit, or
 * isn't a whole number, raises an error.
 */
function readWholeNumber(element: unknown, bits: 8 | 32): number {
  const cut = (value: number) => (value << (32 - bits)) >> (32 - bits);
  if (typeof element === 'number') return cut(toInteger(element));
  const value = parseInteger(String(element));
  if (value === null || cut(value) !== value) throw new RangeError(`No number of ${bits} bits: ${element}`);
  return value;
}

export const JsIntegerList = (array: unknown[]): (number | null)[] =>
  viewOf(array, (element) => readWholeNumber(element, 32), Number);

export const JsByteList = (array: unknown[]): (number | null)[] =>
  viewOf(array, (element) => readWholeNumber(element, 8), Number);

export const JsStringListList = (array: unknown[]): (JsStringList | null)[] =>
  viewOf(array, (element) => JsStringList(element as unknown[]), toJsonArray);

function checkIndex({ length }: readonly unknown[], index: number, last = length - 1): void {
  if (index < 0 || index > last) throw new RangeError(`${index}. Size: ${length}`);
}

/** Access with a checked index: an array itself silently accepts a wrong one. */
export const BaseJsList = {
  getAtIndex<T>(list: readonly T[], index: number): T {
    checkIndex(list, index);
    return list[index] as T;
  },

  addAtIndex<T>(list: T[], index: number, element: T): void {
    checkIndex(list, index, list.length);
    list.splice(index, 0, element);
  },

  /** Returns the former element. */
  setAtIndex<T>(list: T[], index: number, element: T): T {
    checkIndex(list, index);
    return list.splice(index, 1, element)[0] as T;
  },

  removeAtIndex<T>(list: T[], index: number): T {
    checkIndex(list, index);
    return list.splice(index, 1)[0] as T;
  },
};
