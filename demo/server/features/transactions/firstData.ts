/*
 * Fills the bank with sample payments, plans, requests, external payments and tickets. One `order`
 * helper builds the dated orders, and the functions below pass them to the operations of the
 * neighbouring modules. The dates matter: `pay` doesn't run its check, announce the transfer or
 * write to the administration for an order that has one. The members and their main accounts must
 * exist beforehand.
 */
import type { Bank } from '../../bank/Bank';
import { daysAgo, inDays } from '../../bank/dates';
import { chargeBack, decideAuthorization, pay } from './payments';
import { changePlan, repeatPayment, schedulePayment } from './plans';
import type { Order } from './records';
import {
  deliverExternalPayment,
  endExternalPayment,
  payExternally,
  payRequest,
  requestPayment,
} from './requests';
import { approveTicket, createTicket, endTicket } from './tickets';

/** Adds transactions of every kind and in every state, each with its own description. */
export function addFirstData(bank: Bank): void {
  const account = (username: string) => bank.ledger.account(bank.members.get(username), 'main');
  // The length of the description sets the minute, which spreads the times after ten o'clock. "Set
  // of six bowls" has 16 characters, so that payment was made 16 days ago at 10:21.
  const order: NewOrder = (payer, payee, amount, description, days) => ({
    from: account(payer),
    to: account(payee),
    amount,
    description,
    date: daysAgo(days, 10, 5 + description.length),
  });
  addPayments(bank, order);
  addPlans(bank, order);
  addRequests(bank, order);
  addExternalPayments(bank, order);
  addTickets(bank, order);
}

type NewOrder = (payer: string, payee: string, amount: string, description: string, daysAgo: number) => Order;

function addPayments(bank: Bank, order: NewOrder): void {
  pay(bank, order('demo', 'leila', '120.00', 'Set of six bowls', 16));
  pay(bank, order('hugo', 'demo', '240.00', 'Piano at the wedding', 17));
  pay(bank, { ...order('demo', 'books', '23.50', 'Web shop order', 13), creationType: 'order' });
  pay(bank, {
    ...order('ben', 'shop', '7.40', 'Bread and rolls', 3),
    till: '1',
    receivedBy: bank.members.get('operator'),
  });
  // 8.60 needs no authorization, so the transfer exists at once. The condition is there because
  // `transfer` is undefined while a payment waits.
  const twice = pay(bank, order('demo', 'shop', '8.60', 'Apple pie, paid twice', 8)).transfer;
  if (twice) chargeBack(bank, twice, { description: 'Returned with our apologies', date: daysAgo(7, 9) });

  // Above 1000 and followed by no decision, so this payment goes on waiting for the
  // administration.
  pay(bank, order('grocer', 'demo', '1100.00', 'Concert for the anniversary', 2));
  // `pay` reserves 1262.50, the amount plus 1% contribution, and the denial releases it. The
  // amount has to stay above 1000: otherwise the payment wouldn't be pending and
  // `decideAuthorization` would throw.
  decideAuthorization(bank, pay(bank, order('demo', 'david', '1250.00', 'Second-hand piano', 40)), 'denied');
  const oven = pay(bank, order('shop', 'ivan', '1020.00', 'Wiring of the new oven', 21));
  // The date books the transfer and its fee of 10.20 on the day after the order, and keeps the
  // transfer from being announced.
  decideAuthorization(bank, oven, 'authorized', daysAgo(20, 9));
}

function addPlans(bank: Bank, order: NewOrder): void {
  schedulePayment(bank, order('demo', 'bikes', '270.00', 'City bicycle', 45), { installmentsCount: 6 });
  schedulePayment(bank, order('demo', 'marco', '85.00', 'Painting the hall', 4), {
    firstDate: inDays(10, 9),
  });
  schedulePayment(bank, order('ben', 'demo', '90.00', 'Keyboard', 20), { installmentsCount: 3 });
  schedulePayment(bank, order('zoe', 'shop', '150.00', 'Old dough mixer', 12), { installmentsCount: 3 });
  const course = order('demo', 'hannah', '60.00', 'Yoga course', 9);
  // Calls `changePlan` directly. The permissions for blocking a plan are checked in the routes,
  // not there.
  changePlan(schedulePayment(bank, course, { installmentsCount: 2, firstDate: inDays(5, 9) }), 'block');

  repeatPayment(bank, order('demo', 'farm', '18.00', 'Vegetable subscription', 24), {
    occurrenceInterval: { amount: 1, field: 'weeks' },
  });
  repeatPayment(bank, order('ben', 'shop', '12.00', 'Bread subscription', 40), { occurrencesCount: 12 });
}

function addRequests(bank: Bank, order: NewOrder): void {
  requestPayment(bank, order('demo', 'ben', '35.00', 'Garden fence mended', 1));
  requestPayment(bank, order('demo', 'hugo', '96.00', 'Portrait photographs', 2), {
    scheduling: 'scheduled',
    installmentsCount: 3,
    firstInstallmentIsImmediate: true,
  });
  requestPayment(bank, order('ben', 'demo', '30.00', 'Two piano lessons', 3));
  requestPayment(bank, order('carla', 'shop', '42.00', 'Rolls for the party', 2));
  const later = requestPayment(bank, order('demo', 'julia', '45.00', 'Tax return', 5));
  // The states of this request and of the denied and expired ones are written straight into the
  // records, so the fields that go with a state have to be set by hand as well.
  later.status = 'scheduled';
  later.processDate = inDays(4, 9);
  payRequest(bank, requestPayment(bank, order('demo', 'felix', '14.00', 'Two jars of honey', 11)), {
    date: daysAgo(10, 18),
  });
  const denied = requestPayment(bank, order('amir', 'demo', '15.00', 'Missed lesson', 15));
  denied.status = 'denied';
  denied.comments = 'I had called it off in time.';
  // Made 30 days ago with an expiration 23 days ago, so the date agrees with the status.
  requestPayment(bank, order('sam', 'demo', '9.50', 'Sheet music', 30), {
    expirationDate: daysAgo(23, 23, 59),
  }).status = 'expired';
}

function addExternalPayments(bank: Bank, order: NewOrder): void {
  // The recipient of an external payment is given by an e-mail address, so `to` is taken out. The
  // payee named in the order only fills its place.
  const send = ({ to: _, ...rest }: Order, toPrincipalValue: string) =>
    payExternally(bank, { ...rest, toPrincipalValue });
  send(order('demo', 'ben', '20.00', 'Happy birthday, Mia', 3), 'mia@example.org');
  send(order('ben', 'demo', '10.00', 'Welcome to Riverside', 6), 'noah@example.org');
  endExternalPayment(
    bank,
    send(order('demo', 'ben', '12.00', 'Wrong address', 19), 'mai@example.org'),
    'canceled',
  );
  // Kept in a variable because `send` drops the payee, which the delivery needs two days after the
  // payment.
  const joined = order('demo', 'zoe', '25.00', 'Birthday cake', 34);
  deliverExternalPayment(bank, send(joined, 'zoe@example.org'), joined.to, daysAgo(32, 12));
}

function addTickets(bank: Bank, order: NewOrder): void {
  // The counterpart of `send`: a ticket starts without a payer, so `from` is taken out of the
  // order.
  const issue = ({ from: _, ...rest }: Order, expirationDate?: Date) =>
    createTicket(bank, { ...rest, expirationDate });
  for (const [payee, payer, open, paid, expired] of [
    ['shop', 'demo', 'Cake to order', 'Breakfast for four', 'Sandwich platter'],
    ['demo', 'ben', 'Recital ticket', 'Song book', 'Metronome'],
    ['ben', 'anna', 'Bird house', 'Chair glued', 'Shelf brackets'],
  ] as const) {
    issue(order(payer, payee, '16.00', open, 1), inDays(6, 18));
    // The order keeps the payer for the approval. That follows at eleven, after the latest of
    // these tickets was issued: "Breakfast for four" gives 10:23.
    const settled = order(payer, payee, '21.50', paid, 6);
    approveTicket(bank, issue(settled), settled.from, daysAgo(6, 11));
    endTicket(bank, issue(order(payer, payee, '13.00', expired, 14)), 'expired');
  }
}
