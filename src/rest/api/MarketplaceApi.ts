/*
 * Declares the calls around advertisements: searching and viewing them, creating and editing them,
 * and moving them between states such as hidden or draft. A form usually starts with one of the
 * data calls, and its content then goes to `createAd` or `updateAd`. New advertisements are
 * created below a user's path, while existing ones are addressed by `{ad}` alone. The enums listed
 * in the queries are needed at run time, so their import can't be a mere type import.
 */
import type { CustomValues } from '@/rest/model/common/CustomValues';
import { AdAddressResultEnum, AdKind, AdOrderByEnum, AdStatusEnum } from '@/rest/model/enums';
import type { DateTime } from '@/rest/model/json/DateTime';
import type { Advertisement } from '@/rest/model/marketplace/Advertisement';
import type { Decimal } from '@/utils/Decimal';
import { boolean, dateTime, decimal, integer, number, object, text } from './kinds';
import { operations } from './operations';

/**
 * Either end may be missing or null, so a period can be open on one side or on both.
 */
interface Period {
  readonly begin?: DateTime | string | null;
  readonly end?: DateTime | string | null;
}

/**
 * The part that creating and updating have in common. Only `createAd` adds `images` to it; for an
 * existing advertisement `updateAd` accepts none.
 */
export interface AdEdit {
  readonly kind?: AdKind | null;
  /** Tells the server which state was edited. */
  readonly version?: number | null;
  readonly name?: string | null;
  readonly description?: string | null;
  readonly categories?: readonly string[] | null;
  /**
   * May be a text so that the exact digits survive; a JavaScript number can't hold every decimal
   * fraction.
   */
  readonly price?: Decimal | string | null;
  readonly currency?: string | null;
  readonly promotionalPrice?: Decimal | string | null;
  readonly promotionalPeriod?: Period | null;
  readonly publicationPeriod?: Period | null;
  readonly customValues?: CustomValues | null;
  readonly addresses?: readonly string[] | null;
  readonly submitForAuthorization?: boolean | null;
}

/**
 * The two searches take nearly the same filters, so a new filter may have to be added to both.
 * `searchUserAds` has the user in its path and lacks `fields`, `brokers`, `groups`,
 * `returnEditable` and `user`. Filters in brackets take lists, such as `priceRange` with decimals.
 * The calls that change a state declare no result, so a caller that needs the new state has to
 * read it again. `setAdAsDraft` may carry a plain text, which `buildRequest` passes on unchanged,
 * not as JSON.
 */
export const MarketplaceApi = operations('MarketplaceApi', {
  createAd: {
    send: 'POST /{user}/marketplace',
    body: { adNew: object<AdEdit & { images?: readonly string[] | null }> },
    result: text,
  },
  deleteAd: { send: 'DELETE /marketplace/{ad}' },
  getAdDataForEdit: {
    send: 'GET /marketplace/{ad}/data-for-edit',
    query: { fields: [text] },
    result: object,
  },
  getAdDataForNew: {
    send: 'GET /{user}/marketplace/data-for-new',
    query: { fields: [text], basedOnId: text, kind: AdKind },
    result: object,
  },
  getMarketplaceDataForSearch: {
    send: 'GET /marketplace/data-for-search',
    query: { fields: [text], kind: AdKind, brokered: boolean },
    result: object,
  },
  getUserAdsDataForSearch: {
    send: 'GET /{user}/marketplace/data-for-search',
    query: { fields: [text], kind: AdKind },
    result: object,
  },
  hideAd: { send: 'POST /marketplace/{ad}/hide' },
  markAsFavorite: { send: 'POST /marketplace/{ad}/mark-as-favorite' },
  searchAds: {
    send: 'GET /marketplace',
    query: {
      fields: [text],
      addressResult: AdAddressResultEnum,
      brokers: [text],
      category: text,
      currency: text,
      customFields: [text],
      expirationPeriod: [dateTime],
      favoriteFor: text,
      groups: [text],
      hasImages: boolean,
      keywords: text,
      kind: AdKind,
      latitude: number,
      longitude: number,
      maxDistance: number,
      orderBy: AdOrderByEnum,
      page: integer,
      pageSize: integer,
      priceRange: [decimal],
      productNumber: text,
      profileFields: [text],
      publicationPeriod: [dateTime],
      returnEditable: boolean,
      skipTotalCount: boolean,
      statuses: [AdStatusEnum],
      user: text,
    },
    result: [object],
  },
  searchUserAds: {
    send: 'GET /{user}/marketplace',
    query: {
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
      page: integer,
      pageSize: integer,
      priceRange: [decimal],
      productNumber: text,
      profileFields: [text],
      publicationPeriod: [dateTime],
      skipTotalCount: boolean,
      statuses: [AdStatusEnum],
    },
    result: [object],
  },
  setAdAsDraft: { send: 'POST /marketplace/{ad}/set-as-draft', optionalBody: { body: text } },
  submitAdForAuthorization: { send: 'POST /marketplace/{ad}/request-authorization' },
  unhideAd: { send: 'POST /marketplace/{ad}/unhide' },
  unmarkAsFavorite: { send: 'POST /marketplace/{ad}/unmark-as-favorite' },
  updateAd: { send: 'PUT /marketplace/{ad}', body: { adEdit: object<AdEdit> } },
  viewAd: { send: 'GET /marketplace/{ad}', query: { fields: [text] }, result: object<Advertisement> },
});
