import { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Decimal } from '@/utils/Decimal';

/*
 * The kinds of values in parameters and responses. A kind declares the type for callers, and converts the value if
 * necessary, such as the text "5" to an integer: parameters often come from the server or the store. Invalid decimals
 * and dates throw an error.
 */

/** The type of the functions below. Each names a kind of value, as a server enum does. `[text]` is a list of texts. */
export type Reader = (value: never) => unknown;

export const text = (value: string): string | null => JsonHelper.getString({ value }, 'value');

export const boolean = (value: boolean): boolean | null => JsonHelper.getBoolean({ value }, 'value');

export const integer = (value: number): number | null => JsonHelper.getInteger({ value }, 'value');

export const number = (value: number): number | null => JsonHelper.getDouble({ value }, 'value');

export const decimal = (value: Decimal | string): Decimal | null =>
  JsonHelper.getBigDecimal({ value }, 'value');

/** Throws an error for an invalid date. If the date were left out, a search would find more than was asked for. */
export const dateTime = (value: DateTime | string): DateTime | null => DateTime.parse(String(value));

/** The query parameters of each list that comes page by page. */
export const PAGING = { page: integer, pageSize: integer, skipTotalCount: boolean } as const;

/** An object of the server. Its type is given as in `object<Message>`. */
export const object = <T extends object | null>(value: T): T => value;

/** An object of the server as it is sent back. Properties that the user has emptied are null. */
export type Edited<T> = { readonly [M in keyof T]?: T[M] | null };

/** Text that the server may send as HTML. */
export const html = (value: string): string | null => text(value);

export interface RequiredKind<K> {
  readonly required: K;
}

/** Marks a required query parameter: without it the request isn't sent. */
export const required = <const K>(kind: K): RequiredKind<K> => ({ required: kind });
