/*
 * Holds the steps shared by direct payments, easy invoices, payment requests and external
 * payments. `otherParty` and `readOrder` resolve the parties, the type and the accounts, with
 * `readDetails` checking the form against the terms of the type. `previewOrder` and `performOrder`
 * take the resulting order along with the sent form, because the order itself carries no
 * scheduling. Both run `checkScheduling` first, and its null result means that the first payment
 * is due now.
 */
import type { PerformPayment } from '@/rest/api/banking/PaymentsApi';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { DateTime } from '@/rest/model/json/DateTime';
import { Decimal } from '@/utils/Decimal';
import { type LedgerAccount, type PaymentType, sumOfAmounts } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { checkValues, valueViews } from '../../bank/customFields';
import { daysAgo, iso, toDate } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { findByKey, getByKey } from '../../bank/search';
import { accountView, currencyView, paymentTypeView, userView } from '../../bank/views';
import { found, permit } from '../../http/refusals';
import { invalid, Validation } from '../../http/Validation';
import { checkPayment, feesOf, pay } from '../transactions/payments';
import { repeatPayment, schedulePayment, splitAmount } from '../transactions/plans';
import type { Details, Order } from '../transactions/records';
import { transactionSummary } from '../transactions/transactionSummary';
import { PaymentTerms, typeDataView } from './PaymentTerms';

// Turns what a payment form sends into the order that the bank previews or performs. A payer or payee that is null is
// the system.

export type TypedDetails = Details & { readonly type: PaymentType; readonly amount: Decimal };
export type TypedOrder = Order & TypedDetails;

/**
 * Scheduling is left out because `readDetails` and `readOrder` don't look at it. This lets the
 * forms of requests and external payments be passed as well.
 */
type Sent = Omit<PerformPayment, 'scheduling'>;

/** Finds the member whom "to" or "subject" in a request refers to. */
export function otherParty(
  { bank }: Context,
  owner: Member | null,
  key: string | null | undefined,
): Member | null {
  // The two keywords are handled before the lookup and skip the checks below. With the system as
  // owner, `self` gives null again.
  if (key === 'system') return null;
  if (key === 'self') return owner;
  const member = bank.members.get(key);
  found(
    bank.members.listed().find((listed) => listed === member),
    'User',
  );
  // A member can be restricted to certain partners. No list means no restriction, and the system
  // as owner has no list.
  const allowed = owner && bank.use(PaymentTerms).allowedUsers.get(owner);
  permit(!allowed || allowed.includes(member));
  return member;
}

/** The payment types to choose from, with the data of the chosen type, or else of the first. */
export function typesView(bank: Bank, types: readonly PaymentType[], key?: string | null) {
  const chosen = key ? getByKey(types, key, 'TransferType') : types[0];
  return {
    paymentTypes: types.map(paymentTypeView),
    paymentTypeData: chosen && typeDataView(bank, chosen),
  } satisfies PaymentData;
}

/** Reads the details of a payment. Refuses those that break the terms of its type. */
export function readDetails({ bank }: Context, types: readonly PaymentType[], sent: Sent): TypedDetails {
  // Without a type the first possible one is used. A type that was sent but isn't among the
  // possible ones isn't replaced by the first; it is refused just like an empty list.
  const type = sent.type ? findByKey(types, sent.type) : types[0];
  if (!type) throw invalid('type', 'No such payment is possible between these accounts.');
  const { fixedAmount, descriptionAvailability } = bank.use(PaymentTerms).of(type);
  const validation = new Validation();
  // The number of decimals depends on the currency of the paying account, which is why the type
  // has to be settled first.
  const amount = validation.amount('amount', sent.amount, type.from.currency.decimalDigits);
  // Compares amounts with `compareTo` and not as text. With a fixed amount of 12.00, a sent 15 is
  // refused; without a fixed amount any valid amount passes.
  const isFixed = !fixedAmount || amount.compareTo(Decimal.parse(fixedAmount)) === 0;
  validation.check(isFixed, 'amount', `Amount must be ${fixedAmount}.`);
  if (descriptionAvailability === 'required')
    validation.required('description', 'Description', sent.description);
  const customValues = checkValues(bank, type.customFields ?? [], sent.customValues, validation);
  // Must follow the checks of the amount, the description and the custom values, since they all
  // use this validation.
  validation.done();
  return { type, amount, customValues, description: sent.description || undefined };
}

/**
 * The order of payer and payee matters: it decides which types are possible. The chosen type then
 * determines which account of each party is used.
 */
export function readOrder(
  context: Context,
  payer: Member | null,
  payee: Member | null,
  sent: Sent,
): TypedOrder {
  const { ledger } = context.bank;
  const details = readDetails(context, ledger.typesBetween(payer, payee), sent);
  const { from, to } = details.type;
  return { ...details, from: ledger.account(payer, from.id), to: ledger.account(payee, to.id) };
}

/** The member who sent the request, if not the owner of the account. */
export function actorOn({ member }: Context, { owner }: LedgerAccount): Member | undefined {
  // Undefined stands for an owner who acts in person. An employee who pays from the account of the
  // shop is recorded by name.
  return member === owner ? undefined : member;
}

/** Returns null when no date was sent. Refuses a date in the past. */
export function readFutureDate(property: string, sent: DateTime | string | null | undefined): Date | null {
  // Callers give null their own meaning: `checkScheduling` and the processing of a request pay at
  // once, while `readExpiration` refuses it.
  const date = sent ? toDate(sent) : null;
  if (date && date < daysAgo(0, 0)) throw invalid(property, 'The date must not be in the past.');
  return date;
}

export function checkInstallments(bank: Bank, type: PaymentType, property: string, count: number): void {
  // With no maximum in the terms, 0 applies and every count is refused, even 1.
  const { maxInstallments = 0 } = bank.use(PaymentTerms).of(type);
  if (count < 1 || count > maxInstallments) {
    throw invalid(property, `Number of installments must be between 1 and ${maxInstallments}.`);
  }
}

/** Checks the scheduling. Returns the day of the first payment, or null to pay now. */
function checkScheduling(bank: Bank, { type }: TypedOrder, sent: PerformPayment): Date | null {
  if (sent.scheduling === 'scheduled') {
    // A missing count is taken as 1, so the type must still permit installments.
    checkInstallments(bank, type, 'installmentsCount', sent.installmentsCount ?? 1);
    return readFutureDate('firstInstallmentDate', sent.firstInstallmentDate);
  }
  // Any other value, including none, is a direct payment and needs no further check.
  if (sent.scheduling !== 'recurring') return null;
  const { allowsRecurringPayments = false } = bank.use(PaymentTerms).of(type);
  // A missing count or interval passes as 1, whereas a sent 0 or negative number is refused.
  // Whether the type may recur is checked along with them.
  new Validation()
    .check(allowsRecurringPayments, 'scheduling', 'Payments of this type can not recur.')
    .check((sent.occurrencesCount ?? 1) > 0, 'occurrencesCount', 'Number of occurrences must be at least 1.')
    .check(
      (sent.occurrenceInterval?.amount ?? 1) > 0,
      'occurrenceInterval',
      'The interval must be at least 1.',
    )
    .done();
  return readFutureDate('firstOccurrenceDate', sent.firstOccurrenceDate);
}

/** What all previews contain. `confirmer` is the member who has to confirm the payment. */
export function previewDetails(
  context: Context,
  details: TypedDetails & { readonly from: LedgerAccount; readonly to?: LedgerAccount },
  confirmer = context.member,
): PaymentPreview {
  // `to` is missing for an external payment, whose receiver has no account.
  const { type, from, to, customValues = {} } = details;
  const { skipConfirmation, confirmationMessage } = context.bank.use(PaymentTerms).of(type);
  // Used for both the main and the total amount. `previewDirect` later replaces the total by one
  // that includes fees.
  const amount = details.amount.toPlainString();
  // Undefined without a receiving account, `system` for an account without an owner, and otherwise
  // the id of the owner.
  const subject = to && (to.owner?.id ?? 'system');
  return {
    payment: { subject, type: type.id, amount, description: details.description ?? undefined, customValues },
    paymentType: paymentTypeView(type),
    currency: currencyView(from.currency),
    fromAccount: accountView(from),
    toAccount: to && accountView(to),
    fromOperator: confirmer.employer && userView(confirmer),
    mainAmount: amount,
    totalAmount: amount,
    customValues: valueViews(context.bank, type.customFields ?? [], customValues),
    confirmationPasswordInput: context.confirmationInput(confirmer),
    skipConfirmation,
    confirmationMessage,
  };
}

/** Previews a payment that is made at once, with its fees. Doesn't check the balance. */
export function previewDirect(context: Context, order: TypedOrder, confirmer?: Member): PaymentPreview {
  // Fees are added to the total but not to the main amount. A payment of 10.00 with a fee of 0.50
  // shows 10.00 as main amount and 10.50 as total.
  const fees = feesOf(context.bank, order);
  return {
    ...previewDetails(context, order, confirmer),
    fees: fees.map(({ name, amount }) => ({ fee: { name }, amount: amount.toPlainString() })),
    totalAmount: sumOfAmounts([order, ...fees]).toPlainString(),
  };
}

/**
 * Shared with payment requests, which compute their first date in another way. `splitAmount`
 * determines both the amounts and the due dates.
 */
export function previewInstallments({ amount }: TypedOrder, count: number, firstDate: Date) {
  return splitAmount(amount, count, firstDate).map((part) => ({
    number: part.number,
    dueDate: iso(part.dueDate),
    mainAmount: part.amount.toPlainString(),
  }));
}

/** Refuses what `performOrder` would refuse. */
export function previewOrder(
  context: Context,
  order: TypedOrder,
  sent: PerformPayment,
  confirmer?: Member,
): PaymentPreview {
  const { bank } = context;
  // Comes before the branches, so that a refused count, interval or date stops the preview
  // whatever the balance is.
  const firstDate = checkScheduling(bank, order, sent);
  const { scheduling } = sent;
  if (scheduling !== 'scheduled' && scheduling !== 'recurring') {
    // Needed here because `previewDirect` leaves the checking to its caller.
    checkPayment(bank, order);
    return previewDirect(context, order, confirmer);
  }
  const preview = previewDetails(context, order, confirmer);
  const date = firstDate ? iso(firstDate) : undefined;
  if (scheduling === 'recurring') {
    // Checks the ledger only if the first occurrence is paid now. The balance today says nothing
    // about a payment on a later day.
    if (!firstDate) bank.ledger.check(order);
    const occurrences = {
      firstOccurrenceDate: date,
      occurrencesCount: sent.occurrencesCount ?? undefined,
      occurrenceInterval: sent.occurrenceInterval ?? undefined,
    };
    return { ...preview, payment: { ...preview.payment, scheduling, ...occurrences } };
  }
  const installmentsCount = sent.installmentsCount ?? 1;
  const installments = previewInstallments(order, installmentsCount, firstDate ?? new Date());
  // Only the part due now has to be covered. If 30.00 is split so that the first part is 10.00,
  // the ledger is asked about 10.00. With a first date, nothing is due yet and the check is
  // skipped.
  if (!firstDate && installments[0]) bank.ledger.check({ ...order, amount: installments[0].mainAmount });
  const payment = { ...preview.payment, scheduling, installmentsCount, firstInstallmentDate: date };
  return { ...preview, payment, installments };
}

export function performOrder(context: Context, given: TypedOrder, sent: PerformPayment): Transaction {
  const { bank } = context;
  // The acting member is added here and not in `readOrder`, as previews show the operator through
  // `confirmer` instead.
  const order = { ...given, by: actorOn(context, given.from) };
  // Checks the scheduling again, because a client can perform a payment without a preview. The
  // date replaces the raw date fields as the start of the plan.
  const plan = { ...sent, firstDate: checkScheduling(bank, order, sent) };
  if (sent.scheduling === 'scheduled') return transactionSummary(bank, schedulePayment(bank, order, plan));
  return transactionSummary(
    bank,
    sent.scheduling === 'recurring' ? repeatPayment(bank, order, plan) : pay(bank, order),
  );
}
