import type { ReferenceDirectionEnum, ReferenceLevelEnum } from '@/rest/model/enums';
import type { DateTime } from '@/rest/model/json/DateTime';
import type { User } from '@/rest/model/users/User';

/** A user's public rating of another. */
export interface Reference {
  readonly id?: string;
  readonly date?: string;
  readonly from?: User;
  readonly to?: User;
  /** Only in a user's list of references: who gave them this reference, or received it from them. */
  readonly relatedUser?: User;
  readonly level?: ReferenceLevelEnum;
  readonly comments?: string;
  readonly canEdit?: boolean;
}

export interface ReferenceDataForSet extends Pick<Reference, 'date' | 'from' | 'to'> {
  readonly reference?: Pick<Reference, 'level' | 'comments'>;
}

/** The parameters of a search for references or payment feedbacks. */
export interface ReferenceQuery {
  user?: string;
  direction?: ReferenceDirectionEnum;
  levels?: readonly ReferenceLevelEnum[];
  period?: readonly (DateTime | string)[];
}

export interface ReferenceStatistics {
  readonly periods?: readonly { readonly score?: number | string; readonly total?: number }[];
}
