import { PassThrough } from 'node:stream';
import type { PushNotificationEventKind } from '@/rest/model/enums';
import type { Member } from './Members';

interface Subscription {
  readonly member: Member | null;
  readonly kinds: readonly string[];
  readonly stream: PassThrough;
}

/** Tells the open applications what happens, as a stream of events. */
export class PushChannel {
  private readonly subscriptions = new Set<Subscription>();

  subscribe(member: Member | null, kinds: readonly string[]): PassThrough {
    const stream = new PassThrough();
    const subscription = { member, kinds, stream };
    this.subscriptions.add(subscription);
    stream.on('close', () => this.subscriptions.delete(subscription));
    // The first bytes open the connection on the other side.
    stream.write(': connected\n\n');
    return stream;
  }

  /** An event that is sent before somebody listens is lost. */
  isListening(member: Member | null): boolean {
    return [...this.subscriptions].some((subscription) => subscription.member === member);
  }

  /** As a network that fails. */
  disconnect(): void {
    for (const { stream } of this.subscriptions) stream.end();
    this.subscriptions.clear();
  }

  /** Without a member it goes to the guests who listen. */
  send(member: Member | null, kind: PushNotificationEventKind, data: object = {}): void {
    for (const subscription of this.subscriptions) {
      if (subscription.member !== member || !subscription.kinds.includes(kind)) continue;
      subscription.stream.write(`event: ${kind}\ndata: ${JSON.stringify(data)}\n\n`);
    }
  }
}
