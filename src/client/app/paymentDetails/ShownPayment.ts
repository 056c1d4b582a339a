import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { Parameters } from '@/client/model/Parameters';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { nameMoney } from '@/client/ui/frames/nameMoney';
import { getTransactionAccount, isPaymentRequestKind } from '@/client/utils/compatibility/banking';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { PrintedPayment } from '@/client/utils/print/CommandBuilder';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Account } from '@/rest/model/banking/Account';
import type { Movement, Transaction, Transfer } from '@/rest/model/banking/Transaction';
import { TicketStatusEnum, TransactionKind } from '@/rest/model/enums';
import { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { User } from '@/rest/model/users/User';
import { firstPresent, isBlank } from '@/utils/MobileUtils';
import { awaitsAuthorization, hasMovedMoney, isLiveTicket } from './outcomes';

/** A payment that is processed within this time after its creation counts as processed at once, in ms. */
const AT_ONCE = 500;

/** A fee has no transaction, and a payment that hasn't been made yet has no transfer. */
export interface LoadedPayment {
  readonly transaction?: Transaction;
  readonly transfer?: Transfer;
}

export interface PaymentParty {
  readonly account?: Account | null;
  readonly name?: string;
  readonly user?: User;
}

/** The events about a ticket name only its number. */
const keyOf = ({ ticketNumber, id }: Transaction) => ticketNumber ?? id;

interface Opening {
  readonly anchor: MobilePageAnchor;
  readonly parameters: Parameters;
}

/** What the details page shows, and how it was opened. */
export class ShownPayment {
  transaction: Transaction | undefined;
  transfer: Transfer | undefined;
  kind: TransactionKind | undefined;
  /** Whether the page was opened at the end of a payment flow, to show the result. */
  readonly isResult: boolean;
  readonly isTransferPage: boolean;
  /** Whether the page shows a ticket for somebody to scan. */
  readonly showsTicket: boolean;
  /** Whether the ticket's code is on screen. It goes when somebody has approved the ticket meanwhile. */
  showsCode = false;
  readonly isReceiving: boolean;
  /** The payer, or in a payment request the party that asks for the money. */
  first: PaymentParty = {};
  second: PaymentParty = {};
  amountText = '';

  constructor({ anchor, parameters }: Opening, payment: LoadedPayment) {
    this.update(payment);
    this.isResult = anchor === 'PAYMENT_DETAILS';
    this.isTransferPage = anchor === 'TRANSFER_DETAILS';
    this.showsTicket = parameters.getBoolean('isTicket') && !isBlank(this.transaction?.ticketNumber);
    this.showsCode = this.showsTicket && isLiveTicket(this.transaction);
    this.isReceiving = parameters.getTextOfPage('paymentMode') === PaymentMode.RECEIVE;
  }

  update({ transaction, transfer }: LoadedPayment): void {
    this.transaction = transaction;
    this.transfer = transfer;
    this.kind = transaction?.kind;
    this.showsCode &&= transaction?.ticketStatus === TicketStatusEnum.OPEN;
    const isReversed = isPaymentRequestKind(transaction, transfer);
    this.first = this.readParty(!isReversed);
    this.second = this.readParty(isReversed);
    const amount = JsonHelper.getBigDecimal(this.movement, 'amount')?.abs();
    this.amountText = formatMoney(this.movement.currency, amount);
  }

  /** The payment with what an event says of it, or of the payment inside a ticket. Null if it is about another one. */
  withEvent(event: Transaction): LoadedPayment | null {
    const { transaction = {}, transfer } = this;
    // An event doesn't say who must authorize the payment next.
    const renew = (one: Transaction) => ({ ...one, authorizationLevelData: undefined, ...event });
    if (keyOf(event) === keyOf(transaction)) {
      return { transaction: renew(transaction), transfer: event.transfer ?? transfer };
    }
    const paidWith = transaction.transaction;
    if (!paidWith || keyOf(event) !== keyOf(paidWith)) return null;
    return { transaction: { ...transaction, transaction: renew(paidWith) }, transfer };
  }

  /** The transfer if there is one, otherwise the transaction. */
  get movement(): Movement {
    return this.transfer ?? this.transaction ?? {};
  }

  /** The transaction, unless the page is about only one of its transfers. */
  get ownTransaction(): Transaction | undefined {
    return this.isTransferPage ? undefined : this.transaction;
  }

  get payer(): PaymentParty {
    return this.isPaymentRequest ? this.second : this.first;
  }

  private get payee(): PaymentParty {
    return this.isPaymentRequest ? this.first : this.second;
  }

  /** Whether both accounts have the same owner. */
  get isSelf(): boolean {
    const owner = this.first.user?.id;
    return !isBlank(owner) && owner === this.second.user?.id;
  }

  /** Whether the payment was processed when it was submitted, so that a single date tells both. */
  get isProcessedAtOnce(): boolean {
    const { movement, transaction, transfer } = this;
    const processDate = DateTime.read(transfer ? transfer.date : transaction?.processDate);
    return DateTime.read(movement.date)?.copy().addMillis(AT_ONCE).compareTo(processDate) === 1;
  }

  /** What is printed: the same payment, parties and amount as on the page. */
  get receipt(): PrintedPayment {
    const { transaction = {}, transfer, ownTransaction, isPaymentRequest, payer, payee } = this;
    const { by, receivedBy, customValues, description } = transaction;
    return {
      ...(ownTransaction ?? { by, receivedBy, customValues }),
      ...transfer,
      description: firstPresent(transfer?.description, description),
      from: payer.account ?? undefined,
      fromName: payer.name,
      to: payee.account ?? undefined,
      toName: payee.name,
      isUnpaid: !isPaymentRequest && !hasMovedMoney(this),
      isProcessedLater: !this.isProcessedAtOnce,
    };
  }

  get isPaymentRequest(): boolean {
    return this.kind === TransactionKind.PAYMENT_REQUEST;
  }

  get isScheduled(): boolean {
    return !this.isTransferPage && this.kind === TransactionKind.SCHEDULED_PAYMENT;
  }

  get isRecurring(): boolean {
    return !this.isTransferPage && this.kind === TransactionKind.RECURRING_PAYMENT;
  }

  get isUnpaidTicket(): boolean {
    const { ticketNumber, ticketStatus } = this.transaction ?? {};
    return !isBlank(ticketNumber) && ticketStatus !== TicketStatusEnum.PROCESSED;
  }

  /** Whether the user may be waiting for somebody to pay the ticket, or to authorize the payment. */
  get isPending(): boolean {
    return isLiveTicket(this.transaction) || awaitsAuthorization(this.transaction);
  }

  get isFirstMe(): boolean {
    const key = EntityHelper.getUserKey(this.first.user);
    return key !== null && (key === Configuration.getCurrentUser()?.id || key === getAccountOwner()?.id);
  }

  get isSecondMe(): boolean {
    return isAccountOwner(this.second.user);
  }

  /** Whose money moves, for users who act on a payment between others, as brokers do. Null if they take part in it. */
  get payerOfOthers(): PaymentParty | null {
    return this.isFirstMe || this.isSecondMe ? null : this.payer;
  }

  /** Names the payment, or a part of it with another amount, in notices on other pages. */
  getName(amount = this.amountText): string {
    const { isPaymentRequest, isSelf, payerOfOthers, payer, payee } = this;
    const isIncoming = isPaymentRequest ? this.isFirstMe : this.isSecondMe;
    return nameMoney(amount, {
      from: isIncoming || payerOfOthers ? this.nameParty(payer) : null,
      to: isIncoming && !isSelf ? null : this.nameParty(payee),
    });
  }

  private nameParty({ name, user, account }: PaymentParty): string {
    return firstPresent(
      name,
      this.isSelf ? null : user && formatter().formatDisplayName(user),
      this.transaction?.toPrincipalValue,
      account?.type?.name,
    );
  }

  private readParty(isFrom: boolean): PaymentParty {
    const { transaction, transfer } = this;
    const account = transfer ? transfer[isFrom ? 'from' : 'to'] : getTransactionAccount(transaction, isFrom);
    return { account, user: account?.user, name: isFrom ? transaction?.fromName : transaction?.toName };
  }
}

/** The current user, or for an operator the member whom the operator works for. */
export function getAccountOwner(): User | null {
  const user = Configuration.getCurrentUser();
  return user?.user ?? user;
}

export function isAccountOwner(user: User | undefined): boolean {
  return !isBlank(user?.id) && user?.id === getAccountOwner()?.id;
}
