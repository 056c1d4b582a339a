import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import type { Parameters } from '@/client/model/Parameters';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Account } from '@/rest/model/banking/Account';
import type { Movement, Transaction, Transfer } from '@/rest/model/banking/Transaction';
import { TicketStatusEnum, TransactionKind } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { User } from '@/rest/model/users/User';
import { isBlank } from '@/utils/MobileUtils';

/** A fee has no transaction, and what hasn't been paid has no transfer. */
export interface LoadedPayment {
  readonly transaction?: Transaction;
  readonly transfer?: Transfer;
}

export interface PaymentParty {
  readonly account?: Account | null;
  readonly name?: string;
  readonly user?: User;
}

interface Opening {
  readonly anchor: MobilePageAnchor;
  readonly parameters: Parameters;
}

/** What the details page shows, and how it was opened. */
export class ShownPayment {
  /** An event of the server replaces it; the transfer stays the one that was loaded. */
  transaction: Transaction | undefined;
  readonly transfer: Transfer | undefined;
  readonly kind: TransactionKind | undefined;
  /** The end of a payment's flow. */
  readonly isResult: boolean;
  readonly isTransferPage: boolean;
  /** A ticket to be scanned. */
  readonly showsTicket: boolean;
  /** Between the user's own accounts. */
  readonly isSelf: boolean;
  readonly isReceiving: boolean;
  /** Who pays; in a request, who asks. */
  first: PaymentParty = {};
  second: PaymentParty = {};
  amountText = '';

  constructor({ anchor, parameters }: Opening, { transaction, transfer }: LoadedPayment) {
    this.transaction = transaction;
    this.transfer = transfer;
    this.kind = transaction?.kind;
    this.isResult = anchor === 'PAYMENT_DETAILS';
    this.isTransferPage = anchor === 'TRANSFER_DETAILS';
    this.showsTicket = parameters.getBoolean('isTicket') && !isBlank(transaction?.ticketNumber);
    this.isSelf = parameters.getBoolean('isSelf');
    this.isReceiving = parameters.getTextOfPage('paymentMode') === PaymentMode.RECEIVE;
    this.readPartiesAndAmount();
  }

  /** The transfer where there is one. */
  get movement(): Movement {
    return this.transfer ?? this.transaction ?? {};
  }

  /** The transaction, unless the page is about only one of its transfers. */
  get ownTransaction(): Transaction | undefined {
    return this.isTransferPage ? undefined : this.transaction;
  }

  /** What is printed. */
  get receipt(): Transaction {
    return this.transaction ?? this.movement;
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

  get isFirstMe(): boolean {
    const key = EntityHelper.getUserKey(this.first.user);
    return key !== null && (key === Configuration.getCurrentUser()?.id || key === getAccountOwner()?.id);
  }

  get isSecondMe(): boolean {
    return isAccountOwner(this.second.user);
  }

  /** Once more when a ticket is paid: only then its payer is known. */
  readPartiesAndAmount(): void {
    const isReversed = CompatibilityHelper.isPaymentRequestKind(this.transaction, this.transfer);
    this.first = this.readParty(!isReversed);
    this.second = this.readParty(isReversed);
    const amount = JsonHelper.getBigDecimal(this.movement, 'amount')?.abs();
    this.amountText = formatMoney(this.movement.currency, amount);
  }

  private readParty(isFrom: boolean): PaymentParty {
    const { transaction, transfer } = this;
    const account = transfer
      ? transfer[isFrom ? 'from' : 'to']
      : CompatibilityHelper.getTransactionAccount(transaction, isFrom);
    return { account, user: account?.user, name: isFrom ? transaction?.fromName : transaction?.toName };
  }
}

/** The current user; for an operator the one whom he works for. */
export function getAccountOwner(): User | null {
  const user = Configuration.getCurrentUser();
  return user?.user ?? user;
}

export function isAccountOwner(user: User | undefined): boolean {
  return !isBlank(user?.id) && user?.id === getAccountOwner()?.id;
}
