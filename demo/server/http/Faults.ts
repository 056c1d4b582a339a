import type { ServerResponse } from 'node:http';

/** How the next matching requests fail, as a test or a curious developer asks for it. */
export interface Fault {
  /** Part of the path, query included, that the fault waits for. */
  readonly path: string;
  readonly method?: string;
  /** How many requests it meets; 0 for all that come. */
  readonly times?: number;
  /** Cuts the connection before the answer is complete. */
  readonly drop?: boolean;
  /** Answers only after so many milliseconds. */
  readonly delay?: number;
  readonly status?: number;
  readonly contentType?: string;
  readonly body?: string | object;
  readonly headers?: Readonly<Record<string, string>>;
}

export class Faults {
  private waiting: { fault: Fault; left: number }[] = [];

  add(fault: Fault): void {
    this.waiting.push({ fault, left: fault.times === 0 ? Number.POSITIVE_INFINITY : (fault.times ?? 1) });
  }

  clear(): void {
    this.waiting = [];
  }

  /** Plays the fault that waits for the request; true when the request is answered by it. */
  async play(method: string, url: string, response: ServerResponse): Promise<boolean> {
    const entry = this.waiting.find(
      ({ fault, left }) => left > 0 && url.includes(fault.path) && (!fault.method || fault.method === method),
    );
    if (!entry) return false;
    entry.left -= 1;
    const { drop, delay, status, body, contentType, headers } = entry.fault;
    if (delay) await new Promise((resolve) => setTimeout(resolve, delay));
    if (drop) {
      // Without these first bytes a browser sends the request again by itself, even a payment.
      response.writeHead(200, { 'Content-Length': 2 });
      response.write('{', () => response.destroy());
      return true;
    }
    if (status === undefined) return false;
    const isRaw = typeof body === 'string' || body instanceof Uint8Array;
    response.writeHead(status, {
      ...(body === undefined
        ? {}
        : { 'Content-Type': contentType ?? (isRaw ? 'text/html' : 'application/json') }),
      ...headers,
    });
    response.end(isRaw ? body : body && JSON.stringify(body));
    return true;
  }
}
