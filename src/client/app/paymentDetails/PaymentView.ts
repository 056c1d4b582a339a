import type { Page } from '@/client/ui/Page';
import { askPatiently } from '@/client/utils/askPatiently';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import type { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import { column } from '@/client/widgets/forms/column';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { pause } from '@/utils/pause';
import { InstallmentsSimpleList } from './InstallmentsSimpleList';
import { getPaymentOutcome, getTicketOutcome, isOutdated } from './outcomes';
import { PaymentActions } from './PaymentActions';
import { PaymentButtons } from './PaymentButtons';
import { PaymentDetailsBox } from './PaymentDetailsBox';
import { PaymentHead } from './PaymentHead';
import type { PaymentLoader } from './PaymentLoader';
import type { LoadedPayment, ShownPayment } from './ShownPayment';

/** How long the old status fades out before the status from a server event is shown, in ms. */
const FADE_TIME = 750;

/** The content of the details page, and how it follows what others do with the payment. */
export class PaymentView {
  readonly content: CredentialStep;
  readonly head: PaymentHead;
  /** The payment as an event has told it. While the old status fades out, the page doesn't show it yet. */
  news: LoadedPayment = {};
  private readonly actions: PaymentActions;
  private readonly question = this.page.createTurn();
  private fading = Promise.resolve();
  private body = column();

  constructor(
    private readonly page: Page,
    private readonly loader: PaymentLoader,
    readonly shown: ShownPayment,
    onChanged: (notice: string | null) => void,
  ) {
    this.actions = new PaymentActions(page, shown, onChanged);
    this.head = new PaymentHead(shown);
    this.content = this.actions.credential.around(this.head, this.body);
    // Whoever acts on the payment of others still sees whose it is while they confirm.
    if (shown.payerOfOthers) this.content.element.prepend(this.head.element);
    this.draw();
  }

  /** Shows what the event says after a fade, and all else as soon as it is loaded. */
  async follow(event: Transaction): Promise<void> {
    const told = this.shown.withEvent(event);
    if (!told) return;
    this.news = told;
    this.head.fadeOut();
    this.fading = pause(FADE_TIME);
    void this.catchUp();
    await this.page.createTurn().wait(this.fading);
    this.show(told);
  }

  /** Loads the payment again, because an event only tells that it has changed, and may be missed. Errors aren't shown. */
  async catchUp(): Promise<void> {
    const { shown, question } = this;
    const now = await askPatiently(question.renew(), async () => {
      const answer = await this.loader.load(question);
      await question.wait(this.fading);
      if (isOutdated(answer, shown)) throw new Error('The server lags behind its event');
      return answer;
    });
    const { transaction, transfer } = shown;
    if (now && JSON.stringify(now) !== JSON.stringify({ transaction, transfer })) this.show(now);
  }

  private show(payment: LoadedPayment): void {
    const { outcome } = this.head;
    this.shown.update(payment);
    this.draw(true);
    this.page.callPageHandler();
    ScriptBridge.refreshScroll(this.head.outcome !== outcome && !this.content.isAsking());
  }

  /** Leaves the form for a credential as it is, with what the user has typed. */
  private draw(isNews = false): void {
    const { page, shown, actions, head } = this;
    const { transaction = {}, kind, isResult } = shown;
    const { ticketStatus, ticketNumber = '' } = transaction;
    const { menu, decisions } = new PaymentButtons(page, shown, actions);
    const parts = InstallmentsSimpleList.isWanted(shown) && new InstallmentsSimpleList(transaction, actions);
    const body = column(new PaymentDetailsBox(shown), parts, menu, decisions);
    const { activeElement } = document;
    const used = this.body.contains(activeElement) ? activeElement?.id : null;
    this.body.replaceWith(body);
    this.body = body;
    // Who works by keyboard or screen reader keeps the place.
    if (used) document.getElementById(used)?.focus({ preventScroll: true });
    head.showParties();
    if (shown.showsCode) {
      head.showQrCode(ticketNumber);
      return;
    }
    if (ticketStatus) head.showOutcome(getTicketOutcome(transaction));
    else if (isResult || isNews) head.showOutcome(getPaymentOutcome(transaction, kind));
    if (ticketStatus || isNews) shell().navigation.markKeptPagesForUpdate();
  }
}
