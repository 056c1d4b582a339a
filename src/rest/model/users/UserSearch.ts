import type { CustomField } from '@/rest/model/common/CustomField';
import type { SearchByDistanceData } from '@/rest/model/common/dataForSearch';
import type { AddressQueryFieldEnum, UserAddressResultEnum, UserOrderByEnum } from '@/rest/model/enums';
import type { GeographicalCoordinate } from './Address';
import type { Group } from './Group';
import type { ProfileField } from './ProfileField';

/** The parameters of a search for users. The server sends the initial ones; the filters change the object itself. */
export interface UserQuery {
  keywords?: string | null;
  groups?: readonly string[] | null;
  invitedBy?: string | null;
  /** Internal name and value of each profile field, like "district:harbour". */
  profileFields?: readonly string[] | null;
  maxDistance?: number | null;
  latitude?: number | null;
  longitude?: number | null;
  /** The user's own address from which the distance is measured. */
  addressId?: string | null;
  addressResult?: UserAddressResultEnum | null;
  orderBy?: UserOrderByEnum | null;
  ignoreProfileFieldsInList?: boolean;
  fromMenu?: boolean;
  usersToExclude?: readonly string[];
  brokers?: readonly string[];
}

export interface UsersDataForSearch {
  readonly query?: UserQuery;
  readonly allowKeywords?: boolean;
  readonly groups?: readonly Group[];
  readonly searchByDistanceData?: SearchByDistanceData;
  readonly customFields?: readonly CustomField[];
  readonly basicFields?: readonly ProfileField[];
  readonly addressFieldsInSearch?: readonly AddressQueryFieldEnum[];
  readonly fieldsInList?: readonly string[];
  readonly fieldsInBasicSearch?: readonly string[];
  readonly fieldsInAdvancedSearch?: readonly string[];
  /** Sent by servers before 4.15 in place of `fieldsInBasicSearch` and `fieldsInAdvancedSearch`. */
  readonly fieldsInSearch?: readonly string[];
}

export interface DataForMapSearch extends UsersDataForSearch {
  readonly defaultMapLocation?: GeographicalCoordinate;
  readonly defaultMapZoomMobile?: number;
}
