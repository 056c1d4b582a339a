/*
 * Answers the two ad searches, the public one and the one over a member's own ads, and sends the
 * data for their forms. Both go through findAds, which applies the common filters and sorts the
 * result. It doesn't look at the status of an ad, so each caller has to add its own check:
 * searchAds keeps active ads, and searchUserAds those of one owner in the requested statuses.
 * Paging comes last, when the list is filtered and sorted.
 */
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import { AdKind, type AdOrderByEnum } from '@/rest/model/enums';
import type { AdResult } from '@/rest/model/marketplace/Advertisement';
import { Decimal } from '@/utils/Decimal';
import type { Context } from '../../bank/Context';
import { passesFilters } from '../../bank/customFields';
import { findByKey, getByKey, hasKeywords, isAmong, isInRange, kilometersBetween } from '../../bank/search';
import { currencyView, distanceSearchView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';
import type { Ad } from './Market';
import { isInCategory, kindOf, Market, priceOf, statusOf } from './Market';
import { mayTrade } from './rights';
import { basicAdView, categoryTree } from './views';

/**
 * The part of a query that both searches share and findAds reads.
 */
interface Query {
  readonly keywords?: string | null;
  readonly category?: string | null;
  readonly currency?: string | null;
  readonly kind?: AdKind | null;
  readonly favoriteFor?: string | null;
  readonly orderBy?: AdOrderByEnum | null;
  /**
   * The lowest and the highest price, in this order. A null leaves that end open.
   */
  readonly priceRange: readonly (Decimal | null)[];
  readonly customFields: readonly string[];
  readonly profileFields: readonly string[];
  readonly latitude?: number | null;
  readonly longitude?: number | null;
  readonly maxDistance?: number | null;
}

export const searching: Feature = (bank, routes) => {
  const market = bank.use(Market);
  const currencies = () => bank.ledger.currencies.map(currencyView);

  routes.on(MarketplaceApi.getMarketplaceDataForSearch, ({ kind }, { member }) => ({
    query: { kind, orderBy: 'date' as const },
    categories: categoryTree(bank),
    currencies: currencies(),
    visibleKinds: [AdKind.SIMPLE, AdKind.WEBSHOP],
    adInitialSearchType: market.initialSearch,
    groups: bank.members.listedGroups(),
    searchByDistanceData: distanceSearchView(member),
    customFields: market.fields,
    customProfileFields: bank.members.fields.filter(({ internalName }) => internalName === 'district'),
    fieldsInBasicSearch: ['condition'],
  }));

  routes.on(MarketplaceApi.searchAds, (query, context) => {
    const sellers = query.user ? [context.user(query.user)] : [];
    const groups = query.groups.map((key) => bank.members.group(key));
    const ads = findAds(query, context).filter(
      (ad) => statusOf(ad) === 'active' && isAmong(ad.owner, sellers) && isAmong(ad.owner.group, groups),
    );
    if (query.addressResult !== 'all') return paged(ads, query, (ad) => adResultView(ad, context));
    // One result per address: an ad with two addresses appears twice, and one without addresses
    // not at all. Paging then counts places, not ads.
    const places = ads.flatMap((ad) => ad.addresses.map((address) => ({ ad, address })));
    return paged(places, query, ({ ad, address }) => ({ ...adResultView(ad, context), address }));
  });

  // The same right goes out as createNew to a bank older than 4.17, and as canCreate otherwise.
  routes.on(MarketplaceApi.getUserAdsDataForSearch, ({ user }, { actFor }) => ({
    currencies: currencies(),
    requiresAuthorization: market.supervised.has(actFor(user)),
    ...(bank.isOlderThan('4.17')
      ? { createNew: mayTrade(actFor(user)) }
      : { canCreate: mayTrade(actFor(user)) }),
  }));

  routes.on(MarketplaceApi.searchUserAds, (query, context) => {
    const owner = context.actFor(query.user);
    const ads = findAds(query, context).filter(
      (ad) => ad.owner === owner && isAmong(statusOf(ad), query.statuses),
    );
    return paged(ads, query, (ad) => adResultView(ad, context));
  });
};

function adResultView(ad: Ad, { member }: Context): AdResult {
  // An ad without a price gets no currency either.
  return {
    ...basicAdView(ad),
    currency: ad.price && ad.currency.internalName,
    favoriteForViewer: ad.favoriteOf.has(member),
  };
}

/**
 * An ad without a price counts as costing zero, so a minimum of 5 leaves it out. Saved interests
 * use this too, so they treat prices as the search does.
 */
export function costsBetween(ad: Ad, range: readonly (Decimal | null)[]): boolean {
  return isInRange(priceOf(ad) ?? Decimal.ZERO, range);
}

function findAds(query: Query, { bank, managed }: Context): Ad[] {
  const market = bank.use(Market);
  const category = query.category && getByKey(market.categories, query.category, 'AdCategory');
  const admirer = query.favoriteFor && managed(query.favoriteFor);
  // Latitude 0 is a valid place, hence the comparison with null. If the latitude or the distance
  // is missing, or the distance is 0, reach is falsy and the distance filter is off.
  const reach = query.latitude != null && query.maxDistance;
  // The nearest address counts. Without addresses Math.min returns Infinity, so the ad is beyond
  // any reach and comes last when sorted by distance.
  const distanceOf = ({ addresses }: Ad) =>
    Math.min(...addresses.map(({ location = {} }) => kilometersBetween(query, location)));
  // The number serves just for sorting. Ads without a price count as 0, so they come first in
  // priceAsc and last in priceDesc.
  const amountOf = (ad: Ad) => priceOf(ad)?.toNumber() ?? 0;
  const ranks: Partial<Record<AdOrderByEnum, (ad: Ad) => number>> = {
    priceAsc: amountOf,
    priceDesc: (ad) => -amountOf(ad),
    distance: distanceOf,
  };
  // Sorting is ascending by rank, so the negative time puts the newest ad first. This also applies
  // to any order that ranks doesn't list.
  const rank = ranks[query.orderBy ?? 'date'] ?? ((ad) => -ad.created.getTime());

  // Works on a copy, so sorting leaves the market's own order alone. Ads of equal rank stay in
  // that order.
  return [...market.ads]
    .filter((ad) => hasKeywords(query.keywords, ad.name, ad.description, ad.product?.number))
    .filter((ad) => (!category || isInCategory(ad, category)) && (!query.kind || kindOf(ad) === query.kind))
    .filter(
      (ad) =>
        (!query.currency || findByKey([ad.currency], query.currency)) && costsBetween(ad, query.priceRange),
    )
    .filter((ad) => (!admirer || ad.favoriteOf.has(admirer)) && (!reach || distanceOf(ad) <= reach))
    .filter((ad) => passesFilters(market.fields, ad.customValues, query.customFields))
    .filter((ad) => passesFilters(bank.members.fields, ad.owner.customValues, query.profileFields))
    .sort((one, other) => rank(one) - rank(other));
}
