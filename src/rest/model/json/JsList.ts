import { type ConstantOf, constantOf } from '@/rest/model/enums/serverEnum';
import { Decimal } from '@/utils/Decimal';
import { DateTime } from './DateTime';

/** The JSON array behind each view. */
const sources = new WeakMap<readonly unknown[], unknown[]>();

/**
 * A JSON array seen through typed elements. Nothing is copied: elements are converted when they are read,
 * and what is written goes straight into the array that the server's object holds.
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

/** The JSON array for a list: the one behind a view, so that two objects share it, else a new one. */
export function toJsonArray(list: Iterable<unknown>): unknown[] {
  const source = Array.isArray(list) ? sources.get(list) : undefined;
  return source ?? Array.from(list, (element) => (element == null ? null : String(element)));
}

export type JsObjectList<T extends object> = T[];

export type JsStringList = string[];
export const JsStringList = (array: unknown[]): JsStringList => viewOf(array, String) as string[];

/** Reading an element that isn't a decimal number raises an error. */
export type JsBigDecimalList = (Decimal | null)[];
export const JsBigDecimalList = (array: unknown[]): JsBigDecimalList =>
  viewOf(array, (element) => Decimal.parse(String(element)));

export type JsDateTimeList = (DateTime | null)[];
export const JsDateTimeList = (array: unknown[]): JsDateTimeList => viewOf(array, DateTime.read);

/** A text outside the enum reads as null and stays in the array. */
export type JsEnumList<E extends object> = (ConstantOf<E> | null)[];
export const JsEnumList = <E extends object>(array: unknown[], type: E): JsEnumList<E> =>
  viewOf(array, (element) => constantOf(type, String(element)));
