import type { ApiCallback } from '@/rest/ApiCallback';
import { ApiClient } from '@/rest/ApiClient';
import { ask, askForPage, type Call, type ResultPage } from '@/rest/ask';
import type { HttpMethod } from '@/rest/HttpMethod';
import { type ConstantOf, constantOf } from '@/rest/model/enums/serverEnum';
import { ConnectionException } from '@/rest/model/errors/exceptions';
import { RequestHeader } from '@/rest/RequestHeader';
import { html, object, type Reader, type RequiredKind, text } from './kinds';

type SingleKind = Reader | Readonly<Record<string, string>>;
export type Kind = SingleKind | readonly [SingleKind];

/** One operation of the server, as a row in the table of its class. */
export interface OperationRow {
  /** Verb and path. Each name in braces is a required parameter. */
  readonly send: `${'DELETE' | 'GET' | 'POST' | 'PUT'} /${string}`;
  /** The query parameters, in the order in which they are sent. An operation with a result also has `fields`. */
  readonly query?: Readonly<Record<string, Kind | RequiredKind<Kind>>>;
  /** Accepts further query parameters by name, such as those that only some servers know. */
  readonly extraQuery?: true;
  /** The parameter that is sent as the body: a text as it is, or an object as JSON. */
  readonly body?: Readonly<Record<string, Reader>>;
  readonly optionalBody?: Readonly<Record<string, Reader>>;
  /** Accepts the credential with which the user confirms the operation. */
  readonly confirmed?: true;
  /**
   * The operation must not be carried out twice, or would be refused the second time. So its request is never repeated,
   * and a user who gets no response is told that it may have been carried out. This also holds for `confirmed` ones.
   */
  readonly once?: true;
  /**
   * The kind of the result. Without it, the operation has none. A missing object or list becomes an empty one. A list with
   * the query parameter `page` is a `ResultPage`.
   */
  readonly result?: Kind;
  /** The response may have no content. The result is null then, not an empty object or list. */
  readonly mayBeEmpty?: true;
  /** The server's results have at least one of these properties: another one comes from a proxy that answers in its place. */
  readonly has?: readonly string[];
}

/** The properties in `has` are those of the result. */
type Checked<Row> = Row extends { readonly result: (value: never) => infer T }
  ? { readonly has?: readonly (keyof T)[] }
  : { readonly has?: never };

export type ExtraQuery = ReadonlyMap<string, string | null>;

type Given<K> = K extends readonly [infer Element]
  ? readonly (Given<Element> | null)[]
  : K extends (value: infer Value) => unknown
    ? NonNullable<Value>
    : ConstantOf<K>;

/**
 * The result of a row that says `object` instead of, for example, `object<Message>`. Callers can read nothing of it, so
 * the compiler reports an error.
 */
interface Untyped {
  readonly untyped: never;
}

type Typed<Value> = Value extends object ? ([keyof Value] extends [never] ? Untyped : Value) : Value;

type Answered<K> = K extends readonly [infer Element]
  ? NonNullable<Answered<Element>>[]
  : K extends (value: never) => infer Value
    ? Typed<Value>
    : ConstantOf<K> | null;

type PathMember<Path> = Path extends `${string}{${infer Name}}${infer Rest}`
  ? Name | PathMember<Rest>
  : never;
type RequiredMember<Query> = {
  [M in keyof Query]: Query[M] extends RequiredKind<unknown> ? M : never;
}[keyof Query];

type Present<Members> = { -readonly [M in keyof Members]: Given<Members[M]> };
type Optional<Members> = { -readonly [M in keyof Members]?: Given<Members[M]> | null };

/** With `fields`, each operation that has a result returns only the properties that are named there. */
export type ParametersOf<O> = object &
  (O extends { readonly result: unknown } ? { fields?: readonly string[] | null } : unknown) &
  (O extends { readonly send: infer Path } ? { [M in PathMember<Path>]: string } : unknown) &
  (O extends { readonly query: infer Query }
    ? { [M in RequiredMember<Query>]: Query[M] extends RequiredKind<infer K> ? Given<K> : never } & Optional<
        Omit<Query, RequiredMember<Query>>
      >
    : unknown) &
  (O extends { readonly body: infer Body } ? Present<Body> : unknown) &
  (O extends { readonly optionalBody: infer Body } ? Optional<Body> : unknown) &
  (O extends { readonly confirmed: true } ? { confirmationPassword?: string | null } : unknown) &
  (O extends { readonly extraQuery: true } ? { extraQuery?: ExtraQuery | null } : unknown);

export type ResultOf<O> = O extends {
  readonly query: { readonly page: unknown };
  readonly result: readonly [infer K];
}
  ? ResultPage<NonNullable<Answered<K>>>
  : O extends { readonly result: infer K }
    ? Answered<K> | (O extends { readonly mayBeEmpty: true } ? null : never)
    : // biome-ignore lint/suspicious/noConfusingVoidType: a call without a result is a `Promise<void>`
      void;

/** The function that sends the request of a row. */
export type Operation<Row> = Call<ParametersOf<Row>, ResultOf<Row>> & { readonly row: Row };

type OperationsOf<Table> = { readonly [Name in keyof Table]: Operation<Table[Name]> };

/* @__NO_SIDE_EFFECTS__ */
export function operations<const Table extends Readonly<Record<string, OperationRow>>>(
  className: string,
  table: Table & { readonly [Name in keyof Table]: Checked<Table[Name]> },
): OperationsOf<Table> {
  const functions = Object.entries(table).map(([name, row]) => {
    const call: Call<SentParameters, unknown> = (parameters) => {
      const start = (callback: ApiCallback<unknown>) =>
        send(`${className}.${name}`, row, parameters, callback);
      return isPaged(row) ? askForPage(start).then(([rows, paging]) => ({ rows, ...paging })) : ask(start);
    };
    return [name, Object.assign(call, { row })];
  });
  return Object.fromEntries(functions) as OperationsOf<Table>;
}

/** Comes first in the query of each operation with a result. */
const SELECTION = { fields: [text] } as const;

type SentParameters =
  (Readonly<Record<string, unknown>> & { readonly extraQuery?: ExtraQuery | null }) | null;

function send(
  name: string,
  operation: OperationRow,
  parameters: SentParameters,
  callback: ApiCallback<unknown>,
): void {
  const get = (member: string, kind: Kind): unknown => readAs(kind, parameters?.[member]);
  const demand = (member: string, kind: Kind): unknown => {
    const value = get(member, kind);
    if (value !== null) return value;
    throw new Error(`Missing the required parameter '${member}' when calling ${name}`);
  };

  const [method, path] = operation.send.split(' ') as [HttpMethod, string];
  const pathParameters = new Map<string, string>();
  for (const [, member = ''] of path.matchAll(/{(\w+)}/g)) {
    pathParameters.set(member, String(demand(member, text)));
  }

  const queryParameters = new Map<string, string | null>();
  for (const [member, kind] of Object.entries({ ...SELECTION, ...operation.query })) {
    const value = 'required' in kind ? demand(member, kind.required as Kind) : get(member, kind as Kind);
    // A list is sent with commas between its elements. An absent element leaves its place empty.
    if (value !== null) queryParameters.set(member, String(value));
  }
  // A value of `extraQuery` replaces the query parameter of the same name, at the same place in the query.
  for (const [member, value] of (operation.extraQuery && parameters?.extraQuery) || [])
    queryParameters.set(member, value);

  const [member, kind] = Object.entries(operation.body ?? operation.optionalBody ?? {})[0] ?? [];
  const body = member && kind ? (operation.body ? demand : get)(member, kind) : null;
  const confirmationPassword = operation.confirmed
    ? (get('confirmationPassword', text) as string | null)
    : null;

  const empty = emptyResult(operation);

  ApiClient.sendRequest({
    method,
    path,
    pathParameters,
    queryParameters,
    headers: { [RequestHeader.CONFIRMATION_PASSWORD]: confirmationPassword },
    once: operation.confirmed ?? operation.once ?? false,
    body: body as string | object | null,
    accept: `application/json,${acceptedText(operation.result)}`,
    contentType: kind && (kind === text ? 'text/plain' : 'application/json'),
    convert(answer) {
      const { has, result } = operation;
      const isOddText = answer instanceof Object && acceptedText(result) !== '';
      if (has || isOddText) requireOwn(answer, has ?? []);
      return result ? (readAs(result, answer) ?? empty) : null;
    },
    empty,
    callback,
  });
}

/**
 * Throws an error unless the response has one of these properties. A web server under maintenance may answer every request
 * with the same object.
 */
export function requireOwn(answer: unknown, members: readonly string[]): void {
  if (answer instanceof Object && members.some((member) => member in answer)) return;
  throw new ConnectionException('A proxy has answered in place of the server');
}

function isPaged({ query, result }: OperationRow): boolean {
  return query?.page !== undefined && result !== undefined && isList(result);
}

function emptyResult({ result, mayBeEmpty }: OperationRow): unknown {
  if (!result || mayBeEmpty) return null;
  if (isList(result)) return [];
  return result === object ? {} : null;
}

/** Reads a value by its kind. A value that is absent or can't be read becomes null. */
export function readAs(kind: Kind, value: unknown): unknown {
  if (value === null || value === undefined) return null;
  if (typeof kind === 'function') return kind(value as never);
  if (!isList(kind)) return constantOf(kind, String(value));
  return Array.isArray(value) ? value.map((element) => readAs(kind[0], element)) : null;
}

function isList(kind: Kind): kind is readonly [SingleKind] {
  return Array.isArray(kind);
}

/** The content type that the request accepts besides JSON: the server sends identifiers, for example, as plain text. */
function acceptedText(result: Kind | undefined): string {
  if (result === html) return 'text/html,';
  const isText = result === text || (typeof result === 'object' && !isList(result));
  return isText ? 'text/plain,' : '';
}
