import type { ServerResponse } from 'node:http';

/** Gives the next matching requests another response, a delay or a lost connection, for tests and for developers. */
export interface Fault {
  /** A part of the path or query of the requests that the fault affects. */
  readonly path: string;
  readonly method?: string;
  /** How many requests the fault affects: 1 by default, 0 for all. */
  readonly times?: number;
  /** Closes the connection before the response is complete. */
  readonly drop?: boolean;
  /** Delays the response by that many milliseconds. */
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

  /** Applies the first fault that matches the request. Returns whether the fault has sent the response. */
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
