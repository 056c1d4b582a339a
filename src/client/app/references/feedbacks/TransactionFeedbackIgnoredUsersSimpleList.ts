/*
 * Shows users as detailed rows under a translated title and hands the caller's removal callback to
 * each row, so the list itself removes nobody.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import { UserDetailedRow } from '@/client/widgets/lists/UserDetailedRow';
import type { User } from '@/rest/model/users/User';

export class TransactionFeedbackIgnoredUsersSimpleList extends SimpleList<User> {
  constructor(onRemove: (user: User) => void) {
    super();
    this.setTitle(message('REFERENCES.feedbackDisabledFor'));
    this.setRowResolver((user) => new UserDetailedRow(user, { onRemove }));
  }
}
