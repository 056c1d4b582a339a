import type { Member } from './Members';

/** The role in which a member acts for an owner. */
export type Standing = 'self' | 'operator' | 'broker' | 'administrator';

/** Null when the asker may not act for the owner. If `owner` is null, it stands for the system. */
export function standingOf(asker: Member, owner: Member | null): Standing | null {
  if (asker === owner) return 'self';
  if (asker.role === 'administrator') return 'administrator';
  if (!owner) return null;
  if (asker.employer === owner) return 'operator';
  // A shop manages its operators as a broker manages members.
  return owner.broker === asker || owner.employer === asker ? 'broker' : null;
}

export function mayActFor(asker: Member, owner: Member | null): boolean {
  return standingOf(asker, owner) !== null;
}

/** Operators may use their shop's money, but not change its profile. */
export function mayEdit(asker: Member, owner: Member): boolean {
  return mayActFor(asker, owner) && asker.employer !== owner;
}

/** Whether the member manages others: registers them and issues their cards. */
export function isManager({ role }: Member): boolean {
  return role === 'administrator' || role === 'broker';
}

/** The member whose accounts and advertisements the given member uses: for an operator, that is their shop. */
export function traderOf(member: Member): Member {
  return member.employer ?? member;
}

/** Also true for a shop's operators. */
export function isShop({ group }: Pick<Member, 'group'>): boolean {
  return group.internalName === 'shops';
}
