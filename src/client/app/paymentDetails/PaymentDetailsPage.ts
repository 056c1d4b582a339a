import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { reloadWithNotice } from '@/client/ui/notices/reloadWithNotice';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import {
  type EventSourceHandlerRegistration,
  PushNotifications,
} from '@/client/utils/push/PushNotifications';
import { message } from '@/client/utils/text/TranslationHelper';
import { PrintHelper } from '@/client/widgets/print/PrintHelper';
import { PushNotificationEventKind } from '@/rest/model/enums';
import { awaitLeftTicket, endLeftTicket } from './leftTickets';
import { isLiveTicket } from './outcomes';
import { PaymentLoader } from './PaymentLoader';
import { PaymentView } from './PaymentView';
import { ShownPayment } from './ShownPayment';

// The pages to which the user can go back, past the form and the confirmation that led here.
const BEFORE_TICKET: readonly MobilePageAnchor[] = ['CREATE_TICKET', 'TICKETS'];
const BEFORE_REQUEST: readonly MobilePageAnchor[] = [
  'PAYMENT_REQUEST_SEARCH',
  'PAYMENT_REQUESTS',
  'NOTIFICATIONS',
  'HOME',
];
const BEFORE_PAYMENT: readonly MobilePageAnchor[] = [
  'RECEIVE_PAYMENT',
  'PAYMENTS',
  'PAY_EXTERNAL_USER',
  'EXTERNAL_PAYMENT_SEARCH',
  'EXTERNAL_PAYMENTS',
  'USER_PROFILE',
  'PAYMENT_REQUESTS',
];

/** One transaction, transfer or ticket, with all that can be done to it. Every payment flow ends on this page. */
export class PaymentDetailsPage extends Page {
  private readonly loader = new PaymentLoader(this);
  private view: PaymentView | null = null;
  private registrations: EventSourceHandlerRegistration[] = [];

  protected override readonly title = () => {
    const shown = this.view?.shown;
    if (shown?.showsTicket) return message('TICKETS.detailsHeading');
    if (shown?.isPaymentRequest && !shown.isResult) return message('PAYMENTS.paymentRequestDetailsHeading');
    return message(shown?.isTransferPage ? 'PAYMENTS.transferDetailsHeading' : 'PAYMENTS.detailsHeading');
  };

  protected override readonly onBack = () => this.navigation.back({ anchors: this.getBackTargets() });

  protected override async createWidget(): Promise<PageContent> {
    const shown = new ShownPayment(this, await this.loader.load());
    this.view = new PaymentView(this, this.loader, shown, (notice) => this.reloadAfterChange(notice));
    return this.view.content;
  }

  /** If the page was to be loaded anew, the old content stays: keep listening for its events. */
  override onStay(): void {
    if (this.registrations.length === 0) this.listen();
  }

  override onShown(): void {
    this.listen();
    const shown = this.view?.shown;
    if (shown?.isResult && !this.entry.isRevisited) this.view?.head.focusOutcome();
    if (!shown || shown.showsTicket || !this.parameters.getBoolean('print')) return;
    this.parameters.remove('print');
    PrintHelper.print((builder) => builder.addPaymentReceipt(shown.receipt));
  }

  protected override onLeave(next: Page): void {
    for (const registration of this.registrations) registration.removeHandler();
    this.registrations = [];
    const { showsTicket, transaction } = this.view?.shown ?? {};
    if (next !== this && showsTicket && transaction && isLiveTicket(transaction))
      awaitLeftTicket(this.view?.news.transaction ?? transaction);
  }

  /** Listens for the outcome of a payment that is still pending. */
  private listen(): void {
    const { view } = this;
    if (!view) return;
    endLeftTicket(view.shown.transaction?.ticketNumber ?? '');
    if (!view.shown.isPending) return;
    const { TICKET, PAYMENT_AUTHORIZATION } = PushNotificationEventKind;
    this.registrations = [
      ...[TICKET, PAYMENT_AUTHORIZATION].map((kind) =>
        PushNotifications.addHandler(kind, (event) => view.follow(event)),
      ),
      PushNotifications.addCatchUpHandler(
        () => view.catchUp(),
        () => view.shown.isPending,
      ),
    ];
    // While the page was being rebuilt, nobody listened.
    if (this.entry.isRevisited) void view.catchUp();
  }

  /** Goes past the form also when the payment can't be shown any more: the user would pay again. */
  override leavePage(): void {
    if (this.navigation.getPreviousAnchor()) this.onBack();
    else super.leavePage();
  }

  private reloadAfterChange(notice: string | null): void {
    if (notice) reloadWithNotice(notice);
    else this.layout.reload();
  }

  private getBackTargets(): readonly MobilePageAnchor[] {
    const shown = this.view?.shown;
    const showsTicket = shown ? shown.showsTicket : this.parameters.getBoolean('isTicket');
    if (this.anchor === 'PAYMENT_DETAILS') return showsTicket ? BEFORE_TICKET : BEFORE_PAYMENT;
    return shown?.isPaymentRequest && this.anchor === 'TRANSACTION_DETAILS' ? BEFORE_REQUEST : [];
  }
}
