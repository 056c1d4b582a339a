import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { DemoRequest } from '../http/DemoRequest';
import { forbidden, permit, unauthorized } from '../http/refusals';
import type { Bank } from './Bank';
import type { Member } from './Members';
import { mayActFor, mayEdit, traderOf } from './rights';
import type { Session } from './Sessions';

/**
 * Who sent a request, and what they may do. Routes destructure the context, so its functions are arrow functions, which
 * keep their `this`.
 */
export class Context {
  private readonly onRefusal: (() => void)[] = [];

  constructor(
    readonly bank: Bank,
    readonly request: DemoRequest,
    /** Null for a guest. */
    readonly session: Session | null,
  ) {}

  /** The member who sent the request; throws a 401 for a guest. */
  get member(): Member {
    if (!this.session) throw unauthorized('missingAuthorization');
    return this.session.member;
  }

  /** The user in a path's "{user}", for reading what others may see. "self" is the member who sent the request. */
  readonly user = (key: string): Member => (key === 'self' ? this.member : this.bank.members.get(key));

  /** Like `user`, but refused unless the sender may act for that user. */
  readonly managed = (key: string): Member => {
    const user = this.user(key);
    permit(mayActFor(this.member, user));
    return user;
  };

  /** Like `managed`, for changing the user's own data: operators may not do that for their shop. */
  readonly editable = (key: string): Member => {
    const user = this.user(key);
    permit(mayEdit(this.member, user));
    return user;
  };

  /**
   * The member that "{owner}" in a path stands for; null for the system. If an operator sends "self", it is their shop.
   */
  readonly ownerOrSystem = (key: string): Member | null => {
    if (key === 'self') return traderOf(this.member);
    if (key !== 'system') return this.managed(key);
    permit(mayActFor(this.member, null));
    return null;
  };

  /** Like `ownerOrSystem`, but refuses the system as the owner. */
  readonly actFor = (key: string): Member => {
    const owner = this.ownerOrSystem(key);
    if (!owner) throw forbidden('illegalAction');
    return owner;
  };

  /** The "confirmationPasswordInput" of a response; undefined when the member needs no credential. */
  readonly confirmationInput = (member = this.member): PasswordInput | undefined =>
    this.isConfirmedByPhone(member) ? undefined : this.bank.credentials.inputFor(member);

  /** Refuses a wrong credential. A one-time code or an approval can be used again only if the request fails. */
  readonly confirm = (
    member = this.member,
    credential = this.request.header('confirmationPassword'),
  ): void => {
    if (!this.isConfirmedByPhone(member)) this.spend(credential, member);
  };

  /** Like `confirm`, also on the member's trusted phone. */
  readonly spend = (credential = this.request.header('confirmationPassword'), member = this.member): void => {
    this.onRefusal.push(this.bank.credentials.spend(member, credential));
  };

  /** Where members confirm with a trusted phone, they need nothing else on that phone itself. */
  private isConfirmedByPhone(member: Member): boolean {
    const isOwnPhone = this.session?.isOnTrustedPhone === true && this.session.member === member;
    return isOwnPhone && this.bank.credentials.acceptsPhone(member);
  }

  /** The context of the same request after it has logged a member in. */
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
