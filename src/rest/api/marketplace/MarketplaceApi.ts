import { boolean, dateTime, decimal, number, object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import { AdAddressResultEnum, AdKind, AdOrderByEnum, AdStatusEnum } from '@/rest/model/enums';
import type { AdDataForEdit, AdEdit } from '@/rest/model/marketplace/AdData';
import type { AdDataForSearch, UserAdsDataForSearch } from '@/rest/model/marketplace/AdSearch';
import type { AdResult, Advertisement } from '@/rest/model/marketplace/Advertisement';

/** The parameters of a search for advertisements, whether those of everybody or of one user. */
const AD_SEARCH = {
  addressResult: AdAddressResultEnum,
  category: text,
  currency: text,
  customFields: [text],
  expirationPeriod: [dateTime],
  favoriteFor: text,
  hasImages: boolean,
  keywords: text,
  kind: AdKind,
  latitude: number,
  longitude: number,
  maxDistance: number,
  orderBy: AdOrderByEnum,
  ...PAGING,
  priceRange: [decimal],
  productNumber: text,
  profileFields: [text],
  publicationPeriod: [dateTime],
  statuses: [AdStatusEnum],
} as const;

export const MarketplaceApi = operations('MarketplaceApi', {
  createAd: {
    send: 'POST /{user}/marketplace',
    body: { adNew: object<AdEdit & { images?: readonly string[] | null }> },
    once: true,
    result: text,
  },
  deleteAd: { send: 'DELETE /marketplace/{ad}', once: true },
  getAdDataForEdit: {
    send: 'GET /marketplace/{ad}/data-for-edit',
    result: object<AdDataForEdit>,
  },
  getAdDataForNew: {
    send: 'GET /{user}/marketplace/data-for-new',
    query: { basedOnId: text, kind: AdKind },
    result: object<AdDataForEdit>,
  },
  getMarketplaceDataForSearch: {
    send: 'GET /marketplace/data-for-search',
    query: { kind: AdKind, brokered: boolean },
    result: object<AdDataForSearch>,
  },
  getUserAdsDataForSearch: {
    send: 'GET /{user}/marketplace/data-for-search',
    query: { kind: AdKind },
    result: object<UserAdsDataForSearch>,
  },
  hideAd: { send: 'POST /marketplace/{ad}/hide' },
  markAsFavorite: { send: 'POST /marketplace/{ad}/mark-as-favorite' },
  searchAds: {
    send: 'GET /marketplace',
    query: {
      ...AD_SEARCH,
      brokers: [text],
      groups: [text],
      returnEditable: boolean,
      user: text,
    },
    result: [object<AdResult>],
  },
  searchUserAds: {
    send: 'GET /{user}/marketplace',
    query: AD_SEARCH,
    result: [object<AdResult>],
  },
  setAdAsDraft: { send: 'POST /marketplace/{ad}/set-as-draft', optionalBody: { body: text }, once: true },
  submitAdForAuthorization: { send: 'POST /marketplace/{ad}/request-authorization', once: true },
  unhideAd: { send: 'POST /marketplace/{ad}/unhide' },
  unmarkAsFavorite: { send: 'POST /marketplace/{ad}/unmark-as-favorite' },
  updateAd: { send: 'PUT /marketplace/{ad}', body: { adEdit: object<AdEdit> }, once: true },
  viewAd: { send: 'GET /marketplace/{ad}', result: object<Advertisement> },
});
