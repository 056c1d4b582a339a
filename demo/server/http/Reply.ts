import type { ServerResponse } from 'node:http';
import { pipeline, Readable } from 'node:stream';

type Headers = Readonly<Record<string, string>>;

/** A response. `Value` is the type of its JSON content, which the compiler checks against the operation's result. */
export class Reply<Value = never> {
  declare readonly value?: Value;

  constructor(
    readonly status: number,
    readonly headers: Headers = {},
    /** With a stream, the response goes on until one side ends it. */
    readonly body?: string | Buffer | Readable,
  ) {}

  sendTo(response: ServerResponse): void {
    response.writeHead(this.status, this.headers);
    if (this.body instanceof Readable) pipeline(this.body, response, () => {});
    else response.end(this.body);
  }
}

export interface Content {
  readonly contentType: string;
  readonly content: string | Buffer;
}

export const noContent = new Reply(204);

export function json<Value>(value: Value, status = 200, headers: Headers = {}): Reply<Value> {
  const type = { 'Content-Type': 'application/json;charset=UTF-8' };
  return new Reply(status, { ...type, ...headers }, JSON.stringify(value));
}

export function plainText(text: string, status = 200): Reply {
  return new Reply(status, { 'Content-Type': 'text/plain;charset=UTF-8' }, text);
}

export function htmlPage(markup: string): Reply {
  return new Reply(200, { 'Content-Type': 'text/html;charset=UTF-8' }, markup);
}

/** Content that a page uses directly, such as a picture or a script. */
export function inline({ contentType, content }: Content): Reply {
  return new Reply(200, { 'Content-Type': contentType }, content);
}

/** A file to be saved. */
export function download({ name, contentType, content }: Content & { readonly name: string }): Reply {
  const plainName = name.replace(/[^ -~]|["\\]/g, '_');
  const fullName = plainName === name ? '' : `; filename*=UTF-8''${encodeURIComponent(name)}`;
  const disposition = `attachment; filename="${plainName}"${fullName}`;
  return new Reply(200, { 'Content-Type': contentType, 'Content-Disposition': disposition }, content);
}

export function redirect(address: string): Reply {
  return new Reply(302, { Location: address });
}
