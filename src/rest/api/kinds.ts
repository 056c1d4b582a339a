import { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Decimal } from '@/utils/Decimal';

/*
 * The kinds of values in parameters and responses. A kind declares the type for callers, and reads the value as
 * leniently as any JSON member, since parameters often come from the server or the store. A value that the kind can't
 * read counts as absent.
 */

/** A kind is one of these functions or a server enum. A kind in brackets is a list of such values. */
export type Reader = (value: never) => unknown;

export const text = (value: string): string | null => JsonHelper.getString({ value }, 'value');

export const boolean = (value: boolean): boolean | null => JsonHelper.getBoolean({ value }, 'value');

export const integer = (value: number): number | null => JsonHelper.getInteger({ value }, 'value');

export const number = (value: number): number | null => JsonHelper.getDouble({ value }, 'value');

export const decimal = (value: Decimal | string): Decimal | null =>
  JsonHelper.getBigDecimal({ value }, 'value');

/** Throws an error for a wrong date: without the date, the request would ask for something else. */
export const dateTime = (value: DateTime | string): DateTime | null => DateTime.parse(String(value));

/** An object of the server. Its type is given as in `object<Message>`. */
export const object = <T extends object | null>(value: T): T => value;

/** An object of the server as it is sent back. Members that the user has emptied are null. */
export type Edited<T> = { readonly [M in keyof T]?: T[M] | null };

/** Text that the server may send as HTML. */
export const html = (value: string): string | null => text(value);

export interface RequiredKind<K> {
  readonly required: K;
}

/** Marks a member of the query that is required: without it the request isn't sent. */
export const required = <const K>(kind: K): RequiredKind<K> => ({ required: kind });
