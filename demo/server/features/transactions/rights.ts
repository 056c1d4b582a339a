/*
 * Computes, from a transaction's current status and the member's hold on its two accounts, which
 * actions are possible right now. Each answer goes through `manages`: rights of the payer depend
 * on `from`, rights of the receiver on `to`. Nothing is stored, so an answer is outdated as soon
 * as a status changes.
 */
import type {
  PaymentRequestPermissions,
  ScheduledPaymentPermissions,
} from '@/rest/model/banking/Transaction';
import type { LedgerAccount, LedgerTransfer } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { mayActFor } from '../../bank/rights';
import { Chargebacks } from './payments';
import { isDue, isNext } from './plans';
import type { PaymentRequest, Plan, PlanInstallment } from './records';

// Who may do what with a transaction. Responses contain these rights, and the routes enforce them.

export function manages(member: Member, account: LedgerAccount | undefined): boolean {
  // A ticket may lack a payer and an external payment a receiver; nobody manages such an absent
  // account.
  return account !== undefined && mayActFor(member, account.owner);
}

export function maySee(member: Member, { from, to }: { from?: LedgerAccount; to?: LedgerAccount }): boolean {
  return manages(member, from) || manages(member, to);
}

export function planPermissions(
  member: Member,
  { kind, status, from, to }: Plan,
): Required<ScheduledPaymentPermissions> {
  const isPayer = manages(member, from);
  const isRunning = status === 'open' || status === 'blocked';
  // Once a plan is closed or canceled, all four are false. A recurring payment can't be settled,
  // and `installmentPermissions` inherits that.
  return {
    block: isPayer && status === 'open',
    unblock: isPayer && status === 'blocked',
    cancel: isPayer && isRunning,
    settle: manages(member, to) && isRunning && kind === 'scheduledPayment',
  };
}

export function installmentPermissions(member: Member, installment: PlanInstallment) {
  const { plan } = installment;
  // With installment 1 processed and 2 and 3 scheduled, the payer can process only 2, but the
  // receiver can settle either. Blocked installments still count as due, so blocking doesn't
  // prevent processing by hand.
  return {
    canProcess: manages(member, plan.from) && isNext(installment),
    canSettle: planPermissions(member, plan).settle && isDue(installment),
  };
}

export function requestPermissions(
  member: Member,
  { status, from, to }: PaymentRequest,
): Required<Omit<PaymentRequestPermissions, 'authorize'>> {
  const [isPayer, isRequester] = [manages(member, from), manages(member, to)];
  const isOpen = status === 'open';
  // An expired request leaves just one right: its requester may change the expiration.
  return {
    accept: isPayer && isOpen,
    reject: isPayer && isOpen,
    reschedule: isPayer && status === 'scheduled',
    cancel: isRequester && (isOpen || status === 'scheduled'),
    changeExpiration: isRequester && (isOpen || status === 'expired'),
  };
}

/** The receiver may charge back a transfer, unless it was between accounts of the same owner. */
export function mayChargeBack(bank: Bank, member: Member, transfer: LedgerTransfer): boolean {
  const { from, to } = transfer;
  return manages(member, to) && from.owner !== to.owner && bank.use(Chargebacks).allows(transfer);
}
