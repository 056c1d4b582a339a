import type { Entity } from '@/rest/model/common/Entity';

/** Terms that users accept. */
export interface Agreement extends Entity {
  readonly required?: boolean;
  /** Only old servers send it along. */
  readonly content?: string;
}

/** The agreements that concern a user, and which of them he accepted, by their identifiers. */
export interface UserAgreements {
  readonly agreements?: readonly Agreement[];
  readonly accepted?: Readonly<Record<string, { readonly acceptedVersion?: number }>>;
}
