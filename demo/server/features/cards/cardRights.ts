/*
 * Decides who may initialize cards and who may give them to whom, and publishes these rights as
 * permissions. The two functions at the top hold the rules, which the card routes apply as well,
 * so that what the application shows matches what the server accepts. grantCardRights adds the
 * rights to a member's own permissions and to the profiles that a manager views, in the shape that
 * the version expects.
 */
import type { TokenType } from '@/rest/model/access/Permissions';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { isManager, isShop, mayActFor } from '../../bank/rights';
import { MEMBER_CARD } from './Cards';

export const MEMBER_CARD_TYPE: TokenType = { id: MEMBER_CARD.id, name: MEMBER_CARD.name };

/** A type of cards that only the administration initializes, and that no member can get. */
const VISITOR_PASS: TokenType = { id: 'visitorPass', name: 'Visitor pass' };

/**
 * Brokers get the member card alone, and other managers the visitor pass too. An empty list means
 * that the member can't initialize cards.
 */
export function typesToInitialize(member: Member): TokenType[] {
  if (!isManager(member)) return [];
  return member.role === 'broker' ? [MEMBER_CARD_TYPE] : [MEMBER_CARD_TYPE, VISITOR_PASS];
}

/** Shops may give cards to any customer. */
export function mayPersonalize(asker: Member, holder: Member, typeId: string | null): boolean {
  const isAllowed = mayActFor(asker, holder) || (isShop(asker) && holder.role === 'member');
  // These two limits hold even for someone who may act for the holder: a visitor pass or a missing
  // type is refused, and so is a card for an administrator.
  return isAllowed && typeId === MEMBER_CARD.id && holder.role !== 'administrator';
}

export function grantCardRights(bank: Bank): void {
  // The name of the property depends on the version: physicalType before 4.17, tokenType from then
  // on.
  const typeView = (type: TokenType): TokenType => ({
    ...type,
    [bank.isOlderThan('4.17') ? 'physicalType' : 'tokenType']: 'nfcTag',
  });
  const memberCard = () => ({ type: typeView(MEMBER_CARD_TYPE), activate: true });

  bank.views.permissions.add((member) => {
    // Compares the shared constant before typeView copies it, since the copy would no longer be
    // identical.
    const user = typesToInitialize(member).map((type) => ({
      type: typeView(type),
      create: true,
      activate: type === MEMBER_CARD_TYPE,
    }));
    // The right to personalize follows activate, so a visitor pass can be initialized but not
    // given to a member.
    const nfc = user.map(({ type, activate }) => ({ type, initialize: true, personalize: activate }));
    return {
      operators: { manageOperators: isManager(member) || bank.members.operatorsOf(member).length > 0 },
      tokens: {
        user,
        my: member.role === 'member' ? [memberCard()] : [],
        personalizeNfcTokensAsMember: isShop(member) ? [MEMBER_CARD_TYPE] : [],
        nfc: bank.isOlderThan('4.12.1') ? nfc : undefined,
      },
    };
  });

  bank.views.profile.add((user, { session }) => {
    // Adds nothing for viewers who aren't managers. Shops find their right under
    // personalizeNfcTokensAsMember in their own permissions instead.
    if (!session || !isManager(session.member) || !mayPersonalize(session.member, user, MEMBER_CARD.id))
      return {};
    const isOld = bank.isOlderThan('4.12.1');
    return {
      permissions: isOld ? { personalizeNfcTokens: [memberCard().type] } : { tokens: [memberCard()] },
    };
  });
}
