/*
 * Builds the menu for payment requests: one entry to send a request, and three that open the same
 * search page for incoming, outgoing or closed requests. Sending and viewing depend on separate
 * permissions. The chosen list travels to the search page as parameters, which that page turns
 * into a query.
 */
import { Icon } from '@/client/model/Icon';
import { describedEntry } from '@/client/ui/frames/describedEntry';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { message } from '@/client/utils/text/TranslationHelper';
import { opens } from '@/client/widgets/core/opens';
import type { Optional } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { MobileAppOperationEnum, TransferDirectionEnum } from '@/rest/model/enums';
import { nameOf } from '@/rest/model/enums/serverEnum';

export class PaymentRequestsPage extends MenuPage {
  protected override readonly title = 'TRANSACTIONS.paymentRequestsHeading';

  protected override getEntries(): Optional<MenuEntry>[] {
    const mayView = MobilePermissions.hasPermission(MobileAppOperationEnum.PAYMENT_REQUESTS);
    return [this.getSendEntry(), ...(mayView ? this.getListEntries() : [])];
  }

  /**
   * Either permission is enough for the entry; without both, null takes its place in the menu.
   */
  private getSendEntry(): MenuEntry | null {
    const toSystem = MobilePermissions.hasPermission(MobileAppOperationEnum.SEND_PAYMENT_REQUEST_TO_SYSTEM);
    const toUser = MobilePermissions.hasPermission(MobileAppOperationEnum.SEND_PAYMENT_REQUEST_TO_USER);
    if (!toSystem && !toUser) return null;
    // Used only when exactly one permission is held. With the right for users alone, the key
    // becomes "TRANSACTIONS.sendPaymentRequestUser.description"; with both rights nothing is
    // inserted.
    const only = toUser ? 'User' : 'System';
    return {
      icon: Icon.SEND_PAYMENT_REQUEST,
      key: 'TRANSACTIONS.sendPaymentRequest',
      description: message(`TRANSACTIONS.sendPaymentRequest${toSystem && toUser ? '' : only}.description`),
      onTap: opens('SEND_PAYMENT_REQUEST'),
    };
  }

  /**
   * An incoming request asks the user to pay, so it is searched as a debit, and an outgoing one as
   * a credit. Closed requests are searched without a direction.
   */
  private getListEntries(): MenuEntry[] {
    return [
      describedEntry(
        Icon.INCOMING_PAYMENT_REQUESTS,
        'TRANSACTIONS.incomingPaymentRequests',
        opensSearch('paymentRequestOpen', TransferDirectionEnum.DEBIT),
      ),
      describedEntry(
        Icon.OUTGOING_PAYMENT_REQUESTS,
        'TRANSACTIONS.outgoingPaymentRequests',
        opensSearch('paymentRequestOpen', TransferDirectionEnum.CREDIT),
      ),
      describedEntry(
        Icon.CLOSED_PAYMENT_REQUESTS,
        'PAYMENTS.closedPaymentRequests',
        opensSearch('paymentRequestClosed'),
      ),
    ];
  }
}

function opensSearch(
  state: 'paymentRequestOpen' | 'paymentRequestClosed',
  direction?: TransferDirectionEnum,
): () => void {
  // The state itself is the name of the parameter, and the search page looks for exactly these
  // names, so both places must change together. The direction is passed by its name, from which
  // the search page reads the enum value back.
  return opens('PAYMENT_REQUEST_SEARCH', () => ({
    [state]: true,
    direction: nameOf(TransferDirectionEnum, direction),
  }));
}
