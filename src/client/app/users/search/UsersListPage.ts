import { Parameters } from '@/client/model/Parameters';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { User } from '@/rest/model/users/User';
import { UserSimpleList } from './UserSimpleList';

/** The choice among the only users with whom a payment is allowed. */
export class UsersListPage extends Page {
  override getTitle(): string {
    return message('USERS.userSelectHeading');
  }

  protected override createWidget(): Content {
    const users = this.parameters.getUsers();
    if (!users) throw new PageNotAvailableException('The page was opened without its users');
    return new UserSimpleList(users, (user) => this.choose(user));
  }

  private choose({ id }: User): void {
    const mode = this.parameters.getEnum('paymentMode', PaymentMode);
    // Payments to the allowed users can't be scheduled: those carry no mode.
    const parameters = Parameters.of({ id, paymentMode: mode === PaymentMode.MAKE ? null : mode });
    this.navigation.open(
      mode === PaymentMode.RECEIVE ? 'FINISH_RECEIVE_PAYMENT' : 'MAKE_PAYMENT',
      parameters,
    );
  }
}
