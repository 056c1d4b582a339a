import { PassThrough } from 'node:stream';
import type { PushNotificationEventKind } from '@/rest/model/enums';
import type { Member } from './Members';

interface Subscription {
  readonly member: Member | null;
  readonly kinds: readonly string[];
  readonly stream: PassThrough;
}

/** Pushes events to the open applications, each over a stream. */
export class PushChannel {
  private readonly subscriptions = new Set<Subscription>();

  subscribe(member: Member | null, kinds: readonly string[]): PassThrough {
    const stream = new PassThrough();
    const subscription = { member, kinds, stream };
    this.subscriptions.add(subscription);
    stream.on('close', () => this.subscriptions.delete(subscription));
    // The application sees the connection as open only after the first bytes.
    stream.write(': connected\n\n');
    return stream;
  }

  /** Whether the member, or a guest if null, has an open stream. Events that are sent without one are lost. */
  isListening(member: Member | null): boolean {
    return [...this.subscriptions].some((subscription) => subscription.member === member);
  }

  /** Ends all streams, as a failing network does. */
  disconnect(): void {
    for (const { stream } of this.subscriptions) stream.end();
    this.subscriptions.clear();
  }

  /** Sends nothing more on the open streams, which don't end: so does a router that was restarted. */
  loseStreams(): void {
    this.subscriptions.clear();
  }

  /** Without a member, the event goes to the guests who listen. */
  send(member: Member | null, kind: PushNotificationEventKind, data: object = {}): void {
    for (const subscription of this.subscriptions) {
      if (subscription.member !== member || !subscription.kinds.includes(kind)) continue;
      subscription.stream.write(`event: ${kind}\ndata: ${JSON.stringify(data)}\n\n`);
    }
  }
}
