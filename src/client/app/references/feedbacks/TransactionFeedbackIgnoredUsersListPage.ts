/*
 * Shows the ignored users of the current user, with a button that opens the page for adding one.
 * The list widget is created once with the page, and `loadUsers` fills it at the start and again
 * after each removal.
 */
import { Icon } from '@/client/model/Icon';
import { Page } from '@/client/ui/Page';
import { createFilterBar } from '@/client/widgets/buttons/createFilterBar';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { PaymentFeedbacksApi } from '@/rest/api/users/PaymentFeedbacksApi';
import type { User } from '@/rest/model/users/User';
import { TransactionFeedbackIgnoredUsersSimpleList } from './TransactionFeedbackIgnoredUsersSimpleList';

/** The users for whose payments no feedback is asked. */
export class TransactionFeedbackIgnoredUsersListPage extends Page {
  protected override readonly title = 'REFERENCES.feedbackIgnoredUsersHeading';
  /**
   * The list only reports which user to remove. The request and the reload happen in `remove`.
   */
  private readonly list = new TransactionFeedbackIgnoredUsersSimpleList((user) => this.remove(user));

  protected override async createWidget(): Promise<Content> {
    // The page waits for the users, so the list is already filled when it appears.
    await this.loadUsers();
    const onTap = () => this.navigation.open('ADD_USER_TO_IGNORE_LIST');
    return column(
      createFilterBar({ icon: Icon.ADD_USER, key: 'REFERENCES.addUserToIgnoreList', onTap }),
      this.list,
    );
  }

  private async loadUsers(): Promise<void> {
    this.list.setItems(
      await this.load(PaymentFeedbacksApi.listPaymentFeedbackIgnoredUsers, { user: 'self' }),
    );
  }

  private async remove({ id = '' }: User): Promise<void> {
    // The list is reloaded only after a successful removal. If the call fails, the user stays in
    // the list.
    await this.write(PaymentFeedbacksApi.removePaymentFeedbackIgnoredUser, { user: 'self', ignored: id });
    await this.loadUsers();
  }
}
