import type { Currency } from '@/rest/model/banking/Currency';
import type { AdKind } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import type { Decimal } from '@/utils/Decimal';
import type { AdCategory } from './AdCategory';

/** What a member looks for: they are notified of new advertisements that match. */
export interface AdInterest {
  readonly id?: string;
  readonly name?: string;
  /** Only advertisements of this user match. */
  readonly adUser?: User;
  readonly keywords?: readonly string[];
  readonly category?: AdCategory;
}

export interface AdInterestsListData {
  readonly canCreate?: boolean;
  readonly adInterests?: readonly AdInterest[];
}

/** An interest as the server sends it for a form, and as the form sends it back. */
export interface AdInterestEdit {
  readonly version?: number | null;
  readonly name?: string | null;
  readonly keywords?: readonly string[] | null;
  readonly kind?: AdKind | null;
  readonly category?: string | null;
  readonly user?: string | null;
  readonly minPrice?: Decimal | string | null;
  readonly maxPrice?: Decimal | string | null;
  readonly currency?: string | null;
}

export interface AdInterestData {
  readonly adInterest?: AdInterestEdit;
  readonly categories?: readonly AdCategory[];
  readonly currencies?: readonly Currency[];
}
