import type { Member } from './Members';

/** On what ground somebody acts for an owner. */
export type Standing = 'self' | 'operator' | 'broker' | 'administrator';

/** Null when he may not. The owner null is the system. */
export function standingOf(asker: Member, owner: Member | null): Standing | null {
  if (asker === owner) return 'self';
  if (asker.role === 'administrator') return 'administrator';
  if (!owner) return null;
  if (asker.employer === owner) return 'operator';
  // A shop looks after its operators as a broker does after his members.
  return owner.broker === asker || owner.employer === asker ? 'broker' : null;
}

export function mayActFor(asker: Member, owner: Member | null): boolean {
  return standingOf(asker, owner) !== null;
}

/** An operator works with his shop's money, not with its profile. */
export function mayEdit(asker: Member, owner: Member): boolean {
  return mayActFor(asker, owner) && asker.employer !== owner;
}

/** Looks after other members: registers them and issues their cards. */
export function isManager({ role }: Member): boolean {
  return role === 'administrator' || role === 'broker';
}

/** Whose money somebody works with: an operator trades for his shop. */
export function traderOf(member: Member): Member {
  return member.employer ?? member;
}

/** Also true of who works in one. */
export function isShop({ group }: Pick<Member, 'group'>): boolean {
  return group.internalName === 'shops';
}
