import { type ConstantOf, constantOf } from '@/rest/model/enums/serverEnum';
import { Decimal } from '@/utils/Decimal';
import type { Maybe } from '@/utils/Maybe';
import { isBlank, isTrue } from '@/utils/MobileUtils';
import { DateTime } from './DateTime';
import { JsBigDecimalList, JsDateTimeList, JsEnumList, JsStringList, toInteger, toJsonArray } from './JsList';
import { type BaseJsMap, JsObjectListMap, JsStringListMap, JsStringMap } from './JsMap';

/** A JSON object whose properties aren't known. */
export type JsonObject = Record<string, unknown>;

type Member<T> = keyof T & string;
type Present<T> = unknown extends T ? JsonObject : NonNullable<T>;

type Reader<V> = <T extends object>(object: Maybe<T>, member: Member<T>) => V | null;
type Writer<V> = <T extends object>(object: T, member: Member<T>, value: V | null) => void;

function read<T extends object>(object: Maybe<T>, member: Member<T>): unknown {
  return object?.[member] ?? null;
}

/** Makes a function that reads a property. It returns null for a property that is missing or null. */
function reader<V>(convert: (value: unknown) => V | null): Reader<V> {
  return (object, member) => {
    const value = read(object, member);
    return value === null ? null : convert(value);
  };
}

function listReader<V>(view: (array: unknown[]) => V): Reader<V> {
  return reader((value) => (Array.isArray(value) ? view(value) : null));
}

/** Writes a property, or removes it if there is no value. */
function write<T extends object>(object: T, member: Member<T>, value: unknown): void {
  if (value == null) delete (object as JsonObject)[member];
  else (object as JsonObject)[member] = value;
}

function writer<V>(convert: (value: V) => unknown): Writer<V> {
  return (object, member, value) => write(object, member, value === null ? null : convert(value));
}

/** True for "true" in capital or small letters, null for a blank text, false for anything else. */
function toBoolean(value: unknown): boolean | null {
  return isBlank(value) ? null : isTrue(value);
}

function toDouble(value: unknown): number | null {
  return Number.isNaN(Number(value)) ? null : Number(value);
}

/**
 * Reads and writes properties of server objects as typed values. The objects stay plain JSON, and lists aren't copied:
 * changing a list that was read also changes the object.
 */
export const JsonHelper = {
  getString: reader(String),
  getBoolean: reader(toBoolean),
  getInteger: reader(toInteger),
  getDouble: reader(toDouble),
  /** Throws an error for a text that isn't a decimal number. */
  getBigDecimal: reader((value) => Decimal.parse(String(value))),
  /** Returns null for a text that isn't a date. */
  getDateTime: reader(DateTime.read),
  getStringList: listReader(JsStringList),
  getBigDecimalList: listReader(JsBigDecimalList),
  getDateTimeList: listReader(JsDateTimeList),

  /** Returns the object itself, not a copy. */
  getObject<T extends object, M extends Member<T>>(object: Maybe<T>, member: M): Present<T[M]> | null {
    return read(object, member) as Present<T[M]> | null;
  },

  /** Returns null for a text outside the enum, which a newer server may send. */
  getEnum<T extends object, E extends object>(
    object: Maybe<T>,
    type: E,
    member: Member<T>,
  ): ConstantOf<E> | null {
    return constantOf(type, JsonHelper.getString(object, member));
  },

  getEnumList<T extends object, E extends object>(
    object: Maybe<T>,
    type: E,
    member: Member<T>,
  ): JsEnumList<E> | null {
    return listReader((array) => JsEnumList(array, type))(object, member);
  },

  setBoolean: write as Writer<boolean>,
  setInteger: write as Writer<number>,
  setDouble: write as Writer<number>,
  setBigDecimal: writer((value: Decimal) => value.toPlainString()),
  setObjectList: write as Writer<readonly object[]>,
  /** A list that was read from another object isn't copied: both objects then share it. */
  setStringList: writer<Iterable<string>>(toJsonArray),
  setDateTimeList: writer<Iterable<DateTime | null>>(toJsonArray),
  setBigDecimalList: writer((values: Iterable<Decimal | null>) => toJsonArray([...values])),

  /**
   * Given null, the other setters remove the property. This one writes null, because the server treats that differently
   * from a missing property.
   */
  setDateTime<T extends object>(object: T, member: Member<T>, value: DateTime | null): void {
    (object as JsonObject)[member] = value === null ? null : value.toString();
  },

  /** A constant of another enum is written as null. */
  setEnum<T extends object, E extends object>(
    object: T,
    type: E,
    member: Member<T>,
    value: ConstantOf<E> | null,
  ): void {
    write(object, member, value);
    if (value !== null) (object as JsonObject)[member] = constantOf(type, value);
  },

  setEnumList<T extends object, E extends object>(
    object: T,
    _type: E,
    member: Member<T>,
    values: Iterable<ConstantOf<E> | null> | null,
  ): void {
    write(object, member, values && toJsonArray(values));
  },

  setStringMap<T extends object>(object: T, member: Member<T>, map: Entries<string>): void {
    write(object, member, fill(JsStringMap({}), map));
  },

  setObjectListMap<T extends object>(object: T, member: Member<T>, map: Entries<readonly object[]>): void {
    write(object, member, fill(JsObjectListMap({}), map));
  },

  setPropertyErrors(object: { propertyErrors?: unknown }, map: Entries<readonly string[]>): void {
    write(object, 'propertyErrors', fill(JsStringListMap({}), map));
  },
};

type Entries<V> = ReadonlyMap<string, V | null> | Readonly<Record<string, V | null>>;

/** Puts the entries into a JSON object. Names are trimmed, and entries without a value are left out. */
function fill<V>(view: BaseJsMap<V>, map: Entries<V>): JsonObject {
  for (const [key, value] of map instanceof Map ? map : Object.entries(map)) view.put(key, value);
  return view.members;
}

/** Converts JSON texts to values and back, and empty values to null. */
export const JSONUtils = {
  /** Returns null for values that count as empty in stored settings, including false, 0 and an empty text. */
  asObject<T>(value: T): NonNullable<T> | null {
    return value || null;
  },

  /** The value of a JSON text, or the fallback for a blank or malformed one. */
  parse<T>(text: string | null | undefined, fallback: T): T {
    if (isBlank(text)) return fallback;
    try {
      return JSON.parse(String(text)) as T;
    } catch {
      return fallback;
    }
  },

  stringify(value: unknown): string {
    return JSON.stringify(value);
  },

  /** The JSON text as the device plugin stores it, with a blank after each comma. */
  toJson(object: object | null): string | null {
    if (object === null) return null;
    const members = Object.entries(object).map(
      ([name, value]) => `${JSON.stringify(name)}:${JSON.stringify(value ?? null)}`,
    );
    return `{${members.join(', ')}}`;
  },
};
