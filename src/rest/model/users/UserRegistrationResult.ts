import type { Entity } from '@/rest/model/common/Entity';
import type { UserRegistrationStatusEnum } from '@/rest/model/enums';
import type { User } from './User';

/** What a new user can identify himself with, and where. */
export interface RegisteredPrincipal {
  readonly value?: string;
  readonly type?: Entity;
  readonly channels?: readonly Entity[];
}

/** What became of a registration. */
export interface UserRegistrationResult {
  readonly status?: UserRegistrationStatusEnum;
  readonly user?: User;
  readonly principals?: readonly RegisteredPrincipal[];
  /** Their values travel by mail. */
  readonly generatedPasswords?: readonly Entity[];
}
