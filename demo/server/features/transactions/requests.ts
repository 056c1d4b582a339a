import type { LedgerAccount } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { inDays } from '../../bank/dates';
import { formatAmount } from '../../bank/views';
import { forbidden } from '../../http/refusals';
import { pay } from './payments';
import { after, repeatPayment, schedulePayment } from './plans';
import {
  type Details,
  detailsOf,
  type ExternalPayment,
  type Order,
  type Payment,
  type PaymentRequest,
  type Plan,
  type RequestTerms,
} from './records';
import { Transactions } from './Transactions';

// Transactions that aren't paid at once: a payment request waits for the payer's consent, and a payment to somebody who
// isn't a member yet waits for their registration.

/** Creates a payment request, in which the owner of `to` asks the owner of `from` for money. */
export function requestPayment(
  bank: Bank,
  order: Order,
  terms: RequestTerms & { readonly expirationDate?: Date } = {},
): PaymentRequest {
  const store = bank.use(Transactions);
  const { from, to } = order;
  const { expirationDate = inDays(7, 23, 59) } = terms;
  const request = store.add<PaymentRequest>({
    ...store.begin(order),
    ...terms,
    kind: 'paymentRequest',
    from,
    to,
    status: 'open',
    expirationDate,
  });
  if (from.owner && !order.date) {
    bank.notifications.send(from.owner, {
      type: 'paymentRequestReceived',
      subject: 'Payment request received',
      message: `${to.owner?.name ?? to.type.name} asks you for ${formatAmount(request.amount, to.currency)}.`,
      entityType: 'transaction',
      entityId: request.id,
      relatedUser: to.owner,
    });
  }
  return request;
}

/**
 * Pays an open or scheduled request: at once, in installments or repeatedly, as the request says. Pass a date only to
 * backdate the payments that the demonstration starts with.
 */
export function payRequest(
  bank: Bank,
  request: PaymentRequest,
  { by, date }: Pick<Details, 'by' | 'date'> = {},
): Payment | Plan {
  if (request.status !== 'open' && request.status !== 'scheduled') throw forbidden('illegalAction');
  const {
    from,
    to,
    scheduling,
    firstInstallmentIsImmediate,
    occurrenceInterval = { field: 'months' },
  } = request;
  const order: Order = { ...detailsOf(request), from, to, by, date, creationType: 'request' };
  const now = date ?? new Date();
  const plan = { ...request, firstDate: firstInstallmentIsImmediate ? null : after(now, occurrenceInterval) };
  if (scheduling === 'scheduled') request.paidWith = schedulePayment(bank, order, plan);
  else request.paidWith = scheduling === 'recurring' ? repeatPayment(bank, order, plan) : pay(bank, order);
  request.status = 'processed';
  request.processDate = now;
  return request.paidWith;
}

/** Reserves money for somebody who isn't a member yet, and is known by a mail address or phone number. */
export function payExternally(
  bank: Bank,
  order: Details & { readonly from: LedgerAccount; readonly toPrincipalValue: string },
): ExternalPayment {
  const store = bank.use(Transactions);
  const { from, toPrincipalValue } = order;
  const begun = store.begin(order);
  return store.add<ExternalPayment>({
    ...begun,
    kind: 'externalPayment',
    from,
    toPrincipalValue,
    status: 'pending',
    expirationDate: after(begun.date, { amount: 30, field: 'days' }),
    reservation: bank.ledger.reserve(from, begun.amount),
  });
}

/**
 * Pays the reserved money to the receiver, who has become a member. Pass a date only to backdate the payments that the
 * demonstration starts with.
 */
export function deliverExternalPayment(
  bank: Bank,
  external: ExternalPayment,
  to: LedgerAccount,
  date?: Date,
): void {
  if (external.status !== 'pending') throw forbidden('illegalAction');
  const { from, reservation } = external;
  external.paidWith = pay(bank, {
    ...detailsOf(external),
    from,
    to,
    reservation,
    date,
    creationType: 'external',
  });
  external.to = to;
  external.status = 'processed';
}

/** Ends an external payment that didn't reach its receiver, and releases the reserved money. */
export function endExternalPayment(
  bank: Bank,
  external: ExternalPayment,
  status: 'canceled' | 'expired' | 'failed',
): void {
  if (external.status !== 'pending') throw forbidden('illegalAction');
  bank.ledger.release(external.reservation);
  external.status = status;
}
