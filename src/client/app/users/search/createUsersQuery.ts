import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Configuration } from '@/client/utils/store/Configuration';
import type { UserQuery } from '@/rest/model/users/UserSearch';

/** Clears the user directory's default filters in the search for a payer or payee: they could hide that person. */
const NO_FILTERS: UserQuery = {
  keywords: null,
  addressResult: null,
  latitude: null,
  longitude: null,
  groups: null,
  invitedBy: null,
  profileFields: null,
};

/** Takes the query that the server proposes, and adapts it to the purpose of the search. */
export function createUsersQuery(anchor: MobilePageAnchor, proposed: UserQuery = {}): UserQuery {
  const isForPayment = anchor === 'PAYMENT_USER_SELECT' || anchor === 'PAYMENT_PAYER_USER_SELECT';
  const dropsFilters =
    isForPayment && !Configuration.getDataForUser()?.applyDefaultUserSearchFiltersOnPayment;
  const query: UserQuery = { ...proposed, ...(dropsFilters && NO_FILTERS), ignoreProfileFieldsInList: true };
  if (anchor === 'USER_SEARCH') query.fromMenu = true;

  const current = Configuration.getCurrentUser();
  const own = current?.user ?? current;
  if (own?.id) query.usersToExclude = [own.id];
  if (current?.id && isLimitedToBrokered(anchor)) query.brokers = [current.id];
  return query;
}

function isLimitedToBrokered(anchor: MobilePageAnchor): boolean {
  if (!LoggedUser.isBroker()) return false;
  return (
    anchor === 'INITIALIZE_USER_SEARCH_SELECT' ||
    (anchor === 'PERSONALIZE_USER_SEARCH_SELECT' && !Configuration.getDataForUser()?.personalizeOtherUsers)
  );
}
