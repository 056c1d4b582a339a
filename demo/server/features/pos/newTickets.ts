/*
 * Lets a member who can receive payments put an amount on a ticket for somebody else to pay. One
 * list drives all of it: the payment types that start at a member's account, are not for transfers
 * between own accounts and end at a type of account that the owner has. That list decides the
 * permission, the types offered by the form and those a new ticket may use.
 */
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import type { Member } from '../../bank/Members';
import { traderOf } from '../../bank/rights';
import { accountView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { readDetails, typesView } from '../payments/orders';
import { createTicket } from '../transactions/tickets';
import { transactionSummary } from '../transactions/transactionSummary';

/** Members create tickets. Whoever scans the code of a ticket can pay its amount to the member. */
export const newTickets: Feature = (bank, routes) => {
  const { ledger } = bank;
  const typesTo = (owner: Member) =>
    ledger.paymentTypes.filter(
      ({ from, to, isBetweenOwnAccounts }) =>
        from.isForMembers &&
        !isBetweenOwnAccounts &&
        ledger.accountsOf(owner).some(({ type }) => type === to),
    );

  bank.views.permissions.add((member) => {
    const receives = typesTo(traderOf(member)).length > 0;
    return { banking: { tickets: { view: receives, create: receives } } };
  });

  routes.on(TicketsApi.dataForNewTicket, ({ user, type }, { actFor }) => {
    const owner = actFor(user);
    return { ...typesView(bank, typesTo(owner), type), accounts: ledger.accountsOf(owner).map(accountView) };
  });
  routes.on(TicketsApi.newTicket, ({ user, ticketNew }, context) => {
    const owner = context.actFor(user);
    const details = readDetails(context, typesTo(owner), ticketNew);
    // The chosen type settles the receiving account, since typesTo only lets through types whose
    // target is among the owner's account types.
    const to = ledger.account(owner, details.type.to.id);
    return transactionSummary(bank, createTicket(bank, { ...details, to, till: context.session?.till?.id }));
  });
};
