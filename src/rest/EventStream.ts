/** How long to wait at least between two attempts to connect, in ms. The wait grows while the server is away. */
const FIRST_WAIT = 3000;
const LONGEST_WAIT = 60_000;

/** After a stream that has lasted this long, in ms, the next wait is short. Some proxies end each stream at once. */
const STEADY = 10_000;

/**
 * By how much a wait can be longer. After a failure of the server, all phones would otherwise ask in the same second. Those
 * on which nobody waits for an event leave the server more time with their first attempt.
 */
const SPREAD = 0.5;
const FIRST_SPREAD = 9;

/** The server refuses the credentials, perhaps only for now; or a proxy refuses everything while the server is away. */
const REFUSALS = [401, 403];

/** The code of the refusal if the session is over, and the name of the event by which the server tells the same. */
const LOGGED_OUT = 'loggedOut';

const EVENT_STREAM = 'text/event-stream';

/** Called with the name of an event and its data; the data may be empty. */
export type EventReceiver = (name: string, data: string) => void;

/** Receives events that the server sends as they happen. The browser's own `EventSource` can't send our headers. */
export class EventStream {
  private readonly abort = new AbortController();
  private wait = FIRST_WAIT;
  private retry = 0;

  /**
   * @param onConnected called each time the stream begins; events that happened before aren't sent later
   * @param isAwaited whether an event that comes meanwhile would be missed
   */
  constructor(
    private readonly address: string,
    private readonly headers: ReadonlyMap<string, string>,
    private readonly receive: EventReceiver,
    private readonly onConnected: () => void,
    private readonly isAwaited: () => boolean,
  ) {
    this.connect();
  }

  close(): void {
    clearTimeout(this.retry);
    this.abort.abort();
  }

  /** Connects now if the next attempt would only come later, and lets the next ones follow soon. */
  hurry(): void {
    if (this.retry === 0) return;
    this.wait = FIRST_WAIT;
    clearTimeout(this.retry);
    void this.connect();
  }

  /** Connects, and connects again after any failure, refusal or end. */
  private async connect(): Promise<void> {
    this.retry = 0;
    let isLoggedOut = false;
    let begin = Number.POSITIVE_INFINITY;
    try {
      const response = await fetch(this.address, {
        headers: { ...Object.fromEntries(this.headers), Accept: EVENT_STREAM },
        cache: 'no-store',
        signal: this.abort.signal,
      });
      if (REFUSALS.includes(response.status)) {
        this.wait = LONGEST_WAIT;
        isLoggedOut = (await response.json()).code === LOGGED_OUT;
      }
      // While the server is away, a proxy may respond with a page of its own.
      const isStream = response.headers.get('Content-Type')?.includes(EVENT_STREAM);
      if (response.status === 200 && isStream && response.body) {
        begin = performance.now();
        this.onConnected();
        await this.read(response.body.getReader());
      }
    } catch {
      // The phone has lost its connection: try again below.
    }
    if (this.abort.signal.aborted) return;
    // While the phone slept, the event of this name was lost.
    if (isLoggedOut) this.receive(LOGGED_OUT, '');
    if (performance.now() - begin >= STEADY) this.wait = FIRST_WAIT;
    const spread = this.wait === FIRST_WAIT && !this.isAwaited() ? FIRST_SPREAD : SPREAD;
    this.retry = window.setTimeout(() => this.connect(), this.wait * (1 + spread * Math.random()));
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
