/*
 * Carries out the changes to a shown payment, from the first question to the notice at the end.
 * The public methods describe a change as a Change object; most pass it to ask, which goes on to
 * send once the user agrees. There the credential step supplies the confirmation password,
 * moveMoney makes the call, and onChanged tells the owner of this object. Actions on payment
 * requests and external payments take another path: openConfirmation hands the data to a separate
 * page. If a call meets trouble, findObstacle can look up whether the plan or installment has
 * meanwhile ended in another way.
 */
import { paymentToConfirm } from '@/client/app/payments/paymentToConfirm';
import { CircleStatus } from '@/client/model/CircleStatus';
import { PaymentAction } from '@/client/model/payments/PaymentAction';
import { moveMoney } from '@/client/ui/frames/moveMoney';
import { showOutcome, showUnknownOutcome } from '@/client/ui/frames/showOutcome';
import type { Page } from '@/client/ui/Page';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { shell } from '@/client/utils/shell';
import { getStatusLine } from '@/client/utils/text/paymentStatusTexts';
import { message } from '@/client/utils/text/TranslationHelper';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import { TextAreaPopup } from '@/client/widgets/popups/TextAreaPopup';
import { InstallmentsApi } from '@/rest/api/banking/InstallmentsApi';
import { PaymentRequestsApi } from '@/rest/api/banking/PaymentRequestsApi';
import { RecurringPaymentsApi } from '@/rest/api/banking/RecurringPaymentsApi';
import { ScheduledPaymentsApi } from '@/rest/api/banking/ScheduledPaymentsApi';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import { TransfersApi } from '@/rest/api/banking/TransfersApi';
import type { Call } from '@/rest/ask';
import { isOlderThan } from '@/rest/isOlderThan';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { Installment } from '@/rest/model/banking/Transaction';
import { InstallmentStatusEnum, ScheduledPaymentStatusEnum, TransactionKind } from '@/rest/model/enums';
import { nameOf } from '@/rest/model/enums/serverEnum';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { InstallmentCommands } from './InstallmentViewRow';
import { describeParties } from './PaymentHead';
import type { ShownPayment } from './ShownPayment';

/**
 * The operation of each button, by the key of the button's text. The same key with "Message" at its end names the
 * question before the change, and with "Done" the notice after it.
 */
const PLAN_CHANGES = {
  'PAYMENTS.blockScheduling': ScheduledPaymentsApi.blockScheduledPayment,
  'PAYMENTS.unblockScheduling': ScheduledPaymentsApi.unblockScheduledPayment,
  'PAYMENTS.cancelScheduled': ScheduledPaymentsApi.cancelScheduledPayment,
  'PAYMENTS.settleScheduled': ScheduledPaymentsApi.settleScheduledPayment,
  'PAYMENTS.blockRecurring': RecurringPaymentsApi.blockRecurringPayment,
  'PAYMENTS.unblockRecurring': RecurringPaymentsApi.unblockRecurringPayment,
  'PAYMENTS.cancelRecurring': RecurringPaymentsApi.cancelRecurringPayment,
} as const;

/**
 * Taken from the table's keys, so a button can only name a change that has an operation here.
 */
export type PlanChange = keyof typeof PLAN_CHANGES;

const { PROCESSED, SETTLED, CANCELED } = InstallmentStatusEnum;

/** The calls that end a plan or an installment, by the status that it gets. */
const ENDS: Readonly<Partial<Record<string, readonly unknown[]>>> = {
  [PROCESSED]: [InstallmentsApi.processInstallment],
  [SETTLED]: [InstallmentsApi.settleInstallment, ScheduledPaymentsApi.settleScheduledPayment],
  [CANCELED]: [ScheduledPaymentsApi.cancelScheduledPayment, RecurringPaymentsApi.cancelRecurringPayment],
  // A plan is closed with its last installment.
  [ScheduledPaymentStatusEnum.CLOSED]: [
    InstallmentsApi.processInstallment,
    InstallmentsApi.settleInstallment,
    ScheduledPaymentsApi.settleScheduledPayment,
  ],
};

/**
 * Describes a change completely before the question is asked, so that send needs nothing else from
 * the method that started it.
 */
interface Change {
  readonly call: Call<{ key: string; confirmationPassword: string | null; body?: string }, unknown>;
  /**
   * The id of the plan, installment or transfer that the call works on. If it is undefined, send
   * uses an empty string.
   */
  readonly key: string | undefined;
  /**
   * The text typed for a chargeback. The other changes leave it out.
   */
  readonly body?: string;
  /** The notice to show when the change has succeeded. */
  readonly done: string;
  /** The amount to show if the outcome stays unknown, such as an installment's. By default, the payment's amount. */
  readonly amount?: string;
}

/**
 * Everything that changes a transaction: first a question, then the credential if one is required, then the request.
 */
export class PaymentActions implements InstallmentCommands {
  /**
   * Shared by the changes of this object, and also passed to the functions that show the outcome.
   */
  readonly credential = new CredentialStep({ enterHere: true });

  constructor(
    private readonly page: Page,
    private readonly shown: ShownPayment,
    private readonly onChanged: (notice: string | null) => void,
  ) {}

  /**
   * For example, 'PAYMENTS.blockRecurring' asks with 'PAYMENTS.blockRecurringMessage', calls
   * blockRecurringPayment with the transaction's id, and reports with
   * 'PAYMENTS.blockRecurringDone'. A new entry in the table therefore needs all three texts.
   */
  changePlan(name: PlanChange): void {
    const key = this.shown.transaction?.id;
    this.ask(message(`${name}Message`), { call: PLAN_CHANGES[name], key, done: message(`${name}Done`) });
  }

  /** Processes the only installment of a scheduled payment. */
  processScheduled({ id }: Installment): void {
    const done = message('PAYMENTS.processScheduledDone');
    this.ask(message('PAYMENTS.processScheduledMessage'), {
      call: InstallmentsApi.processInstallment,
      key: id,
      done,
    });
  }

  /**
   * Passes the installment's own amount, because the default in send is the amount of the whole
   * payment.
   */
  processInstallment({ id, number, amount }: Installment): void {
    const name = this.shown.isRecurring ? 'PAYMENTS.processOccurrence' : 'PAYMENTS.processInstallment';
    const done = message(`${name}Done`);
    this.ask(message(`${name}Message`, number ?? ''), {
      call: InstallmentsApi.processInstallment,
      key: id,
      done,
      amount: this.format(amount),
    });
  }

  settleInstallment({ id, number, amount }: Installment): void {
    const done = message('PAYMENTS.settleInstallmentDone');
    this.ask(message('PAYMENTS.settleInstallmentMessage', number ?? ''), {
      call: InstallmentsApi.settleInstallment,
      key: id,
      done,
      amount: this.format(amount),
    });
  }

  chargeback(): void {
    const question = message('PAYMENTS.chargebackTransferMessage');
    const done = message('PAYMENTS.chargebackTransferDone');
    const change = { call: TransfersApi.chargebackTransfer, key: this.shown.transfer?.id, done };
    // Before version 17.0 a plain question is asked and no description is sent. From then on the
    // popup takes the place of the question, which is why its text goes straight to send and not
    // through ask.
    if (isOlderThan(17, 0)) {
      this.ask(question, change);
      return;
    }
    new TextAreaPopup({
      title: question,
      placeholder: message('PAYMENTS.description'),
      submitLabel: message(this.confirmationInput ? 'UI.continue' : 'UI.submit'),
      onSubmit: (body) => this.send({ ...change, body }),
    }).setVisible(true);
  }

  /**
   * Opens the page on which the user confirms an action on a payment request or an external payment.
   * @param action null to change the expiration date
   */
  async openConfirmation(action: PaymentAction | null): Promise<void> {
    const { transaction = {}, kind } = this.shown;
    const { id = '', currency, type: paymentType, confirmationPasswordInput } = transaction;
    // Set only when the user acts for another payer. It is a function, so the parties are
    // described when the confirmation asks for them.
    const describeOthers = this.shown.payerOfOthers && (() => describeParties(this.shown));
    const about = { transaction, name: this.shown.getName(), currency, paymentType, describeOthers };
    // Cancelling and changing the date need no preview, so the credential known from the
    // transaction is handed over directly. The other actions load a preview first; if that fails,
    // the error leaves this method before anything is handed over or opened.
    if (action === null || action === PaymentAction.CANCEL) {
      paymentToConfirm.give({ ...about, confirmationPasswordInput });
    } else {
      const preview = await this.page.load(PaymentRequestsApi.previewPaymentRequest, { key: id });
      const processDate = JsonHelper.getDateTime(transaction, 'processDate');
      paymentToConfirm.give({ ...about, preview, processDate });
    }
    // Comes after the hand-over, so the data is in place when the page opens.
    shell().navigation.open('CONFIRM_PAYMENT', {
      kind: nameOf(TransactionKind, kind),
      transactionId: id,
      paymentAction: nameOf(PaymentAction, action),
    });
  }

  /**
   * The transaction's credential comes first, and the transfer's is used when the transaction has
   * none.
   */
  private get confirmationInput(): PasswordInput | undefined {
    const { transaction, transfer } = this.shown;
    return transaction?.confirmationPasswordInput ?? transfer?.confirmationPasswordInput;
  }

  private format(amount: string | undefined): string {
    return formatMoney(this.shown.movement.currency, amount);
  }

  private ask(question: string, change: Change): void {
    shell().notices.confirm(
      question,
      () => this.send(change),
      null,
      message('UI.continue'),
      message('UI.cancel'),
    );
  }

  /**
   * Asks for the credential, makes the call and shows the outcome. The amount falls back to the
   * payment's own when the change names none, and the same amount goes into the name and the
   * outcome, so the two agree.
   */
  private send({ call, key = '', body, done, amount = this.shown.amountText }: Change): void {
    const { page, credential } = this;
    // Passes null because this only leads to the transaction, with no notice to show. After a
    // success, onChanged gets the text of done instead.
    const next = { key: 'PAYMENTS.viewTransaction', onTap: () => this.onChanged(null) } as const;
    const leave = () => page.getBackAction()?.();
    const name = this.shown.getName(amount);
    // Without another payer the empty object leaves both party and payer undefined.
    const { party, payer } = this.shown.payerOfOthers ? describeParties(this.shown) : {};
    const outcome = { amount, party, payer, name, next, leave };
    const onUnknown = () => showUnknownOutcome(page, credential, outcome);
    credential.run(this.confirmationInput, async (confirmationPassword) => {
      const parameters = { key, confirmationPassword, body };
      const findObstacle = () => this.findObstacle(call, key);
      // The lines below run only if this resolves, so an error or an unknown outcome that is
      // thrown never shows up as accepted.
      await moveMoney(page, call, parameters, { isOnce: true, findObstacle, onUnknown });
      showOutcome(page, credential, { ...outcome, status: CircleStatus.ACCEPTED, title: done });
      this.onChanged(done);
    });
  }

  /** Tells how somebody else has ended the plan or the installment, unless this change may have done that. */
  private async findObstacle(call: Change['call'], key: string): Promise<string | null> {
    const { transaction } = this.shown;
    // A chargeback ends neither a plan nor an installment, and without a transaction id there is
    // nothing to look up.
    if (!transaction?.id || call === TransfersApi.chargebackTransfer) return null;
    // Loaded anew, since the transaction in shown dates from before the change.
    const now = await TransactionsApi.viewTransaction({ key: transaction.id });
    // The key is the id of an installment or occurrence, or that of the whole plan, for which no
    // part is found.
    const part = [...(now.installments ?? []), ...(now.occurrences ?? [])].find(({ id }) => id === key);
    // For a single part, the transaction is presented as an open plan with just that part, so that
    // the line tells the part's status and not the plan's.
    const { label, text, status } = getStatusLine(
      part ? { ...now, scheduledPaymentStatus: 'open', installments: [part] } : now,
    );
    // Say the user cancels a scheduled payment. If it is now settled, the cancelling call isn't
    // among those for SETTLED, so somebody else ended it and the text is returned. If it is now
    // canceled, this very call may have done so, and the result is null. A status without an entry
    // also gives null.
    const calls = ENDS[status ?? ''];
    return calls && !calls.includes(call) ? `${message(label)}: ${text}` : null;
  }
}
