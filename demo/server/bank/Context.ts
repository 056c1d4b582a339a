import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { DemoRequest } from '../http/DemoRequest';
import { forbidden, permit, unauthorized } from '../http/refusals';
import type { Bank } from './Bank';
import type { Member } from './Members';
import { mayActFor, mayEdit, traderOf } from './rights';
import type { Session } from './Sessions';

/** Who asks, and what he may. Routes take it apart, so its functions are bound. */
export class Context {
  private readonly onRefusal: (() => void)[] = [];

  constructor(
    readonly bank: Bank,
    readonly request: DemoRequest,
    /** Null for a guest. */
    readonly session: Session | null,
  ) {}

  /** Who asks; a guest is refused. */
  get member(): Member {
    if (!this.session) throw unauthorized('missingAuthorization');
    return this.session.member;
  }

  /** The user of a path's "{user}", for reading what others may see: "self" is the asker. */
  readonly user = (key: string): Member => (key === 'self' ? this.member : this.bank.members.get(key));

  /** The same, refused unless the asker may act for him. */
  readonly managed = (key: string): Member => {
    const user = this.user(key);
    permit(mayActFor(this.member, user));
    return user;
  };

  /** The same for changing what is the user's own. */
  readonly editable = (key: string): Member => {
    const user = this.user(key);
    permit(mayEdit(this.member, user));
    return user;
  };

  /** Whose money and business an "{owner}" means: for an operator "self" is his shop. Null is the system. */
  readonly ownerOrSystem = (key: string): Member | null => {
    if (key === 'self') return traderOf(this.member);
    if (key !== 'system') return this.managed(key);
    permit(mayActFor(this.member, null));
    return null;
  };

  /** The same where the system can't be the owner. */
  readonly actFor = (key: string): Member => {
    const owner = this.ownerOrSystem(key);
    if (!owner) throw forbidden('illegalAction');
    return owner;
  };

  /** The "confirmationPasswordInput" of an answer; absent when the member confirms nothing. */
  readonly confirmationInput = (member = this.member): PasswordInput | undefined =>
    this.bank.credentials.inputFor(member);

  /** Refuses unless the credential is right. A code or an approval is used up, unless the request then fails. */
  readonly confirm = (
    member = this.member,
    credential = this.request.header('confirmationPassword'),
  ): void => {
    this.onRefusal.push(this.bank.credentials.spend(member, credential));
  };

  /** The same request, once it has logged somebody in. */
  as(session: Session): Context {
    return new Context(this.bank, this.request, session);
  }

  async run<T>(handler: () => T | Promise<T>): Promise<T> {
    try {
      return await handler();
    } catch (error) {
      for (const undo of this.onRefusal) undo();
      throw error;
    }
  }
}
