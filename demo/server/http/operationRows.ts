import { html, type RequiredKind, text } from '@/rest/api/kinds';
import type { Kind, OperationRow } from '@/rest/api/operations';
import { type ConstantOf, constantOf } from '@/rest/model/enums/serverEnum';
import type { DateTime } from '@/rest/model/json/DateTime';
import type { Decimal } from '@/utils/Decimal';
import type { DemoRequest } from './DemoRequest';
import { htmlPage, json, noContent, plainText, Reply } from './Reply';
import { unprocessable, unreadable } from './refusals';

// These types derive what a route receives and returns from the row of its operation in `src/rest/api`.

export type Template = OperationRow['send'];

/** The type that a value has after it was sent as JSON. */
export type Sent<T> = T extends Decimal | DateTime
  ? string
  : T extends object
    ? { [M in keyof T]: Sent<T[M]> }
    : T;

type Value<K> = K extends (value: never) => infer V ? NonNullable<V> : ConstantOf<K>;

/** Lists of amounts and dates are ranges, where null stands for an open end. */
type List<V> = [V] extends [Decimal | DateTime] ? (V | null)[] : V[];

type QueryValue<K> =
  K extends RequiredKind<infer Inner>
    ? NonNullable<QueryValue<Inner>>
    : K extends readonly [infer Element]
      ? List<Value<Element>>
      : Value<K> | undefined;

type PathName<T> = T extends `${string}{${infer Name}}${infer Rest}` ? Name | PathName<Rest> : never;
export type PathNames<T> = { readonly [Name in PathName<T>]: string };

/** The parameters that a route receives. A list that wasn't sent is empty. */
export type Received<R extends OperationRow> = PathNames<R['send']> &
  (R extends { readonly query: infer Q } ? { readonly [M in keyof Q]: QueryValue<Q[M]> } : unknown) &
  (R extends { readonly body: infer B } ? { readonly [M in keyof B]: Sent<Value<B[M]>> } : unknown) &
  (R extends { readonly optionalBody: infer B } ? { readonly [M in keyof B]?: Sent<Value<B[M]>> } : unknown);

/** The result that a route has to return. */
export type Result<R extends OperationRow> = R extends { readonly result: infer K }
  ? K extends readonly [infer Element]
    ? readonly Value<Element>[]
    : Value<K> | null
  : // biome-ignore lint/suspicious/noConfusingVoidType: such a route needs no return
    void;

export function receive(row: OperationRow, names: object, request: DemoRequest): object {
  const query = Object.entries(row.query ?? {}).map(([name, kind]) => {
    const given = request.query.get(name) ?? '';
    if (!('required' in kind)) return [name, read(kind as Kind, given)];
    if (given === '') throw unprocessable('missingParameter');
    return [name, read(kind.required as Kind, given)];
  });
  const body = Object.entries(row.body ?? row.optionalBody ?? {}).map(([name, kind]) => {
    if (kind === text) return [name, request.body.toString()];
    if (request.body.length > 0) return [name, request.json()];
    if (row.body) throw unprocessable('missingParameter');
    return [name, undefined];
  });
  return { ...Object.fromEntries([...query, ...body]), ...names };
}

function read(kind: Kind, given: string): unknown {
  if (isList(kind)) {
    const values = given === '' ? [] : given.split(',').map((part) => read(kind[0], part) ?? null);
    return values.some((value) => typeof value === 'string') ? values.filter(Boolean) : ranged(values);
  }
  if (given === '') return undefined;
  try {
    const value = typeof kind === 'function' ? kind(given as never) : constantOf(kind, given);
    if (value !== null) return value;
  } catch {
    // The value can't be parsed. It is refused below, like a value that isn't in its enum.
  }
  throw unreadable();
}

/** A range that is open at both ends is the same as none. */
function ranged(values: unknown[]): unknown[] {
  return values.every((value) => value === null) ? [] : values;
}

function isList(kind: Kind): kind is Extract<Kind, readonly unknown[]> {
  return Array.isArray(kind);
}

export function toReply(row: OperationRow, result: unknown): Reply<unknown> {
  if (result instanceof Reply) return result;
  if (!row.result || result === null || result === undefined) return noContent;
  if (typeof result !== 'string') return json(result);
  return row.result === html ? htmlPage(result) : plainText(result);
}
