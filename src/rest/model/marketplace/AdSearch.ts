import type { Currency } from '@/rest/model/banking/Currency';
import type { CustomField, CustomFieldValue } from '@/rest/model/common/CustomField';
import type { SearchByDistanceData } from '@/rest/model/common/dataForSearch';
import type {
  AdAddressResultEnum,
  AdInitialSearchTypeEnum,
  AdKind,
  AdOrderByEnum,
  AdStatusEnum,
} from '@/rest/model/enums';
import type { UsersDataForSearch } from '@/rest/model/users/UserSearch';
import type { Decimal } from '@/utils/Decimal';
import type { AdCategory } from './AdCategory';

/**
 * The parameters of a search for advertisements. The server sends the initial ones; pages and filters change the object
 * itself.
 */
export interface AdQuery {
  keywords?: string | null;
  category?: string | null;
  user?: string | null;
  kind?: AdKind | null;
  favoriteFor?: string | null;
  maxDistance?: number | null;
  latitude?: number | null;
  longitude?: number | null;
  addressResult?: AdAddressResultEnum | null;
  /** The user's own address from which distances are measured. It isn't sent. */
  addressId?: string | null;
  groups?: readonly (string | null)[] | null;
  priceRange?: readonly (Decimal | string | null)[] | null;
  currency?: string | null;
  orderBy?: AdOrderByEnum | null;
  statuses?: readonly (AdStatusEnum | null)[] | null;
  profileFields?: readonly string[] | null;
  customFields?: readonly string[] | null;
  /**
   * The values that the user chose in the filters, kept so that the form can show them again. They aren't sent:
   * `profileFields` and `customFields` are made from them.
   */
  fieldsForSearch?: readonly CustomFieldValue[];
}

export interface AdDataForSearch
  extends Pick<
    UsersDataForSearch,
    'groups' | 'fieldsInBasicSearch' | 'fieldsInAdvancedSearch' | 'addressFieldsInSearch'
  > {
  readonly query?: AdQuery;
  readonly categories?: readonly AdCategory[];
  readonly currencies?: readonly Currency[];
  readonly visibleKinds?: readonly AdKind[];
  readonly adInitialSearchType?: AdInitialSearchTypeEnum;
  readonly searchByDistanceData?: SearchByDistanceData;
  /** The custom fields of advertisements. */
  readonly customFields?: readonly CustomField[];
  readonly basicProfileFields?: UsersDataForSearch['basicFields'];
  readonly customProfileFields?: readonly CustomField[];
}

export interface UserAdsDataForSearch {
  readonly currencies?: readonly Currency[];
  readonly requiresAuthorization?: boolean;
  readonly canCreate?: boolean;
  /** Sent by servers before 4.17 in place of `canCreate`. */
  readonly createNew?: boolean;
}
