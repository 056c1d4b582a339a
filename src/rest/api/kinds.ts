import { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Decimal } from '@/utils/Decimal';

/*
 * The kinds of values in parameters and answers. Each names what a typed caller gives and reads it as
 * leniently as any JSON member, since parameter objects often come from the server or the store.
 * What a kind can't read counts as absent.
 */

/** Besides these functions a server enum is a kind, too, and a kind in brackets is a list of it. */
export type Reader = (value: never) => unknown;

export const text = (value: string): string | null => JsonHelper.getString({ value }, 'value');

export const boolean = (value: boolean): boolean | null => JsonHelper.getBoolean({ value }, 'value');

export const integer = (value: number): number | null => JsonHelper.getInteger({ value }, 'value');

export const number = (value: number): number | null => JsonHelper.getDouble({ value }, 'value');

export const decimal = (value: Decimal | string): Decimal | null =>
  JsonHelper.getBigDecimal({ value }, 'value');

/** A wrong date stops the request: without it the server would be asked something else. */
export const dateTime = (value: DateTime | string): DateTime | null => DateTime.parse(String(value));

/** `object<Message>` says which object. */
export const object = <T extends object | null>(value: T): T => value;

/** An object of the server as it is sent back; what the user emptied is null. */
export type Edited<T> = { readonly [M in keyof T]?: T[M] | null };

/** Text that the server may answer as a page. */
export const html = (value: string): string | null => text(value);

export interface RequiredKind<K> {
  readonly required: K;
}

/** Marks a member of the query without which nothing is sent. */
export const required = <const K>(kind: K): RequiredKind<K> => ({ required: kind });
