import { Decimal } from '@/utils/Decimal';
import { type LedgerAccount, type LedgerTransfer, sumOfAmounts } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { MailedLinks } from '../../bank/MailedLinks';
import { forbidden } from '../../http/refusals';
import type { Order, Payment } from './records';
import { paymentOf, Transactions } from './Transactions';
import { tellParties } from './tellParties';

// Payments in euros between members cost a fee from `FEE_FROM` on. Above `AUTHORIZED_ABOVE` they need the
// administration's authorization.
const FEE_FROM = Decimal.parse('100');
const FEE_RATE = Decimal.parse('0.01');
const AUTHORIZED_ABOVE = Decimal.parse('1000');

export interface Fee {
  readonly name: string;
  readonly amount: Decimal;
  readonly to: LedgerAccount;
}

/** The fees that the payer pays in addition to the amount. */
export function feesOf(bank: Bank, order: Order): Fee[] {
  const amount = Decimal.of(order.amount);
  if (!isTrade(bank, order) || amount.compareTo(FEE_FROM) < 0) return [];
  const to = bank.ledger.account(null, 'fund');
  return [{ name: 'Community contribution', amount: amount.multiply(FEE_RATE).setScale(2), to }];
}

export function needsAuthorization(bank: Bank, order: Order): boolean {
  return isTrade(bank, order) && Decimal.of(order.amount).compareTo(AUTHORIZED_ABOVE) > 0;
}

/** Refuses what `pay` would refuse, and moves no money. */
export function checkPayment(bank: Bank, order: Order): void {
  bank.ledger.check(order);
  for (const { amount, to } of feesOf(bank, order)) {
    bank.ledger.check({
      from: order.from,
      to,
      amount: amount.add(Decimal.of(order.amount)),
      reservation: order.reservation,
    });
  }
}

/** Pays the amount and the fees. If the payment needs authorization, the money is only reserved. */
export function pay(bank: Bank, order: Order): Payment {
  if (!order.date) checkPayment(bank, order);
  const store = bank.use(Transactions);
  const { from, to, reservation } = order;
  const payment: Payment = { ...store.begin(order), kind: 'payment', from, to, reservation };
  if (!needsAuthorization(bank, payment)) {
    const transfer = moveMoney(bank, payment, order.date);
    return store.add({ ...payment, transfer, transactionNumber: transfer.transactionNumber });
  }
  if (reservation) bank.ledger.release(reservation);
  payment.reservation = bank.ledger.reserve(from, totalOf(bank, payment));
  payment.authorizationStatus = 'pending';
  if (!order.date) askAdministration(bank, payment);
  return store.add(payment);
}

/**
 * Carries out the decision on a payment that waits for authorization. Pass a date only to backdate the payments that
 * the demonstration starts with.
 */
export function decideAuthorization(
  bank: Bank,
  payment: Payment,
  status: 'authorized' | 'denied' | 'canceled' | 'expired',
  date?: Date,
): void {
  if (payment.authorizationStatus !== 'pending') throw forbidden('illegalAction');
  if (status === 'authorized') payment.transfer = moveMoney(bank, payment, date);
  else if (payment.reservation) bank.ledger.release(payment.reservation);
  payment.authorizationStatus = status;
  tellParties(bank, 'paymentAuthorization', payment);
}

/**
 * Maps each transfer that was charged back to its chargeback (`byOriginal`), and each chargeback to that transfer
 * (`originals`).
 */
export class Chargebacks {
  readonly byOriginal = new Map<LedgerTransfer, LedgerTransfer>();
  readonly originals = new Map<LedgerTransfer, LedgerTransfer>();

  allows(transfer: LedgerTransfer): boolean {
    return (transfer.kind === 'payment' || transfer.kind === 'installment') && !this.byOriginal.has(transfer);
  }
}

/**
 * Returns the money of a transfer to its payer. Pass a date only to backdate the chargebacks that the demonstration
 * starts with.
 */
export function chargeBack(
  bank: Bank,
  original: LedgerTransfer,
  { description, by, till, date }: Pick<Order, 'description' | 'by' | 'till' | 'date'> = {},
): LedgerTransfer {
  const chargebacks = bank.use(Chargebacks);
  if (!chargebacks.allows(original)) throw forbidden('illegalAction');
  const { id, internalName, name } = original.type;
  const [from, to] = [original.to, original.from];
  // The original's type in the opposite direction, and without its limits.
  const type = { id, internalName, name, from: from.type, to: to.type };
  const order = {
    from,
    to,
    type,
    amount: original.amount,
    kind: 'chargeback',
    description,
    by,
    date,
  } as const;
  const transfer = date ? bank.ledger.book(order) : bank.ledger.pay(order);
  chargebacks.byOriginal.set(original, transfer);
  chargebacks.originals.set(transfer, original);
  bank.use(Transactions).add({ ...paymentOf(transfer), till });
  return transfer;
}

function isTrade(bank: Bank, order: Order): boolean {
  return bank.use(Transactions).typeOf(order).internalName === 'trade';
}

function totalOf(bank: Bank, payment: Payment): Decimal {
  return sumOfAmounts([payment, ...feesOf(bank, payment)]);
}

function moveMoney(bank: Bank, payment: Payment, date: Date | undefined): LedgerTransfer {
  const { ledger } = bank;
  const transfer = ledger.book({ ...payment, transactionId: payment.id, date });
  for (const { name, amount, to } of feesOf(bank, payment)) {
    ledger.book({
      from: payment.from,
      to,
      amount,
      description: name,
      kind: 'transferFee',
      date: transfer.date,
    });
  }
  if (!date) ledger.announce(transfer);
  return transfer;
}

/** The application has no page to authorize payments, so the administration gets an e-mail with links for that. */
function askAdministration(bank: Bank, { id, transactionNumber }: Payment): void {
  const admin = bank.members.get('admin');
  const link = (status: string) => bank.use(MailedLinks).create(`/authorizations/${id}/${status}`);
  const text = `Payment ${transactionNumber} waits. Authorize: ${link('authorized')} Deny: ${link('denied')}`;
  bank.outbox.send({ medium: 'email', to: admin.email, text });
}
