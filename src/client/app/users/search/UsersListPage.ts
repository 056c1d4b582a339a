import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { Page } from '@/client/ui/Page';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { User } from '@/rest/model/users/User';
import { UserSimpleList } from './UserSimpleList';

/** Lists the users to choose from if payments are allowed only with certain users. */
export class UsersListPage extends Page {
  protected override readonly title = 'USERS.userSelectHeading';

  protected override createWidget(): Content {
    const users = this.parameters.getUsers();
    if (!users) throw new PageNotAvailableException('The page was opened without its users');
    return new UserSimpleList(users, (user) => this.choose(user));
  }

  private choose({ id }: User): void {
    const mode = this.parameters.getEnum('paymentMode', PaymentMode);
    // Leave out the mode `MAKE`: it adds fields for scheduling, which payments to the users of this list can't have.
    const parameters = { id, paymentMode: mode === PaymentMode.MAKE ? null : mode };
    this.navigation.open(
      mode === PaymentMode.RECEIVE ? 'FINISH_RECEIVE_PAYMENT' : 'MAKE_PAYMENT',
      parameters,
    );
  }
}
