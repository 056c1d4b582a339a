import type { IncomingHttpHeaders } from 'node:http';
import { unreadable } from './refusals';

/** A request that the demonstration received. */
export class DemoRequest {
  constructor(
    readonly method: string,
    readonly url: URL,
    private readonly headers: IncomingHttpHeaders,
    readonly body: Buffer,
  ) {}

  get query(): URLSearchParams {
    return this.url.searchParams;
  }

  /** The name and the password of basic authentication; empty texts without it. */
  get login(): { principal: string; secret: string } {
    const [, encoded = ''] = /^Basic (.+)$/.exec(this.header('Authorization') ?? '') ?? [];
    const [principal = '', ...rest] = Buffer.from(encoded, 'base64').toString('utf8').split(':');
    return { principal, secret: rest.join(':') };
  }

  header(name: string): string | null {
    return this.headers[name.toLowerCase()]?.toString() ?? null;
  }

  json<T extends object>(): Partial<T> {
    return parseJson(this.body.toString());
  }

  /** The fields of a multipart form and the first file in it. */
  async form(): Promise<{ fields: FormData; file: File | null }> {
    const headers = { 'Content-Type': this.header('Content-Type') ?? '' };
    const fields = await new Response(new Uint8Array(this.body), { headers }).formData().catch(() => {
      throw unreadable();
    });
    // JSON in a form looks like a file too, but has the browser's default name "blob".
    const isData = ({ type, name }: File) => type === 'application/json' && name === 'blob';
    const files = [...fields.values()].filter((value) => value instanceof File);
    return { fields, file: files.find((file) => !isData(file)) ?? null };
  }

  /**
   * Reads JSON and a file from a form, or JSON alone, as older servers accept it.
   * @param part the name of the form's field that contains the JSON
   */
  async dataWithFile<T extends object>(part: string): Promise<{ data: Partial<T>; file: File | null }> {
    if (!this.header('Content-Type')?.startsWith('multipart/')) return { data: this.json(), file: null };
    const { fields, file } = await this.form();
    const data = fields.get(part);
    return { data: parseJson((data instanceof File ? await data.text() : data) ?? ''), file };
  }
}

function parseJson<T extends object>(text: string): Partial<T> {
  try {
    return JSON.parse(text || '{}') ?? {};
  } catch {
    throw unreadable();
  }
}
