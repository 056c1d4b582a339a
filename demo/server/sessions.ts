/*
 * Finds out who sends a request and keeps the open sessions. A session token goes before an access
 * client token, and that before a name and password; a request with none of them is a guest's and
 * gives null. Only start puts a session in the map, and both maps live in memory, so a restart
 * empties them.
 */
import { randomUUID } from 'node:crypto';
import type { Bank, Member } from './Bank';
import { type DemoRequest, Refusal } from './http';

export interface Session {
  readonly member: Member;
  /**
   * Random for a started session, the client's own token for an access client, and empty for a
   * request with a name and password.
   */
  readonly token: string;
}

/** Wrong passwords in a row before a login is blocked for a while. */
const MAX_ATTEMPTS = 5;

export class Sessions {
  private readonly open = new Map<string, Session>();
  private readonly attempts = new Map<string, number>();

  constructor(private readonly bank: Bank) {}

  /** The session behind a request; a token that isn't known (any more) is refused. */
  of(request: DemoRequest): Session | null {
    const token = request.header('Session-Token');
    if (token !== null) {
      const session = this.open.get(token);
      if (!session) throw new Refusal(401, { code: 'loggedOut' });
      return session;
    }
    const accessClient = request.header('Access-Client-Token');
    if (accessClient !== null) {
      const member = this.bank.members.find(({ accessClientToken }) => accessClientToken === accessClient);
      if (!member) throw new Refusal(401, { code: 'invalidAccessClient' });
      return { member, token: accessClient };
    }
    return request.header('Authorization') === null
      ? null
      : { member: this.authenticate(request), token: '' };
  }

  start(member: Member): Session {
    const session = { member, token: randomUUID() };
    this.open.set(session.token, session);
    return session;
  }

  end(session: Session): void {
    this.open.delete(session.token);
  }

  private authenticate(request: DemoRequest): Member {
    const [, encoded = ''] = /^Basic (.+)$/.exec(request.header('Authorization') ?? '') ?? [];
    const credentials = Buffer.from(encoded, 'base64').toString('utf8');
    // Split at the first colon, so a password may hold more: "ben:12:34" gives "ben" and "12:34".
    const principal = credentials.slice(0, credentials.indexOf(':'));
    const password = credentials.slice(credentials.indexOf(':') + 1);
    const member = this.bank.findByPrincipal(principal);
    const tried = this.attempts.get(principal) ?? 0;
    // Tested before the password: after five wrong ones, the sixth try is refused even if it is
    // right.
    if (tried >= MAX_ATTEMPTS) {
      throw new Refusal(401, { code: 'login', passwordStatus: 'temporarilyBlocked' });
    }
    // An unknown name has no password to match, so it gets the same answer and is counted too.
    if (member?.password !== password) {
      this.attempts.set(principal, tried + 1);
      throw new Refusal(401, { code: 'login' });
    }
    this.attempts.delete(principal);
    return member;
  }
}
