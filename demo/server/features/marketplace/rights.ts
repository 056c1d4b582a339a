import type { Context } from '../../bank/Context';
import type { Member } from '../../bank/Members';
import { mayActFor, traderOf } from '../../bank/rights';
import { permit } from '../../http/refusals';
import type { Ad } from './Market';
import { isOnSaleFor, Market, statusOf } from './Market';

export function mayTrade({ role }: Member): boolean {
  return role !== 'administrator';
}

/** Refuses an unpublished advertisement, except to those who may act for its owner. */
export function getVisibleAd({ bank, member }: Context, key: string): Ad {
  const ad = bank.use(Market).get(key);
  permit(statusOf(ad) === 'active' || mayActFor(member, ad.owner));
  return ad;
}

/** What the member may do with the advertisement in its present state. */
export function rightsOn(ad: Ad, { bank, member }: Context) {
  const manages = mayActFor(member, ad.owner);
  const isSupervised = bank.use(Market).supervised.has(ad.owner);
  return {
    canBuy: isOnSaleFor(ad, member) && ad.product?.stock?.signum() !== 0,
    canAsk: mayTrade(member) && traderOf(member) !== ad.owner && statusOf(ad) === 'active',
    canHide: manages && ad.state === 'active',
    canUnhide: manages && ad.state === 'hidden',
    canRequestAuthorization: manages && isSupervised && ad.state === 'draft',
    canSetAsDraft: manages && isSupervised && ad.state !== 'draft',
    canEdit: manages && (!isSupervised || ad.state === 'draft'),
    canRemove: manages,
  };
}

export type AdRight = keyof ReturnType<typeof rightsOn>;

/** Returns the advertisement if the member has that right to it; throws a 403 otherwise. */
export function getAdFor(context: Context, key: string, right: AdRight): Ad {
  const ad = context.bank.use(Market).get(key);
  permit(rightsOn(ad, context)[right]);
  return ad;
}
