/*
 * Moves money between accounts and keeps balances, histories and reservations in step. A payment
 * passes through `check`, `book` and `announce` in that order, so a refusal comes before any
 * change. `book` alone skips the limits, but still needs a valid amount and a payment type that
 * fits both accounts. It updates both balances, both histories and the map of transfers together;
 * changing one of them elsewhere would break their agreement. The lists of currencies and types
 * start empty and have to be filled before accounts are opened and payments made.
 */
import type { PaymentErrorCode } from '@/rest/model/enums';
import { Decimal } from '@/utils/Decimal';
import { found, PaymentRefusal } from '../http/refusals';
import { invalid, Validation } from '../http/Validation';
import {
  availableOn,
  type LedgerAccount,
  type LedgerAccountType,
  type LedgerCurrency,
  type LedgerTransfer,
  type PaymentOrder,
  type PaymentType,
  type Reservation,
  sumOfAmounts,
} from './accounts';
import type { Bank } from './Bank';
import { daysAgo } from './dates';
import type { Member } from './Members';
import { findByKey, getByKey } from './search';
import { currencyView, formatAmount } from './views';

/** All money of the bank. Whatever leaves one account arrives in another. */
export class Ledger {
  readonly currencies: LedgerCurrency[] = [];
  readonly accountTypes: LedgerAccountType[] = [];
  readonly paymentTypes: PaymentType[] = [];
  readonly accounts: LedgerAccount[] = [];
  /** By id, in the order in which they were booked. */
  readonly transfers = new Map<string, LedgerTransfer>();
  /**
   * The reservations still in force, compared by identity: a copy with the same account and amount
   * doesn't count. The `reserved` of an account is the sum of its entries here.
   */
  private readonly reservations = new Set<Reservation>();

  constructor(private readonly bank: Bank) {}

  openAccount(owner: Member | null, type: LedgerAccountType): LedgerAccount {
    const { currency, creditLimit, upperLimit } = type;
    const zero = Decimal.ZERO.setScale(currency.decimalDigits);
    // The limits are copied, so a new limit on the type doesn't reach accounts that are already
    // open. The number depends on how many accounts exist: the first gets 20410000, the third
    // 20410274.
    const account: LedgerAccount = {
      id: this.bank.nextId(),
      number: String(20_410_000 + this.accounts.length * 137),
      owner,
      type,
      currency,
      creditLimit,
      upperLimit,
      balance: zero,
      reserved: zero,
      transfers: [],
    };
    this.accounts.push(account);
    return account;
  }

  /** Opens the accounts that every member has. */
  openAccounts(member: Member): void {
    for (const type of this.accountTypes) if (type.isForMembers) this.openAccount(member, type);
  }

  accountsOf(owner: Member | null): LedgerAccount[] {
    return this.accounts.filter((account) => account.owner === owner);
  }

  /**
   * Finds an account by its id, or by the id or internal name of its type or currency. Without a key it is the owner's
   * first account. Throws a 404 when there is none.
   */
  account(owner: Member | null, key?: string): LedgerAccount {
    // A currency's key fits each of the owner's accounts in that currency; the one opened first
    // wins.
    const isMeant = ({ id, type, currency }: LedgerAccount) => id === key || findByKey([type, currency], key);
    return found(
      this.accountsOf(owner).find((account) => key === undefined || isMeant(account)),
      'AccountType',
    );
  }

  paymentType(key: string | null | undefined): PaymentType {
    return getByKey(this.paymentTypes, key, 'TransferType');
  }

  /** The types of payments that the payer can make to the payee. */
  typesBetween(payer: Member | null, payee: Member | null): PaymentType[] {
    // A hidden account is not offered for paying, but it can still receive.
    const paying = this.accountsOf(payer).flatMap(({ type, isHidden }) => (isHidden ? [] : [type]));
    const receiving = this.accountsOf(payee).map(({ type }) => type);
    return this.paymentTypes.filter(
      ({ from, to, isBetweenOwnAccounts = false }) =>
        paying.includes(from) && receiving.includes(to) && isBetweenOwnAccounts === (payer === payee),
    );
  }

  /** Refuses what `pay` would refuse, and moves no money. */
  check(order: PaymentOrder): void {
    const { from, to, reservation } = order;
    const { amount, type } = this.read(order);
    const { maxAmount, maxAmountPerDay } = type;
    if (exceeds(amount, maxAmount)) throw refusal('paymentAmountExceeded', from, maxAmount);
    // A reservation helps only the account it was made on, and only until its release. Then just
    // the part beyond it must be available: with 80 reserved, a payment of 100 needs 20 more.
    const isSetAside = reservation?.account === from && this.reservations.has(reservation);
    this.checkFunds(from, isSetAside ? amount.subtract(reservation.amount) : amount);
    // Today's earlier payments of the same type count as well. With a daily limit of 1500 and
    // 1200.50 already paid, 299.50 passes and 300 is refused.
    if (maxAmountPerDay && exceeds(paidToday(from, type).add(amount), maxAmountPerDay)) {
      throw refusal('dailyAmountExceeded', from, maxAmountPerDay);
    }
    if (exceeds(to.balance.add(amount), to.upperLimit)) throw refusal('destinationUpperLimitReached', to);
  }

  /** Moves the money within the limits, and notifies the receiver. */
  pay(order: PaymentOrder): LedgerTransfer {
    this.check(order);
    const transfer = this.book(order);
    this.announce(transfer);
    return transfer;
  }

  /** Moves the money without checking limits or notifying anybody: for initial data, fees and chargebacks. */
  book(order: PaymentOrder): LedgerTransfer {
    const { from, to, by, reservation, date = new Date(), kind = 'payment', customValues = {} } = order;
    // `read` runs first, so an order that doesn't fit throws before an id is used or a balance
    // changes. The transaction number counts the transfers booked so far: the first is RB-100001,
    // the third RB-100003.
    const transfer: LedgerTransfer = {
      ...this.read(order),
      id: this.bank.nextId(),
      transactionId: order.transactionId ?? this.bank.nextId(),
      transactionNumber: `RB-${100_001 + this.transfers.size}`,
      description: order.description || undefined,
      date,
      from,
      to,
      kind,
      customValues,
      by,
    };
    // Releases the whole reservation, even when the payment is smaller.
    if (reservation) this.release(reservation);
    from.balance = from.balance.subtract(transfer.amount);
    to.balance = to.balance.add(transfer.amount);
    // Both histories hold the same transfer object, sorted by date, whereas the map keeps the
    // order of booking. A backdated transfer is therefore last in the map but not in the
    // histories.
    for (const { transfers } of [from, to]) insertByDate(transfers, transfer);
    this.transfers.set(transfer.id, transfer);
    return transfer;
  }

  /** Notifies the member who receives the money, unless it comes from another account of theirs. */
  announce({ id, date, from, to, amount }: LedgerTransfer, read = false): void {
    if (!to.owner || to.owner === from.owner) return;
    this.bank.notifications.send(to.owner, {
      type: 'paymentReceived',
      subject: 'Payment received',
      message: `You received ${formatAmount(amount, to.currency)} from ${from.owner?.name ?? from.type.name}.`,
      entityType: 'transfer',
      entityId: id,
      relatedUser: from.owner,
      date,
      read,
    });
  }

  reserve(account: LedgerAccount, given: Decimal | string): Reservation {
    const reservation = { account, amount: readAmount(given, account) };
    this.checkFunds(account, reservation.amount);
    account.reserved = account.reserved.add(reservation.amount);
    this.reservations.add(reservation);
    return reservation;
  }

  /** Does nothing when the reservation was released before. */
  release(reservation: Reservation): void {
    const { account, amount } = reservation;
    // `delete` returns true only the first time, so the amount is subtracted once.
    if (this.reservations.delete(reservation)) account.reserved = account.reserved.subtract(amount);
  }

  private checkFunds(account: LedgerAccount, amount: Decimal): void {
    // An account without a credit limit can pay any amount, however low its balance gets.
    if (account.creditLimit && exceeds(amount, availableOn(account))) {
      throw refusal('insufficientBalance', account);
    }
  }

  private read({ from, to, amount, type: given }: PaymentOrder): { amount: Decimal; type: PaymentType } {
    // Only a type marked `isBetweenOwnAccounts` demands a common owner; other types fit by their
    // account types alone.
    const fits = (type: PaymentType) =>
      type.from === from.type &&
      type.to === to.type &&
      (!type.isBetweenOwnAccounts || from.owner === to.owner);
    const type = given ?? this.paymentTypes.find(fits);
    if (from === to || !type || !fits(type))
      throw invalid('type', 'No such payment is possible between these accounts.');
    return { amount: readAmount(amount, from), type };
  }
}

function readAmount(given: Decimal | string, { currency }: LedgerAccount): Decimal {
  const validation = new Validation();
  const amount = validation.amount('amount', given, currency.decimalDigits);
  validation.done();
  return amount;
}

function exceeds(amount: Decimal, limit: Decimal | undefined): boolean {
  // An amount equal to the limit passes, and a missing limit allows everything.
  return limit !== undefined && amount.compareTo(limit) > 0;
}

function refusal(code: PaymentErrorCode, { currency }: LedgerAccount, limit?: Decimal): PaymentRefusal {
  return new PaymentRefusal({ code, currency: currencyView(currency), maxAmount: limit?.toPlainString() });
}

function paidToday(account: LedgerAccount, type: PaymentType): Decimal {
  const midnight = daysAgo(0, 0);
  // The history also contains incoming transfers, hence the test of `from`. Transfers booked
  // without a check count too if they have this type.
  return sumOfAmounts(
    account.transfers.filter(
      (transfer) => transfer.from === account && transfer.type === type && transfer.date >= midnight,
    ),
  );
}

function insertByDate(transfers: LedgerTransfer[], transfer: LedgerTransfer): void {
  let place = transfers.length;
  // Searches from the end, where new transfers usually belong. A transfer with an equal date goes
  // after the existing ones: for days 1, 3, 3, another 3 lands at the end and a 2 at index 1.
  while (place > 0 && (transfers[place - 1]?.date ?? 0) > transfer.date) place -= 1;
  transfers.splice(place, 0, transfer);
}
