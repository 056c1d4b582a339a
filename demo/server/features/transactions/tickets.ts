import { randomUUID } from 'node:crypto';
import type { LedgerAccount } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import { forbidden, permit } from '../../http/refusals';
import { checkPayment, pay } from './payments';
import { after } from './plans';
import { type Details, detailsOf, type Ticket } from './records';
import { maySee } from './rights';
import { Transactions } from './Transactions';
import { tellParties } from './tellParties';

export type TicketOrder = Details &
  Pick<Ticket, 'from' | 'to' | 'successUrl'> & { readonly expirationDate?: Date };

export function createTicket(bank: Bank, order: TicketOrder): Ticket {
  const store = bank.use(Transactions);
  const begun = store.begin(order);
  const { from, to, successUrl, expirationDate = after(begun.date, { field: 'days' }) } = order;
  const ticketNumber = randomUUID().replaceAll('-', '');
  return store.add<Ticket>({
    ...begun,
    kind: 'ticket',
    from,
    to,
    ticketNumber,
    status: 'open',
    expirationDate,
    successUrl,
  });
}

/**
 * Approves a ticket, and pays it at once. Only the ticket of a web shop is paid later, when the shop processes it. Pass
 * a date only to backdate the payments that the demonstration starts with.
 */
export function approveTicket(bank: Bank, ticket: Ticket, from: LedgerAccount, date?: Date): void {
  if (ticket.status !== 'open' || (ticket.from && ticket.from !== from)) throw forbidden('illegalAction');
  if (!date) checkPayment(bank, { ...detailsOf(ticket), from, to: ticket.to });
  ticket.from = from;
  ticket.status = 'approved';
  if (ticket.successUrl) tellParties(bank, 'ticket', ticket);
  else processTicket(bank, ticket, date);
}

export function processTicket(bank: Bank, ticket: Ticket, date?: Date): void {
  const { from, to, status } = ticket;
  if (status !== 'approved' || !from) throw forbidden('illegalAction');
  ticket.paidWith = pay(bank, { ...detailsOf(ticket), from, to, date, creationType: 'ticket' });
  ticket.status = 'processed';
  tellParties(bank, 'ticket', ticket);
}

export function endTicket(bank: Bank, ticket: Ticket, status: 'canceled' | 'expired'): void {
  if (ticket.status !== 'open' && ticket.status !== 'approved') throw forbidden('illegalAction');
  ticket.status = status;
  tellParties(bank, 'ticket', ticket);
}

/** Whoever knows a ticket's number can open it, as payers do. With its id, only its payer and its receiver can. */
export function findTicket({ bank, member }: Context, key: string): Ticket {
  const ticket = bank.use(Transactions).get(key, 'ticket');
  permit(key === ticket.ticketNumber || maySee(member, ticket));
  return ticket;
}

export function approveUrlOf({ address }: Bank, { ticketNumber }: Ticket): string {
  return `${address}/pay/${ticketNumber}`;
}
