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

/** The server sends it first; pages and filters change it in place. */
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
  /** The own address from which distances are measured. It isn't sent. */
  addressId?: string | null;
  groups?: readonly (string | null)[] | null;
  priceRange?: readonly (Decimal | string | null)[] | null;
  currency?: string | null;
  orderBy?: AdOrderByEnum | null;
  statuses?: readonly (AdStatusEnum | null)[] | null;
  profileFields?: readonly string[] | null;
  customFields?: readonly string[] | null;
  /** The values behind the two lists of texts, with all that a form shows of them. They aren't sent. */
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
  /** Of advertisements. */
  readonly customFields?: readonly CustomField[];
  readonly basicProfileFields?: UsersDataForSearch['basicFields'];
  readonly customProfileFields?: readonly CustomField[];
}

export interface UserAdsDataForSearch {
  readonly currencies?: readonly Currency[];
  readonly requiresAuthorization?: boolean;
  readonly canCreate?: boolean;
  /** In place of `canCreate` before 4.17. */
  readonly createNew?: boolean;
}
