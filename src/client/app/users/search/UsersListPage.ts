import { Parameters } from '@/client/model/Parameters';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import { UserDetailedRow } from '@/client/widgets/lists/UserDetailedRow';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { User } from '@/rest/model/users/User';

/** The choice among the only users with whom a payment is allowed. */
export class UsersListPage extends Page {
  override getTitle(): string {
    return message('USERS.userSelectHeading');
  }

  protected override async createWidget(): Promise<Content> {
    const users = this.parameters.getUsers();
    if (!users) throw new PageNotAvailableException('The page was opened without its users');
    const list = new SimpleList(users);
    list.setPressedStyle();
    list.setRowResolver((user) => new UserDetailedRow(user));
    list.setRowClickHandler((user) => this.choose(user));
    await list.load();
    return list;
  }

  private choose({ id }: User): void {
    const isReceiving = this.parameters.getEnum('paymentMode', PaymentMode) === PaymentMode.RECEIVE;
    const parameters = Parameters.of({ id, paymentMode: this.parameters.getString('paymentMode') });
    this.navigation.open(isReceiving ? 'FINISH_RECEIVE_PAYMENT' : 'MAKE_PAYMENT', parameters);
  }
}
