import type { DistanceUnitEnum, ReferenceDirectionEnum } from '@/rest/model/enums';
import type { ReferenceQuery } from '@/rest/model/messaging/Reference';
import type { Address } from '@/rest/model/users/Address';

// What the server sends for the forms of searches.

export interface SearchByDistanceData {
  readonly distanceUnit?: DistanceUnitEnum;
  /** The user's own addresses whose positions are known. */
  readonly addresses?: readonly Address[];
}

export interface ReferencesDataForSearch {
  readonly query?: ReferenceQuery;
  readonly directions?: readonly ReferenceDirectionEnum[];
}
