import { UsersApi } from '@/rest/api/UsersApi';
import { hasKeywords } from '../../bank/search';
import { userResultView, userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';

/** How members find each other. */
export const lookUps: Feature = (bank, routes) => {
  routes.on(UsersApi.searchUsers, (query, { user }) => {
    const excluded = query.usersToExclude.map(user);
    const found = bank.members
      .listed()
      .filter((member) => !excluded.includes(member))
      .filter(({ name, username }) => hasKeywords(query.keywords, name, username))
      .sort((one, other) => one.name.localeCompare(other.name));
    return paged(found, query, query.ignoreProfileFieldsInList ? userView : userResultView);
  });

  routes.on(UsersApi.locateUser, (parameters, { user }) => userView(user(parameters.user)));

  routes.on(UsersApi.viewUser, (parameters, { user }) => userResultView(user(parameters.user)));
};
