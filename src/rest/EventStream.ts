/** How long to wait between two attempts to connect, in ms. The wait grows while the server is away. */
const FIRST_WAIT = 3000;
const LONGEST_WAIT = 60_000;

/** With these statuses the server refuses the credentials, so trying again is useless. */
const REFUSALS = [401, 403];

const EVENT_STREAM = 'text/event-stream';

/** Called with the name of an event and its data; the data may be empty. */
export type EventReceiver = (name: string, data: string) => void;

/** Receives events that the server sends as they happen. The browser's own `EventSource` can't send our headers. */
export class EventStream {
  private readonly abort = new AbortController();
  private wait = FIRST_WAIT;
  private retry = 0;

  /** @param onConnected called each time the stream begins; events that happened before aren't sent later */
  constructor(
    private readonly address: string,
    private readonly headers: ReadonlyMap<string, string>,
    private readonly receive: EventReceiver,
    private readonly onConnected: () => void,
  ) {
    this.connect();
  }

  close(): void {
    clearTimeout(this.retry);
    this.abort.abort();
  }

  /** Connects, and connects again after any failure or end, except if the server refuses the credentials. */
  private async connect(): Promise<void> {
    try {
      const response = await fetch(this.address, {
        headers: { ...Object.fromEntries(this.headers), Accept: EVENT_STREAM },
        cache: 'no-store',
        signal: this.abort.signal,
      });
      if (REFUSALS.includes(response.status)) return;
      // While the server is away, a proxy may respond with a page of its own.
      const isStream = response.headers.get('Content-Type')?.includes(EVENT_STREAM);
      if (response.status === 200 && isStream && response.body) {
        this.wait = FIRST_WAIT;
        this.onConnected();
        await this.read(response.body.getReader());
      }
    } catch {
      // The phone has lost its connection: try again below.
    }
    if (this.abort.signal.aborted) return;
    this.retry = window.setTimeout(() => this.connect(), this.wait);
    this.wait = Math.min(this.wait * 2, LONGEST_WAIT);
  }

  private async read(body: ReadableStreamDefaultReader<Uint8Array>): Promise<void> {
    const decoder = new TextDecoder();
    const parse = createParser(this.receive);
    for (let part = await body.read(); !part.done; part = await body.read()) {
      parse(decoder.decode(part.value, { stream: true }));
    }
  }
}

/** Returns a function that takes the stream's text part by part, and passes each complete event to `receive`. */
export function createParser(receive: EventReceiver): (part: string) => void {
  let rest = '';
  let name = '';
  let data: string[] = [];
  return (part) => {
    // A carriage return at the end of a part may belong to a "\r\n", so it is kept until the next part arrives.
    const lines = (rest + part).split(/\r\n|\n|\r(?!$)/);
    rest = lines.pop() ?? '';
    for (const line of lines) {
      const [, field, value = ''] = /^([^:]*)(?:: ?(.*))?$/s.exec(line) ?? [];
      if (field === 'event') name = value;
      else if (field === 'data') data.push(value);
      else if (line === '') {
        if (name) receive(name, data.join('\n'));
        name = '';
        data = [];
      }
    }
  };
}
