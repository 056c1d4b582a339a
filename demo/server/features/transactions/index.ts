/*
 * Sets up the sample transactions and serves the routes for transactions, tickets, transfers and
 * payment plans. Handlers look up the record, check what the caller may do with it, and only then
 * show or change it. The links for authorizations differ: they are checked as mailed links instead
 * of by the caller's rights. Transactions come from the bank's shared `Transactions` store, while
 * transfers are read directly from the ledger.
 */
import { InstallmentsApi } from '@/rest/api/banking/InstallmentsApi';
import { RecurringPaymentsApi } from '@/rest/api/banking/RecurringPaymentsApi';
import { ScheduledPaymentsApi } from '@/rest/api/banking/ScheduledPaymentsApi';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import { TransactionsApi } from '@/rest/api/banking/TransactionsApi';
import { TransfersApi } from '@/rest/api/banking/TransfersApi';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { MailedLinks } from '../../bank/MailedLinks';
import { drawQrCode } from '../../drawQrCode';
import type { Feature } from '../../Feature';
import { htmlPage, inline } from '../../http/Reply';
import type { Routes } from '../../http/Routes';
import { found, permit } from '../../http/refusals';
import { addFirstData } from './firstData';
import { chargeBack, decideAuthorization } from './payments';
import { changePlan, type PlanChange, processInstallment, settleInstallment } from './plans';
import { isPlan, type Plan } from './records';
import { installmentPermissions, mayChargeBack, maySee, planPermissions } from './rights';
import { Transactions } from './Transactions';
import { approveUrlOf, findTicket } from './tickets';
import { transactionSummary } from './transactionSummary';
import { fullTransferView, transactionView } from './views';

export const transactions: Feature = (bank, routes) => {
  // Needs the members in place already, since the first data finds them by their usernames.
  addFirstData(bank);
  serveTransactions(bank, routes);
  serveTransfers(bank, routes);
  servePlans(bank, routes);
};

function serveTransactions(bank: Bank, routes: Routes): void {
  const store = bank.use(Transactions);

  routes.on(TransactionsApi.viewTransaction, ({ key }, context) => {
    const transaction = found(store.find(key), 'Transaction');
    permit(maySee(context.member, transaction));
    return transactionView(transaction, context);
  });

  routes.on(
    TicketsApi.viewTicket,
    ({ ticket: key }, context) => {
      // A key that belongs to another kind of transaction is answered with a 404, as if it were
      // unknown.
      const ticket = store.get(key, 'ticket');
      // Whoever knows the ticket's number may pay the ticket, and see it even before logging in.
      const isOffered = !ticket.from && key === ticket.ticketNumber;
      // Without a session there is only the summary; the full view needs a member.
      if (isOffered && !context.session) return transactionSummary(bank, ticket);
      // Once a ticket has a payer it is no longer offered, and knowing its number isn't enough any
      // more. The ticket's id never counts as an offer.
      permit(maySee(context.member, ticket) || isOffered);
      return transactionView(ticket, context);
    },
    { access: 'anyone' },
  );

  routes.raw('GET /tickets/{ticket}/qr-code', ({ ticket }, context) =>
    inline(drawQrCode(approveUrlOf(bank, findTicket(context, ticket)))),
  );

  // The status is both the last part of the path and the decision, and must match the links that
  // `askAdministration` puts in its mail.
  for (const status of ['authorized', 'denied'] as const) {
    routes.site(`GET /authorizations/{id}/${status}`, ({ id }, { request }) => {
      // Comes before the decision because no member's rights are checked here. Opening a second
      // link for the same payment is refused by `decideAuthorization`, as the payment is no longer
      // pending.
      bank.use(MailedLinks).check(request);
      decideAuthorization(bank, store.get(id, 'payment'), status);
      return htmlPage(`<p>The payment is ${status}.</p>`);
    });
  }
}

function serveTransfers(bank: Bank, routes: Routes): void {
  const { transfers } = bank.ledger;
  // The map is keyed by id, so a transaction number is found only by going through the transfers.
  const find = (key: string) =>
    found(
      transfers.get(key) ?? [...transfers.values()].find((one) => one.transactionNumber === key),
      'Transfer',
    );

  routes.on(TransfersApi.viewTransfer, ({ key }, context) => {
    const transfer = find(key);
    permit(maySee(context.member, transfer));
    return fullTransferView(transfer, context);
  });

  routes.on(TransfersApi.chargebackTransfer, ({ key, body }, { member, session }) => {
    const transfer = find(key);
    permit(mayChargeBack(bank, member, transfer));
    // No date is passed, so the chargeback is made with `ledger.pay` and not booked as a backdated
    // one. The answer is the id of the new transfer, not of the original.
    return chargeBack(bank, transfer, { description: body, by: member, till: session?.till?.id }).id;
  });
}

function servePlans(bank: Bank, routes: Routes): void {
  const store = bank.use(Transactions);
  // Installments have no index of their own, so this goes through the plans among all
  // transactions.
  const findInstallment = (key: string) =>
    found(
      store
        .all()
        .filter(isPlan)
        .flatMap((plan) => plan.installments)
        .find(({ id }) => id === key),
      'Installment',
    );

  // Builds the handler for one kind of plan and one change. `change` selects the permission as
  // well as the action, so the two can't drift apart. The key of a recurring payment sent to a
  // route for scheduled ones gives a 404.
  const changing =
    (kind: Plan['kind'], change: PlanChange) =>
    ({ key }: { key: string }, { member }: Context) => {
      const plan = store.get(key, kind);
      permit(planPermissions(member, plan)[change]);
      changePlan(plan, change);
    };

  routes.on(ScheduledPaymentsApi.blockScheduledPayment, changing('scheduledPayment', 'block'));
  routes.on(ScheduledPaymentsApi.unblockScheduledPayment, changing('scheduledPayment', 'unblock'));
  routes.on(ScheduledPaymentsApi.cancelScheduledPayment, changing('scheduledPayment', 'cancel'));
  routes.on(ScheduledPaymentsApi.settleScheduledPayment, changing('scheduledPayment', 'settle'));
  // Recurring payments can be blocked, unblocked and canceled, but have no route to settle them.
  routes.on(RecurringPaymentsApi.blockRecurringPayment, changing('recurringPayment', 'block'));
  routes.on(RecurringPaymentsApi.unblockRecurringPayment, changing('recurringPayment', 'unblock'));
  routes.on(RecurringPaymentsApi.cancelRecurringPayment, changing('recurringPayment', 'cancel'));

  routes.on(InstallmentsApi.processInstallment, ({ key }, context) => {
    const installment = findInstallment(key);
    // Processing and settling have separate permissions, so being allowed one doesn't imply the
    // other.
    permit(installmentPermissions(context.member, installment).canProcess);
    return fullTransferView(processInstallment(bank, installment), context);
  });

  routes.on(InstallmentsApi.settleInstallment, ({ key }, { member }) => {
    const installment = findInstallment(key);
    permit(installmentPermissions(member, installment).canSettle);
    settleInstallment(installment);
  });
}
