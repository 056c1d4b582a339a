import type { IncomingMessage } from 'node:http';
import type { Readable } from 'node:stream';

export type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

/** A request as the routes see it. */
export interface DemoRequest {
  readonly method: Method;
  /** Without the leading "/api" and without its query. */
  readonly path: string;
  readonly parameters: Readonly<Record<string, string>>;
  readonly query: URLSearchParams;
  readonly body: Buffer;
  header(name: string): string | null;
  json<T extends object>(): Partial<T>;
}

export interface DemoResponse {
  readonly status: number;
  readonly headers?: Readonly<Record<string, string>>;
  /** A stream goes on until one side ends it. */
  readonly body?: string | Buffer | Readable;
}

/** What a route raises to refuse a request, in the server's own form of errors. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly answer: object | null = null,
  ) {
    super(`Refused with ${status}`);
  }
}

export function json(value: unknown, status = 200, headers: Record<string, string> = {}): DemoResponse {
  return {
    status,
    headers: { 'Content-Type': 'application/json;charset=UTF-8', ...headers },
    body: JSON.stringify(value),
  };
}

export function text(value: string, status = 200, type = 'text/plain'): DemoResponse {
  return { status, headers: { 'Content-Type': `${type};charset=UTF-8` }, body: value };
}

export const noContent: DemoResponse = { status: 204 };

/** One page of a list, with the headers that paged lists read. */
export function paged<T>(rows: readonly T[], query: URLSearchParams, defaultSize = 20): DemoResponse {
  const page = Math.max(0, Number(query.get('page')) || 0);
  const size = Math.max(1, Number(query.get('pageSize')) || defaultSize);
  const shown = rows.slice(page * size, (page + 1) * size);
  return json(shown, 200, {
    'X-Current-Page': String(page),
    'X-Page-Size': String(size),
    'X-Has-Next-Page': String((page + 1) * size < rows.length),
    'X-Total-Count': String(rows.length),
  });
}

/** The fields of a form and the first file in it. */
export async function readForm({
  body,
  header,
}: DemoRequest): Promise<{ fields: FormData; file: File | null }> {
  const headers = { 'Content-Type': header('Content-Type') ?? '' };
  const fields = await new Response(new Uint8Array(body), { headers }).formData();
  const files = [...fields.values()].filter((value) => value instanceof File);
  // Data with a type of their own travel as a file, too.
  return { fields, file: files.find(({ type }) => type !== 'application/json') ?? null };
}

export async function readBody(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  return Buffer.concat(chunks);
}
