/*
 * Builds the rows of a payment's details, top to bottom, in one pass through the constructor.
 * Nearly all of them go through addLine, which leaves out a row when its value comes to nothing,
 * so callers pass false, null or undefined instead of testing first. The order of the calls is the
 * order on screen. Values are read from the ShownPayment once and not watched: PaymentView.draw
 * makes a new box whenever the payment has been updated.
 */
import { getARate, getDRate } from '@/client/utils/compatibility/banking';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay, formatMoment } from '@/client/utils/format/serverDates';
import { shell } from '@/client/utils/shell';
import { TransactionAuthorizationStatusEnumTranslationHandler } from '@/client/utils/text/bankingTranslationHandlers';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { getStatusLine, getTicketStatusText } from '@/client/utils/text/paymentStatusTexts';
import { lookUp, message } from '@/client/utils/text/TranslationHelper';
import { createPart, type Part } from '@/client/widgets/core/parts';
import { AccountWithNumberPanel } from '@/client/widgets/display/AccountWithNumberPanel';
import { createCopyable } from '@/client/widgets/display/createCopyable';
import { createStatus } from '@/client/widgets/display/status/createStatus';
import { createStatusChip } from '@/client/widgets/display/status/createStatusChip';
import { toneOfStatus } from '@/client/widgets/display/status/toneOfStatus';
import { EntityLinkField } from '@/client/widgets/fields/text/EntityLinkField';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import type { Transaction } from '@/rest/model/banking/Transaction';
import { PaymentRequestSchedulingEnum, VoucherTransactionKind } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { User } from '@/rest/model/users/User';
import { firstPresent, isBlank, isZero } from '@/utils/MobileUtils';
import { awaitsAuthorization, getTicketOutcome } from './outcomes';
import { getAccountOwner, type ShownPayment } from './ShownPayment';

/** One line for each thing that is known about a payment. */
export class PaymentDetailsBox extends DetailsBox {
  constructor(private readonly shown: ShownPayment) {
    // The title is chosen from the parameter, since this.shown is only set once super has
    // returned; the helpers called below may use this.shown.
    super({ title: message(shown.showsCode ? 'TICKETS.scanToMakePayment' : 'PAYMENTS.paymentDetails') });
    // The empty defaults let a payment without a transaction pass through the same calls: each
    // field is then undefined. The transfer has no default, so it is read with ?. or handed on as
    // it is.
    const { movement, transaction = {}, ownTransaction = {}, transfer, showsTicket } = shown;
    const owner = getAccountOwner();
    this.addAuthorization(ownTransaction);
    this.addStatus(ownTransaction);
    this.addLine('PAYMENTS.transactionNumber', createCopyable(movement.transactionNumber));
    this.addLine('PAYMENTS.amount', shown.amountText);
    // Holds false unless isSelf is set, so the paying account gets a row only for payments within
    // the user's own accounts.
    const payingAccount = shown.isSelf && shown.payer.account;
    this.addLine('PAYMENTS.fromAccount', payingAccount && new AccountWithNumberPanel(payingAccount));
    this.addLine('TICKETS.to', showsTicket && owner && new ProfileLink(owner));
    // The two conditions are tested separately, so a payment with both flags gets both groups of
    // rows.
    if (shown.isRecurring) this.addRecurrence(transaction);
    if (shown.isScheduled) this.addDue(transaction);
    this.addLine('PAYMENTS.performedBy', !showsTicket && this.linkThirdParty(transaction.by));
    this.addLine('PAYMENTS.receivedBy', this.linkThirdParty(transaction.receivedBy));
    this.addDates();
    this.addTerms(ownTransaction);
    // A ticket gets a status row where other payments name their type. Its status comes from
    // getTicketOutcome, which PaymentView also uses for the head, so the two agree.
    if (showsTicket) {
      const status = createStatus(getTicketStatusText(transaction), getTicketOutcome(transaction).status);
      this.addLine('TICKETS.status', status);
    } else this.addLine('PAYMENTS.paymentType', movement.type?.name);
    this.addLine('PAYMENTS.comments', ownTransaction.comments);
    this.addLine('PAYMENTS.expirationComments', ownTransaction.changeExpirationDateComments);
    this.addLine('PAYMENTS.D.rateForTransfer', formatter().formatDays(getDRate(transfer)));
    this.addLine('PAYMENTS.A.rateForTransfer', formatter().formatDays(getARate(transfer)));
    this.addVoucher(transaction);
    this.addLine('TRANSACTIONS.channel', transaction.channel?.name);
    this.addCustomValues(transaction.customValues);
    // The transfer's description goes before the transaction's, which is used only if the transfer
    // has none.
    this.addNote(createCopyable(firstPresent(transfer?.description, transaction.description)));
  }

  private addLine(label: PlainKey, part: Part): HTMLElement | null {
    // The part is built before the label is looked up: if nothing comes of it, null is returned
    // and no row is added.
    const value = createPart('', part);
    return value && this.addWidgetRow(lookUp(label), value);
  }

  private addAuthorization(transaction: Transaction): void {
    const handler = TransactionAuthorizationStatusEnumTranslationHandler;
    this.addLine('PAYMENTS.authStatus', createStatusChip(handler, transaction.authorizationStatus));
    // The formatter is asked only if authorization is awaited; otherwise the value is false and
    // the row is dropped.
    const awaited = awaitsAuthorization(transaction) && formatter().formatAwaitingAuthorization(transaction);
    this.addLine('PAYMENTS.awaitingAuthorizationBy', awaited);
  }

  private addStatus(transaction: Transaction): void {
    const { label, text, status } = getStatusLine(transaction);
    this.addLine(label, createStatus(text, toneOfStatus(status)));
  }

  private addRecurrence({
    occurrencesCount: count,
    occurrenceInterval,
    nextOccurrenceDate,
  }: Transaction): void {
    // The loose comparison covers both null and undefined, which mean repeating until someone
    // stops it. A count of 3 gives the text with the number 3, and a count of 0 would also be
    // shown as a number.
    const until =
      count == null
        ? message('PAYMENTS.repeatUntil.MANUAL')
        : message('PAYMENTS.repeatUntil.NUMBER_OF_OCCURRENCES', count);
    this.addLine('PAYMENTS.repeatUntil', until);
    this.addLine('PAYMENTS.occurrenceInterval', formatter().formatTimeInterval(occurrenceInterval));
    this.addLine('PAYMENTS.nextOccurrence', formatDay(nextOccurrenceDate));
  }

  private addDue(transaction: Transaction): void {
    const { currency, installments } = transaction;
    const due = JsonHelper.getBigDecimal(transaction, 'dueAmount');
    // A missing amount and an amount of zero both leave the row out.
    this.addLine('PAYMENTS.dueAmount', due && !isZero(due) && formatMoney(currency, due));
    // A single due date makes sense only for exactly one installment. With three installments, or
    // with no list at all, the comparison is false and the row is dropped.
    this.addLine('PAYMENTS.dueDate', installments?.length === 1 && formatDay(installments[0]?.dueDate));
  }

  /** Null if the user is one of the payment's two parties. */
  private linkThirdParty(user: User | undefined): ProfileLink | null {
    const { first, second } = this.shown;
    // People are compared by the name on display, not by id. The first result belongs to the user
    // in question, the rest to the two parties: for a user shown as A and parties A and B, name is
    // A, parties is [A, B], and no link is made.
    const [name, ...parties] = [user, first.user, second.user].map((one) =>
      formatter().formatDisplayName(one),
    );
    // A user whose name is missing or blank gets no link either, as there would be nothing to read
    // or tap.
    return user && name && !isBlank(name) && !parties.includes(name) ? new ProfileLink(user) : null;
  }

  private addDates(): void {
    const { movement, transaction, showsTicket, isProcessedAtOnce } = this.shown;
    // One date is enough for a payment processed at once; otherwise submission and processing get
    // a row each, and the second is left out while there is no process date to format.
    if (isProcessedAtOnce) {
      this.addLine('PAYMENTS.date', formatMoment(movement.date));
      return;
    }
    this.addLine(showsTicket ? 'TICKETS.createdAt' : 'PAYMENTS.submissionDate', formatMoment(movement.date));
    this.addLine('PAYMENTS.processDate', formatMoment(transaction?.processDate));
  }

  /** Shows until when the payment can be made, and whether a payment request is paid in installments or repeatedly. */
  private addTerms(transaction: Transaction): void {
    const {
      expirationDate,
      installmentsCount,
      firstInstallmentIsImmediate,
      occurrencesCount: count,
    } = transaction;
    this.addLine('PAYMENTS.expirationDate', formatMoment(expirationDate));
    if (CompatibilityHelper.isScheduledRequest(transaction)) {
      this.addLine('PAYMENTS.installmentCount', formatter().formatInteger(installmentsCount));
      // An absent flag counts as false here, so a scheduled request states an answer either way
      // instead of dropping the row.
      this.addLine(
        'PAYMENTS.firstInstallmentIsImmediate',
        formatter().formatBoolean(firstInstallmentIsImmediate === true),
      );
    }
    if (transaction.scheduling === PaymentRequestSchedulingEnum.RECURRING) {
      // As in addRecurrence, no count means that payments go on until cancelled, but the texts are
      // those of a request. A count of 12 gives the text with the number 12.
      const until =
        count == null
          ? message('PAYMENTS.processUntilCancel')
          : message('PAYMENTS.processUntilNumber', count);
      this.addLine('PAYMENTS.processUntil', until);
    }
  }

  private addVoucher({ voucherTransaction }: Transaction): void {
    if (!voucherTransaction) return;
    const { kind, voucherId, token, type } = voucherTransaction;
    // Runs only on a tap, and opens the voucher by its id, which is why the link below is made
    // only if there is an id.
    const onTap = () => shell().navigation.open('VOUCHER_DETAILS', { id: voucherId });
    // Any kind other than REDEEM, even a missing one, is labelled as a top-up. With both id and
    // token the token becomes a link; with a token alone it is plain text; without a token there
    // is no link.
    this.addLine(
      kind === VoucherTransactionKind.REDEEM ? 'TRANSACTIONS.voucherRedeem' : 'TRANSACTIONS.voucherTopup',
      voucherId && token ? new EntityLinkField([{ name: token }], { onTap }) : token,
    );
    this.addLine('VOUCHERS.title', type?.voucherTitle);
  }
}
