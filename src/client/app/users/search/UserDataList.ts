/*
 * Lists the users that match a query, fetched page by page. The query object is shared with the
 * filters, so each fetch sees the keywords they hold at that moment. For a hidden directory, the
 * first page is answered without asking the server as long as the keywords are blank.
 */
import { Icon } from '@/client/model/Icon';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { UserDetailedRow } from '@/client/widgets/lists/UserDetailedRow';
import { UsersApi } from '@/rest/api/users/UsersApi';
import type { ResultPage } from '@/rest/ask';
import type { User } from '@/rest/model/users/User';
import type { UserQuery, UsersDataForSearch } from '@/rest/model/users/UserSearch';
import { isBlank } from '@/utils/MobileUtils';
import { isDirectoryHidden } from './isDirectoryHidden';

/** The users of the directory. A hidden directory shows nobody until the user enters keywords. */
export class UserDataList extends QueryDataList<UserQuery, User> {
  constructor(
    private readonly query: UserQuery,
    data: UsersDataForSearch,
    onTap: ((user: User) => void) | null,
  ) {
    super({
      search: UsersApi.searchUsers,
      query,
      createRow: (user) => new UserDetailedRow(user, data),
      onTap,
    });
    // The size is limited here only for a hidden directory. Null is passed if there is no data for
    // the user.
    if (isDirectoryHidden()) this.setPageSize(Configuration.getDataForUser()?.autoCompleteResults ?? null);
  }

  protected override async fetchPage(page: number, pageSize: number | null): Promise<ResultPage<User>> {
    // Checked on page 0 only, since a later page follows from a search that was allowed to start.
    // The empty text is set anew on each fetch, so the hint to enter keywords doesn't remain after
    // a real search without results.
    const lacksKeywords = page === 0 && isDirectoryHidden() && isBlank(this.query.keywords);
    this.setEmptyText(
      message(lacksKeywords ? 'USERS.filterByKeywordsToSearch' : 'UI.noSearchResults'),
      Icon.USERS,
    );
    return lacksKeywords ? { rows: [] } : super.fetchPage(page, pageSize);
  }
}
