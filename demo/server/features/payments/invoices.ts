/*
 * Serves payments where the receiver fixes the details beforehand. An easy invoice exists just as
 * data in the request: the view turns it into a filled-in form, and the payer then sends it like
 * an ordinary payment through `readOrder` and `previewOrder` or `performOrder`. A ticket, in
 * contrast, is a stored record that `findOpen` looks up and matches to the payer's account before
 * it is previewed or approved. Guests may view an easy invoice, so `invoiceView` has to work
 * without a payer.
 */
import { EasyInvoicesApi } from '@/rest/api/banking/EasyInvoicesApi';
import type { PerformPayment } from '@/rest/api/banking/PaymentsApi';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import { TicketsApi as OldTicketsApi } from '@/rest/api/compatibility/TicketsApi';
import type { EasyInvoiceData } from '@/rest/model/banking/PaymentData';
import type { Decimal } from '@/utils/Decimal';
import type { Context } from '../../bank/Context';
import { valueViews } from '../../bank/customFields';
import { findByKey } from '../../bank/search';
import { currencyView, userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { forbidden } from '../../http/refusals';
import { Validation } from '../../http/Validation';
import { approveTicket, findTicket } from '../transactions/tickets';
import { transactionSummary } from '../transactions/transactionSummary';
import { otherParty, performOrder, previewDirect, previewOrder, readOrder, typesView } from './orders';

interface InvoiceQuery {
  readonly amount?: Decimal | null;
  readonly currency?: string | null;
  readonly type?: string | null;
  readonly customFields: readonly string[];
}

/** Payments that the receiver prepares and the payer scans: easy invoices and tickets. */
export const invoices: Feature = (bank, routes) => {
  const { ledger } = bank;
  const anyone = { access: 'anyone' } as const;

  routes.on(
    EasyInvoicesApi.dataForPerformEasyInvoice,
    (query, context) => invoiceView(context, query.to, query),
    {
      ...anyone,
      since: '4.12',
    },
  );
  // Serves clients before 4.12, which name the receiver `user` instead of `to`. The answer is the
  // same.
  routes.on(
    OldTicketsApi.getDataForEasyInvoice,
    (query, context) => invoiceView(context, query.user, query),
    {
      ...anyone,
      before: '4.12',
    },
  );

  const read = (context: Context, sent: PerformPayment) => {
    // An invoice carries no owner in the request, so the payer is always resolved from `self`.
    const payer = context.actFor('self');
    return readOrder(context, payer, otherParty(context, payer, sent.subject), sent);
  };
  routes.on(
    EasyInvoicesApi.previewEasyInvoice,
    ({ performPayment: sent }, context) => previewOrder(context, read(context, sent), sent),
    { since: '4.12' },
  );
  routes.on(
    EasyInvoicesApi.performEasyInvoice,
    ({ performPayment: sent }, context) => performOrder(context, read(context, sent), sent),
    { since: '4.12' },
  );

  // Gives the ticket with the account that would pay it. The ticket must be open, must not pay
  // into that same account, and must name either this account as payer or none. A ticket without
  // `from` can thus be paid by anyone but its receiver who has an account of the right type.
  const findOpen = (key: string, context: Context) => {
    const ticket = findTicket(context, key);
    const from = ledger.account(context.actFor('self'), ticket.type.from.id);
    const isForHim = from !== ticket.to && (ticket.from ?? from) === from;
    if (ticket.status !== 'open' || !isForHim) throw forbidden('illegalAction');
    return { ticket, from };
  };
  routes.on(TicketsApi.previewTicket, ({ ticket: key }, context) => {
    const { ticket, from } = findOpen(key, context);
    // The ticket itself may have no payer, so the account found above takes the place of its
    // `from`.
    return previewDirect(context, { ...ticket, from });
  });
  routes.on(TicketsApi.approveTicket, ({ ticket: key }, context) => {
    const { ticket, from } = findOpen(key, context);
    approveTicket(bank, ticket, from);
    return {
      ticketStatus: ticket.status,
      transaction: ticket.paidWith && transactionSummary(bank, ticket.paidWith),
    };
  });
};

/** A guest gets the payment types by which any member could pay. An amount without currency and type is in euros. */
function invoiceView(context: Context, to: string, query: InvoiceQuery): EasyInvoiceData {
  const { bank, session } = context;
  // For a guest, null means that the payer is unknown, not that the system pays. `otherParty` then
  // applies no list of allowed users.
  const payer = session ? context.actFor('self') : null;
  const payee = otherParty(context, payer, to);
  // An amount of 5 alone is taken as euros. With a type but no currency, nothing is assumed,
  // because the type already determines the currency.
  const currency = query.currency ?? (query.amount && !query.type ? 'eur' : null);
  // `typesBetween` can't serve a guest, as it would read the null payer as the system. Instead, a
  // type for a member as payee must lead back to the same account type, and one for the system
  // must lead to a different one.
  const possible = session
    ? bank.ledger.typesBetween(payer, payee)
    : bank.ledger.paymentTypes.filter(
        (type) => type.from.isForMembers && (payee ? type.to === type.from : type.to !== type.from),
      );
  const types = possible.filter(
    (type) =>
      (!currency || findByKey([type.from.currency], currency)) &&
      (!query.type || findByKey([type], query.type)),
  );
  // The currency and the custom fields follow the first matching type. If none matches, the
  // currency stays undefined and the list of custom values is built from no fields.
  const [first] = types;
  const validation = new Validation();
  const amount = query.amount ? validation.amount('amount', query.amount).toPlainString() : undefined;
  validation.done();
  // Splits at the first colon only, so `project:a:b` gives the field `project` the value `a:b`.
  // The `s` flag lets a value contain line breaks.
  const values = Object.fromEntries(query.customFields.map((text) => text.split(/:(.*)/s, 2)));
  return {
    ...typesView(bank, types),
    to: payee ? userView(payee) : undefined,
    amount,
    currency: first && currencyView(first.from.currency),
    customValues: valueViews(bank, first?.customFields ?? [], values),
  };
}
