/*
 * Lets a user create a ticket and then opens its details, where the code is shown. The form and
 * its submission come from the base class; the overrides here replace the source of the data, the
 * texts and what is sent. Data for the form is loaded first, then again for a chosen payment type,
 * and `send` finally writes the ticket. Hand-overs shared with other payment pages are withdrawn
 * in `init`.
 */
import { CircleStatus } from '@/client/model/CircleStatus';
import { selectedParty } from '@/client/model/payments/selectedParty';
import { showOutcome } from '@/client/ui/frames/showOutcome';
import { HomePageAction } from '@/client/ui/HomePageAction';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import type { Place } from '@/client/utils/failureNotes';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import { MobileAppOperationEnum } from '@/rest/model/enums';
import { isTrue } from '@/utils/MobileUtils';
import type { PaymentTypeFields } from '../form/PaymentTypeFields';
import { withdrawHandOver } from '../paymentToConfirm';
import { FinishReceivePaymentPage } from '../receiving/FinishReceivePaymentPage';

/**
 * Sent with each request here, so that the ticket is created for the logged-in user.
 */
const user = 'self';

/**
 * Null at a point of sale or without the tickets permission, because the user then has no list of
 * tickets to be pointed to.
 */
function getListOfTickets(): Place | null {
  const isOffered =
    !Configuration.isPosMode() && MobilePermissions.hasPermission(MobileAppOperationEnum.TICKETS);
  return isOffered ? { title: HomePageAction.getLabel('TICKETS'), anchor: 'TICKETS' } : null;
}

/** Prepares a payment that anybody can make by scanning its code. */
export class CreateTicketPage extends FinishReceivePaymentPage {
  protected override readonly title = 'TICKETS.createHeading';
  protected override readonly submitKey = 'TICKETS.generateQr';

  /** Drops what was chosen for an earlier customer, so that it doesn't get into the ticket. */
  override init(): void {
    withdrawHandOver();
    selectedParty.withdraw();
  }

  protected override async loadData(): Promise<PaymentData> {
    const { accounts, paymentTypes } = await this.load(TicketsApi.dataForNewTicket, { user });
    return { accounts: this.requireAccounts(accounts), paymentTypes };
  }

  protected override loadType(turn: Turn, type: string | null): Promise<PaymentData> {
    return turn.load(TicketsApi.dataForNewTicket, { user, type }, { progress: true });
  }

  /**
   * Answers no in all cases, so a ticket isn't created without the user submitting the form.
   */
  protected override maySubmitItself(): boolean {
    return false;
  }

  protected override async send(fields: PaymentTypeFields): Promise<void> {
    const ticketNew = fields.getPayment(null);
    // The rest needs the new id. If the write fails, the method ends here and neither the outcome
    // nor the details are shown.
    const { id } = await this.write(
      TicketsApi.newTicket,
      { user, ticketNew },
      { checkAt: getListOfTickets() },
    );
    const print = isTrue(Configuration.getUserPrintSettings().autoPrintOnReceive);
    const onTap = () => this.navigation.open('PAYMENT_DETAILS', { isTicket: true, id, print });
    // If the code can't be shown now, the page offers this one in place of making another.
    const next = { key: 'TICKETS.detailsHeading', onTap } as const;
    const leave = () => this.navigation.back();
    // The outcome is set up before the details are opened, so that this page already offers the
    // existing ticket if opening them fails or the user returns.
    showOutcome(this, null, {
      status: CircleStatus.WAITING,
      title: message('TICKETS.pendingPayment'),
      next,
      leave,
    });
    // Does at once what the button of the outcome would do, with the same id and print setting.
    onTap();
  }
}
