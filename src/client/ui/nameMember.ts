import type { User } from '@/rest/model/users/User';
import { LoggedUser } from './LoggedUser';

/**
 * The parameter "memberName" for a page that changes something of this user. Only users who also change those of others
 * need to be told that it's theirs.
 */
export function nameMember({ id, display }: User): string | undefined {
  return LoggedUser.isCurrentUser(id) && !LoggedUser.isAdministratorOrBroker() ? undefined : display;
}
