import { randomUUID } from 'node:crypto';
import type { ClientStatusEnum } from '@/rest/model/enums';
import type { DemoRequest } from '../http/DemoRequest';
import { unauthorized } from '../http/refusals';
import { Attempts } from './Attempts';
import type { Bank } from './Bank';
import type { Member } from './Members';

export interface Session {
  readonly member: Member;
  /** Empty when the request carries a password instead of a session token. */
  readonly token: string;
  readonly isPointOfSale?: boolean;
  readonly till?: Till;
  /** Whether the member's trusted phone has opened the session, or became trusted in it. */
  isOnTrustedPhone?: boolean;
}

/** An access client: what a phone authenticates with as a shop's point of sale. */
export interface Till {
  readonly id: string;
  readonly name: string;
  readonly owner: Member;
  status: ClientStatusEnum;
  /** The code that activates the access client while it is unassigned. */
  readonly code: string;
  token?: string;
  activated?: Date;
}

export class Sessions {
  readonly tills: Till[] = [];
  private readonly open = new Map<string, Session>();
  private readonly attempts = new Attempts();

  constructor(private readonly bank: Bank) {}

  /** The session behind a request; a token that isn't known (any more) is refused. */
  of(request: DemoRequest): Session | null {
    const token = request.header('Session-Token');
    if (token !== null) {
      const session = this.open.get(token);
      if (!session) throw unauthorized('loggedOut');
      return session;
    }
    const accessClient = request.header('Access-Client-Token');
    if (accessClient !== null) {
      const till = this.tills.find((one) => one.token === accessClient);
      if (till?.status === 'blocked') throw unauthorized('blockedAccessClient');
      if (till?.status !== 'active') throw unauthorized('invalidAccessClient');
      return { member: till.owner, token: accessClient, isPointOfSale: true, till };
    }
    return request.header('Authorization') === null
      ? null
      : { member: this.authenticate(request), token: '' };
  }

  start(member: Member, isOnTrustedPhone = false): Session {
    const session = { member, token: randomUUID(), isOnTrustedPhone };
    this.open.set(session.token, session);
    return session;
  }

  end(session: Session): void {
    this.open.delete(session.token);
  }

  /** Logs the member out everywhere, and notifies the applications where they were logged in. */
  expire(member: Member): void {
    for (const session of this.open.values()) if (session.member === member) this.end(session);
    this.bank.push.send(member, 'loggedOut');
  }

  private authenticate(request: DemoRequest): Member {
    const { principal, secret } = request.login;
    const { members } = this.bank;
    const isPin = request.header('Principal-Type') === '#';
    const member = isPin
      ? members.all.find(({ devicePins }) => devicePins.has(principal))
      : members.findByPrincipal(principal);
    if (!member) throw unauthorized('login', isPin ? { passwordStatus: 'disabled' } : {});

    if (this.attempts.isBlocked(member))
      throw unauthorized('login', { passwordStatus: 'temporarilyBlocked' });
    const expected = isPin ? member.devicePins.get(principal) : member.password;
    if (!this.attempts.count(member, secret === expected)) throw unauthorized('login');
    if (member.status !== 'active') throw unauthorized('login', { userStatus: member.status });
    return member;
  }
}
