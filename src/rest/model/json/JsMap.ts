import { trimToEmpty } from '@/utils/MobileUtils';
import { JsStringList, toJsonArray } from './JsList';

/**
 * A typed view of a JSON object, without a copy. Names are trimmed, and a null value removes its property. To list or
 * count the properties, use the object itself.
 */
export class BaseJsMap<T> {
  constructor(
    readonly members: Record<string, unknown>,
    private readonly decodeElement: (value: unknown) => T,
    private readonly encodeElement: (value: T) => unknown = (value) => value,
  ) {}

  get(key: string): T | null {
    const value = Object.getOwnPropertyDescriptor(this.members, toName(key))?.value;
    return value == null ? null : this.decodeElement(value);
  }

  /** Returns the former value. */
  put(key: string, value: T | null): T | null {
    const former = this.get(key);
    if (value === null) delete this.members[toName(key)];
    else this.members[toName(key)] = this.encodeElement(value);
    return former;
  }

  remove(key: string): T | null {
    return this.put(key, null);
  }
}

function toName(key: string): string {
  const name = trimToEmpty(key);
  if (name === '') throw new Error('null key not supported');
  return name;
}

type Members = Record<string, unknown>;

export const JsStringMap = (members: Members) => new BaseJsMap<string>(members, String);

export const JsStringListMap = (members: Members) =>
  new BaseJsMap<readonly string[]>(members, (value) => JsStringList(value as unknown[]), toJsonArray);

export const JsObjectMap = <T extends object>(members: Members) =>
  new BaseJsMap(members, (value) => value as T);

export const JsObjectListMap = <T extends object>(members: Members) => JsObjectMap<readonly T[]>(members);
