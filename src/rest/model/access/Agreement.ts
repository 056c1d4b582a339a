import type { Entity } from '@/rest/model/common/Entity';

/** Terms that users accept. */
export interface Agreement extends Entity {
  readonly required?: boolean;
  /** Sent only by servers before 4.14. With newer ones, `getAgreementContent` loads it. */
  readonly content?: string;
}

/** The agreements for a user, and the versions that the user accepted, by the identifiers of the agreements. */
export interface UserAgreements {
  readonly agreements?: readonly Agreement[];
  readonly accepted?: Readonly<Record<string, { readonly acceptedVersion?: number }>>;
}
