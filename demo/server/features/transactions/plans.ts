import type { InstallmentStatusEnum } from '@/rest/model/enums';
import type { TimeInterval } from '@/rest/model/json/ranges';
import { Decimal } from '@/utils/Decimal';
import type { LedgerTransfer } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { forbidden } from '../../http/refusals';
import { invalid } from '../../http/Validation';
import { detailsOf, type Order, type Plan, type PlanInstallment } from './records';
import { Transactions } from './Transactions';

// Scheduled and recurring payments. They cost no fees and need no authorization.

const MONTHLY: TimeInterval = { amount: 1, field: 'months' };

export interface Scheduling {
  readonly installmentsCount?: number | null;
  /** Without this date, the first payment is made at once. */
  readonly firstDate?: Date | null;
}

export interface Recurrence {
  readonly occurrencesCount?: number | null;
  readonly occurrenceInterval?: TimeInterval | null;
  /** Without this date, the first payment is made at once. */
  readonly firstDate?: Date | null;
}

/** Splits an amount into equal monthly installments. The last one also takes the remainder of the division. */
export function splitAmount(total: Decimal, count: number, firstDate: Date) {
  const each = total.divide(Decimal.of(count), total.scale + 4).truncate(total.scale);
  if (each.signum() <= 0)
    throw invalid('installmentsCount', 'The amount is too small for so many installments.');
  return Array.from({ length: count }, (_, index) => ({
    number: index + 1,
    dueDate: after(firstDate, MONTHLY, index),
    amount: index < count - 1 ? each : total.subtract(each.multiply(Decimal.of(index))),
  }));
}

export function schedulePayment(
  bank: Bank,
  order: Order,
  { installmentsCount, firstDate }: Scheduling,
): Plan {
  const plan: Plan = { ...beginPlan(bank, order), kind: 'scheduledPayment' };
  for (const part of splitAmount(plan.amount, installmentsCount ?? 1, firstDate ?? plan.date)) {
    plan.installments.push({ ...part, id: bank.nextId(), plan, status: 'scheduled' });
  }
  return start(bank, plan, order);
}

export function repeatPayment(bank: Bank, order: Order, recurrence: Recurrence): Plan {
  const plan: Plan = {
    ...beginPlan(bank, order),
    kind: 'recurringPayment',
    occurrencesCount: recurrence.occurrencesCount ?? undefined,
    occurrenceInterval: recurrence.occurrenceInterval ?? MONTHLY,
  };
  addOccurrence(bank, plan, recurrence.firstDate ?? plan.date);
  return start(bank, plan, order);
}

/** Whether the installment is still to be paid. */
export function isDue({ status }: PlanInstallment): boolean {
  return status === 'scheduled' || status === 'blocked' || status === 'failed';
}

/** Whether the installment is the next to be paid: they are paid in order. */
export function isNext(installment: PlanInstallment): boolean {
  return installment.plan.installments.find(isDue) === installment;
}

/** Pays an installment. Pass a date only to backdate the payments that the demonstration starts with. */
export function processInstallment(bank: Bank, installment: PlanInstallment, date?: Date): LedgerTransfer {
  if (!isNext(installment)) throw forbidden('illegalAction');
  const { plan, amount } = installment;
  const { from, to, id: transactionId } = plan;
  const order = { ...detailsOf(plan), from, to, amount, transactionId, date, kind: 'installment' } as const;
  installment.transfer = date ? bank.ledger.book(order) : bank.ledger.pay(order);
  installment.status = 'processed';
  if (plan.occurrenceInterval && plan.installments.length !== plan.occurrencesCount) {
    addOccurrence(bank, plan, after(installment.dueDate, plan.occurrenceInterval));
  }
  closeWhenDone(plan);
  return installment.transfer;
}

/** Closes an installment unpaid: the receiver no longer asks for the money. */
export function settleInstallment(installment: PlanInstallment): void {
  installment.status = 'settled';
  closeWhenDone(installment.plan);
}

const CHANGES = {
  block: ['blocked', 'blocked'],
  unblock: ['open', 'scheduled'],
  cancel: ['canceled', 'canceled'],
  settle: ['closed', 'settled'],
} as const satisfies Record<string, readonly [Plan['status'], InstallmentStatusEnum]>;

export type PlanChange = keyof typeof CHANGES;

export function changePlan(plan: Plan, change: PlanChange): void {
  const [ofPlan, ofInstallments] = CHANGES[change];
  plan.status = ofPlan;
  for (const installment of plan.installments.filter(isDue)) installment.status = ofInstallments;
}

/** Adds an interval to a date, `times` times. In a month that is too short, the result is its last day. */
export function after(start: Date, { amount = 1, field }: TimeInterval, times = 1): Date {
  const date = new Date(start);
  const count = amount * times;
  if (field === 'months' || field === 'years') {
    date.setMonth(date.getMonth() + count * (field === 'years' ? 12 : 1));
    if (date.getDate() !== start.getDate()) date.setDate(0);
  } else date.setDate(date.getDate() + count * (field === 'weeks' ? 7 : 1));
  return date;
}

function beginPlan(bank: Bank, order: Order): Omit<Plan, 'kind'> {
  const { from, to } = order;
  return { ...bank.use(Transactions).begin(order), from, to, status: 'open', installments: [] };
}

/** Pays the installments that are already due, and only then stores the plan: a refused payment leaves no plan. */
function start(bank: Bank, plan: Plan, { date }: Order): Plan {
  const now = new Date();
  for (const installment of plan.installments) {
    if (installment.dueDate > now) break;
    processInstallment(bank, installment, date && installment.dueDate);
    if (!date) break;
  }
  return bank.use(Transactions).add(plan);
}

function addOccurrence(bank: Bank, plan: Plan, dueDate: Date): void {
  const { installments, amount } = plan;
  const status = plan.status === 'blocked' ? 'blocked' : 'scheduled';
  installments.push({ id: bank.nextId(), plan, number: installments.length + 1, dueDate, amount, status });
}

function closeWhenDone(plan: Plan): void {
  if (!plan.installments.some(isDue)) plan.status = 'closed';
}
