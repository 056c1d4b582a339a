import type { Entity } from '@/rest/model/common/Entity';

/** Terms that users accept. */
export interface Agreement extends Entity {
  readonly required?: boolean;
  /** Only old servers send the content here. */
  readonly content?: string;
}

/** The agreements for a user, and the identifiers of those that they accepted. */
export interface UserAgreements {
  readonly agreements?: readonly Agreement[];
  readonly accepted?: Readonly<Record<string, { readonly acceptedVersion?: number }>>;
}
