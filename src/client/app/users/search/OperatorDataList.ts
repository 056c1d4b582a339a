/*
 * Lists the operators of one user, found through `searchUserOperators`, with a detailed row for
 * each. A tap hands the operator to the caller, which decides what happens next.
 */
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { UserDetailedRow } from '@/client/widgets/lists/UserDetailedRow';
import { OperatorsApi } from '@/rest/api/users/OperatorsApi';
import type { RequestOf } from '@/rest/ask';
import { UserStatusEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';

type Query = RequestOf<typeof OperatorsApi.searchUserOperators>;

/** Those operators of a user who can get a card. */
export class OperatorDataList extends QueryDataList<Query, User> {
  /**
   * `user` goes into the query unchanged, so it can be 'self' as well as an id.
   */
  constructor(user: string, onTap: (operator: User) => void) {
    super({
      search: OperatorsApi.searchUserOperators,
      query: { user, statuses: [UserStatusEnum.ACTIVE, UserStatusEnum.BLOCKED] },
      createRow: (operator) => new UserDetailedRow(operator),
      onTap,
    });
  }
}
