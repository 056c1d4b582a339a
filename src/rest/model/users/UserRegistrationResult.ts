import type { Entity } from '@/rest/model/common/Entity';
import type { UserRegistrationStatusEnum } from '@/rest/model/enums';
import type { User } from './User';

/** An identifier with which the new user can log in, such as a login name, and the channels that accept it. */
export interface RegisteredPrincipal {
  readonly value?: string;
  readonly type?: Entity;
  readonly channels?: readonly Entity[];
}

/** The result of a registration. */
export interface UserRegistrationResult {
  readonly status?: UserRegistrationStatusEnum;
  readonly user?: User;
  readonly principals?: readonly RegisteredPrincipal[];
  /** The types of passwords that the server generated. The passwords themselves are sent by e-mail. */
  readonly generatedPasswords?: readonly Entity[];
}
