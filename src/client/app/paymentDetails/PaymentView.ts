import { showNews } from '@/client/ui/notices/showNews';
import type { Page } from '@/client/ui/Page';
import { askPatiently } from '@/client/utils/askPatiently';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import type { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { TicketStatusEnum } from '@/rest/model/enums';
import { pause } from '@/utils/pause';
import { InstallmentsSimpleList } from './InstallmentsSimpleList';
import { awaitsAuthorization, getPaymentOutcome, getTicketOutcome, isLiveTicket } from './outcomes';
import { PaymentActions } from './PaymentActions';
import { PaymentButtons } from './PaymentButtons';
import { PaymentDetailsBox } from './PaymentDetailsBox';
import { PaymentHead } from './PaymentHead';
import type { ShownPayment } from './ShownPayment';

/** How long the old status fades out before the status from a server event is shown, in ms. */
const FADE_TIME = 750;

/** The content of the details page, and how it follows the server's events. */
export class PaymentView {
  readonly content: CredentialStep;
  readonly head: PaymentHead;
  private readonly details: PaymentDetailsBox;
  private readonly buttons: PaymentButtons;

  constructor(
    private readonly page: Page,
    readonly shown: ShownPayment,
    onChanged: (notice: string | null) => void,
  ) {
    const { transaction = {} } = shown;
    const actions = new PaymentActions(page, shown, onChanged);
    this.head = new PaymentHead(shown);
    this.details = new PaymentDetailsBox(shown);
    this.buttons = new PaymentButtons(page, shown, actions);
    this.content = actions.credential.around(
      this.head,
      this.details,
      InstallmentsSimpleList.isWanted(shown) && new InstallmentsSimpleList(transaction, actions),
      this.buttons.menu,
      this.buttons.decisions,
    );
    // Whoever acts on the payment of others still sees whose it is while they confirm.
    if (shown.payerOfOthers) this.content.element.prepend(this.head.element);
    this.showLoadedStatus(transaction);
  }

  async followTicket(ticket: Transaction): Promise<void> {
    if (ticket.ticketNumber !== this.shown.transaction?.ticketNumber) return;
    this.buttons.hideShare();
    await this.fadeTo(ticket);
    this.showTicketStatus(ticket);
    ScriptBridge.refreshScroll(true);
  }

  async followAuthorization(transaction: Transaction): Promise<void> {
    if (transaction.id !== this.shown.transaction?.id) return;
    await this.fadeTo(transaction);
    this.head.showOutcome(getPaymentOutcome(transaction, this.shown.kind));
    this.head.showParties();
    this.details.showAuthorization(transaction);
    shell().navigation.markKeptPagesForUpdate();
    ScriptBridge.refreshScroll(true);
  }

  /**
   * Loads the payment's status again, because an event of the server may have been missed. If the status is the same,
   * nothing is redrawn. Errors aren't shown. An event that arrives before the answer is newer than the answer.
   */
  async catchUp(): Promise<void> {
    const { page, shown } = this;
    const { transaction } = shown;
    const { id = '', ticketNumber = '' } = transaction ?? {};
    const now = await askPatiently(page.createTurn(), () =>
      shown.isUnpaidTicket
        ? TicketsApi.viewTicket({ ticket: ticketNumber })
        : TransactionsApi.viewTransaction({ key: id }),
    );
    if (!now || shown.transaction !== transaction) return;
    const hasChanged = (status: 'ticketStatus' | 'authorizationStatus') =>
      now[status] !== undefined && now[status] !== transaction?.[status];
    if (hasChanged('ticketStatus')) await this.followTicket(now);
    else if (hasChanged('authorizationStatus')) await this.followAuthorization(now);
  }

  private showLoadedStatus(transaction: Transaction): void {
    const { showsTicket, isResult, kind } = this.shown;
    if (showsTicket && isLiveTicket(transaction)) this.head.showQrCode(transaction.ticketNumber ?? '');
    else if (transaction.ticketStatus) this.showTicketStatus(transaction);
    else if (isResult) this.head.showOutcome(getPaymentOutcome(transaction, kind));
  }

  private showTicketStatus(ticket: Transaction): void {
    if (awaitsAuthorization(ticket.transaction)) {
      showNews(message('PAYMENTS.successfulPayment.pending'));
    }
    this.head.showOutcome(getTicketOutcome(ticket));
    this.buttons.hideShare();
    if (ticket.ticketStatus === TicketStatusEnum.PROCESSED) {
      this.buttons.showTicketProcessed();
      this.shown.readPartiesAndAmount();
      this.head.showParties();
    }
    this.details.showTicketStatus(ticket);
    this.details.showPlainTitle();
    shell().navigation.markKeptPagesForUpdate();
  }

  private fadeTo(transaction: Transaction): Promise<void> {
    this.shown.transaction = transaction;
    this.head.fadeOut();
    return this.page.wait(pause(FADE_TIME));
  }
}
