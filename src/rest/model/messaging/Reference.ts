import type { ReferenceLevelEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';

/** A user's public rating of another. */
export interface Reference {
  readonly id?: string;
  readonly date?: string;
  readonly from?: User;
  readonly to?: User;
  /** The other one, in lists. */
  readonly relatedUser?: User;
  readonly level?: ReferenceLevelEnum;
  readonly comments?: string;
  readonly canEdit?: boolean;
}
