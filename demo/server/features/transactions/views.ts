/*
 * Builds the detailed views of transactions and transfers for the member who asks. A transaction
 * view contains its transfer, and a transfer view contains its transaction, so the innermost
 * transaction comes from `withoutTransfer`, which leaves the transfer out and so ends the nesting.
 * That function merges the summary, the values for the asker and the members that depend on the
 * kind of transaction. Each result passes through `bank.views` together with the context.
 */
import type { Movement, Transaction, Transfer } from '@/rest/model/banking/Transaction';
import { type LedgerTransfer, sumOfAmounts } from '../../bank/accounts';
import type { Context } from '../../bank/Context';
import { valueViews } from '../../bank/customFields';
import { iso } from '../../bank/dates';
import { transferView, userView } from '../../bank/views';
import { Chargebacks } from './payments';
import { isDue } from './plans';
import {
  type BankTransaction,
  isPayment,
  type PaymentRequest,
  type Plan,
  type PlanInstallment,
} from './records';
import {
  installmentPermissions,
  manages,
  mayChargeBack,
  planPermissions,
  requestPermissions,
} from './rights';
import { installmentView } from './rows';
import { Transactions } from './Transactions';
import { approveUrlOf } from './tickets';
import { transactionSummary } from './transactionSummary';

/** All that the member may know about a transaction, and may do with it. */
export function transactionView(transaction: BankTransaction, context: Context): Transaction {
  // Stays undefined for anything that isn't a payment, and for a payment that has no transfer. The
  // view then has no transfer either.
  const transfer = isPayment(transaction) ? transaction.transfer : undefined;
  return {
    ...withoutTransfer(transaction, context),
    transfer: transfer && fullTransferView(transfer, context),
  };
}

/** All that the member may know about a transfer and its transaction, and may do with them. */
export function fullTransferView(transfer: LedgerTransfer, context: Context): Transfer {
  const { bank, member } = context;
  // The two maps are opposite directions of one relation. If transfer B charges back transfer A,
  // `byOriginal.get(A)` is B and `originals.get(B)` is A. Both linked transfers are shown with the
  // short `transferView`, because full views of the pair would contain each other without end.
  const { byOriginal, originals } = bank.use(Chargebacks);
  const [chargedBackBy, chargebackOf] = [byOriginal.get(transfer), originals.get(transfer)];
  const transaction = bank.use(Transactions).find(transfer.transactionId);
  return bank.views.transfer.of(transfer, context, {
    ...transferView(transfer),
    ...forAsker(context),
    transaction: transaction && withoutTransfer(transaction, context),
    canChargeback: mayChargeBack(bank, member, transfer),
    chargedBackBy: chargedBackBy && transferView(chargedBackBy),
    chargebackOf: chargebackOf && transferView(chargebackOf),
  });
}

function forAsker({ confirmationInput }: Context): Movement {
  return { confirmationPasswordInput: confirmationInput(), usersWhichCanViewProfile: 'both' };
}

/**
 * The spreads are ordered: what `membersOfKind` returns comes last and replaces equally named
 * members set before it. Contacts are offered only if the receiving account has an owner whom the
 * asker doesn't manage, so a payment to a system account gives 'none'.
 */
function withoutTransfer(transaction: BankTransaction, context: Context): Transaction {
  const { bank, member } = context;
  const { by, receivedBy, type, customValues, to, till } = transaction;
  return bank.views.transaction.of(transaction, context, {
    ...transactionSummary(bank, transaction),
    ...forAsker(context),
    by: by && userView(by),
    receivedBy: receivedBy && userView(receivedBy),
    channel: till
      ? { internalName: 'pos', name: 'Point of sale' }
      : { internalName: 'mobile', name: 'Mobile app' },
    customValues: valueViews(bank, type.customFields ?? [], customValues),
    usersWhichCanAddToContacts: to?.owner && !manages(member, to) ? 'to' : 'none',
    ...membersOfKind(transaction, context),
  });
}

function membersOfKind(transaction: BankTransaction, context: Context): Transaction {
  switch (transaction.kind) {
    case 'scheduledPayment':
    case 'recurringPayment':
      return planMembers(transaction, context);
    case 'paymentRequest':
      return requestMembers(transaction, context);
    case 'externalPayment':
      return { comments: transaction.comments };
    case 'ticket': {
      const { successUrl, from, status } = transaction;
      // The success URL is for those who manage the paying account, and only after the ticket has
      // left the status 'open'. The status is tested first, so `manages` isn't asked about an open
      // ticket.
      const isApprover = status !== 'open' && manages(context.member, from);
      return {
        approveUrl: approveUrlOf(context.bank, transaction),
        successUrl: isApprover ? successUrl : undefined,
      };
    }
    default:
      if (transaction.authorizationStatus !== 'pending') return {};
      return { authorizationType: 'level', authorizationLevelData: { allowAdmin: true } };
  }
}

/**
 * `settle` is split off because only the permissions of scheduled payments include it.
 * Installments and occurrences are the same records, each shown with its own permissions.
 */
function planMembers(plan: Plan, { member }: Context): Transaction {
  const { settle, ...permissions } = planPermissions(member, plan);
  // Keeps the order of the installments, so `due[0]` below is the first due one in the plan. If
  // none is due, the next occurrence date is undefined.
  const due = plan.installments.filter(isDue);
  const viewOf = (one: PlanInstallment) => ({
    ...installmentView(one),
    ...installmentPermissions(member, one),
  });
  if (plan.kind === 'scheduledPayment') {
    return {
      dueAmount: sumOfAmounts(due).toPlainString(),
      installments: plan.installments.map(viewOf),
      scheduledPaymentPermissions: { ...permissions, settle },
    };
  }
  return {
    occurrences: plan.installments.map(viewOf),
    occurrencesCount: plan.occurrencesCount,
    occurrenceInterval: plan.occurrenceInterval,
    nextOccurrenceDate: due[0] && iso(due[0].dueDate),
    recurringPaymentPermissions: permissions,
  };
}

/**
 * Older clients know some members by other names. Before 4.14, `scheduling` becomes a boolean:
 * 'scheduled' gives true, and 'direct', which also stands in for a missing value, gives false.
 * Before 4.12, the permission `accept` is sent as `authorize`, which is why it's taken out of the
 * other permissions first.
 */
function requestMembers(request: PaymentRequest, { bank, member }: Context): Transaction {
  const { accept, ...permissions } = requestPermissions(member, request);
  const { scheduling = 'direct', processDate } = request;
  return {
    ...(bank.isOlderThan('4.14') ? { scheduled: scheduling === 'scheduled' } : { scheduling }),
    installmentsCount: request.installmentsCount,
    firstInstallmentIsImmediate: request.firstInstallmentIsImmediate,
    occurrencesCount: request.occurrencesCount,
    occurrenceInterval: request.occurrenceInterval,
    processDate: processDate && iso(processDate),
    comments: request.comments,
    changeExpirationDateComments: request.changeExpirationDateComments,
    paymentRequestPermissions: {
      ...permissions,
      [bank.isOlderThan('4.12') ? 'authorize' : 'accept']: accept,
    },
  };
}
