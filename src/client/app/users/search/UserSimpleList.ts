/*
 * Shows users that the caller already has, instead of searching for them, with a detailed row for
 * each; a tap passes the user to `onTap`.
 */
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import { UserDetailedRow } from '@/client/widgets/lists/UserDetailedRow';
import type { User } from '@/rest/model/users/User';

export class UserSimpleList extends SimpleList<User> {
  constructor(users: readonly User[], onTap: (user: User) => void) {
    super();
    this.setPressedStyle();
    this.setRowResolver((user) => new UserDetailedRow(user));
    this.setRowClickHandler(onTap);
    this.setItems(users);
  }
}
