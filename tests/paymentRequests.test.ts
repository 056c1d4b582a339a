/*
 * Follows payment requests through their life: sending, a changed expiration date, acceptance,
 * rescheduling, refusal and payment. Pages are reached by the transaction's id, and each action
 * passes through the common confirmation page before it takes effect. The tests compare three
 * views of one step: the notice, the body of the request sent, and the bank's balance or status.
 * Where two people take part, two applications share one demo server, so what one does is what the
 * other finds.
 */
import { expect, test } from 'vitest';
import { inDays } from '../demo/server/bank/dates';
import { schedulePayment } from '../demo/server/features/transactions/plans';
import { requestPayment } from '../demo/server/features/transactions/requests';
import { Transactions } from '../demo/server/features/transactions/Transactions';
import { type App, journey } from './journey';
import {
  accountOf,
  balanceOf,
  confirmWithPassword,
  enterPassword,
  tapTwice,
  typeAmount,
  UNCLEAR,
} from './journey/paying';

const { start } = journey();

/**
 * Starts from the details page on purpose, since the confirmation page needs what that page hands
 * over to it. It stops before anything is confirmed, so the caller can fill in fields or leave.
 */
async function act(app: App, id: string, action: string): Promise<void> {
  await app.open('TRANSACTION_DETAILS', { id });
  await app.tap(action);
  await app.until('CONFIRM_PAYMENT');
}

/**
 * Searches the transactions of one member, 'demo', and returns the first match. Without a match
 * the result is an empty string, so a wrong description shows up later, when a page is opened with
 * that id.
 */
function findId(
  { server: { bank } }: App,
  isMeant: (one: ReturnType<Transactions['all']>[number]) => boolean,
): string {
  return bank.use(Transactions).of(bank.members.get('demo')).find(isMeant)?.id ?? '';
}

test('a payment request is sent once, expires later, is accepted for another day, and then paid', async () => {
  const app = await start({ as: 'demo' });
  await app.open('SEND_PAYMENT_REQUEST');
  await app.fill('Login name', 'ben');
  await app.tap('Next');
  await app.until('MAKE_PAYMENT');
  await typeAmount(app, '18');
  await app.fill('Description', 'Tuning');
  await app.fill('Expiration date', '2099-01-02');
  // Switched on and, below, off again. The request must then go out as a direct one, without
  // anything left over from the installments that were shown in between.
  await app.tap('Scheduled');
  await app.see('Number of installments');
  await app.screenshot('request');
  await app.tap('Scheduled');
  await tapTwice(app, 'Send payment request');
  await app.until('TRANSACTION_DETAILS');
  await app.seeNotice('sent successfully');
  // The list must have exactly one entry although the button was tapped twice. The chosen day is
  // sent with its last second, 23:59:59, so that the request is still open during the whole of
  // that day.
  expect(app.sent('POST /self/payment-requests')).toMatchObject([
    { expirationDate: '2099-01-02T23:59:59.000', scheduling: 'direct', firstInstallmentIsImmediate: false },
  ]);
  const id = findId(app, ({ description }) => description === 'Tuning');

  await act(app, id, 'Change expiration date');
  // The field starts with the present date, so a member may confirm with a comment alone. The
  // request then repeats that date.
  expect(await app.field('Expiration date').inputValue()).toBe('2099-01-02');
  await app.fill('Comments', 'No hurry');
  await confirmWithPassword(app);
  await app.seeNotice('expiration date was changed');
  expect(app.sent(`POST /payment-requests/${id}/change-expiration`)).toEqual([
    { comments: 'No hurry', newExpirationDate: expect.stringMatching(/^2099-01-02T23:59:59/) },
  ]);
  await act(app, id, 'Change expiration date');
  // A day in the past is accepted by the form and refused after the password was entered, which
  // makes it a way to test an error that comes late.
  await app.fill('Expiration date', '2020-05-06');
  await confirmWithPassword(app);
  // The refused field is shown again in place of the password.
  await expect.poll(() => app.markedFields()).toEqual(['Expiration date']);
  await app.fill('Expiration date', '2099-05-06');
  await app.screenshot('expiration');
  await confirmWithPassword(app);
  await app.seeNotice('expiration date was changed');
  // Looks at the last request, because the same address has by now received the unchanged date and
  // the refused one as well.
  expect(app.sent(`POST /payment-requests/${id}/change-expiration`).at(-1)).toMatchObject({
    newExpirationDate: '2099-05-06T23:59:59.000',
  });

  // The payee's and the payer's applications work on one server. The balance is taken before the
  // acceptance, to be compared after each later step.
  const ben = await start({ server: app.server, as: 'ben' });
  const before = balanceOf(ben, 'ben');
  await act(ben, id, 'Accept');
  await ben.tap('Schedule to a custom date');
  await ben.tap('Next');
  await ben.seeNotice('Process date is required');
  await ben.screenshot('accept');
  // Stands for the date as changed above, 2099-05-06, and not for the one with which the request
  // was first sent.
  await ben.tap(/^Schedule to the expiration date/);
  await confirmWithPassword(ben);
  await ben.until('TRANSACTION_DETAILS');
  expect(ben.sent(`POST /payment-requests/${id}/accept`)).toMatchObject([
    { processDate: expect.stringMatching(/^2099-05-06/) },
  ]);

  await act(ben, id, 'Reschedule');
  await ben.fill('Process date', '');
  await ben.tap('Next');
  await ben.seeNotice('Process date is required');
  await ben.fill('Process date', '2099-02-03');
  await confirmWithPassword(ben);
  await ben.seeNotice('was rescheduled');
  // A payment that is merely scheduled for another day must not move money yet.
  expect(balanceOf(ben, 'ben')).toBe(before);

  await act(ben, id, 'Reschedule');
  await ben.tap('Process now');
  await confirmWithPassword(ben);
  await ben.until('TRANSACTION_DETAILS');
  // Null stands for processing at once. With it the amount of 18 leaves the account, which the
  // next check confirms with a tolerance for fractions.
  expect(ben.sent(`POST /payment-requests/${id}/reschedule`).at(-1)).toEqual({
    comments: '',
    processDate: null,
  });
  expect(balanceOf(ben, 'ben')).toBeCloseTo(before - 18);
});

test('requests and an external payment are denied or cancelled; the confirmation needs its hand-over', async () => {
  const app = await start({ as: 'demo' });
  const asked = findId(app, ({ description }) => description === 'Garden fence mended');
  const own = findId(app, ({ description }) => description === 'Two piano lessons');
  const external = findId(app, (one) => one.kind === 'externalPayment' && one.status === 'pending');

  // Opens the confirmation directly, with an id that exists and an action that would be allowed.
  // Without the data handed over by the details page there must be no button at all, as the user
  // couldn't see what is being confirmed.
  await app.open('CONFIRM_PAYMENT', {
    kind: 'PAYMENT_REQUEST',
    paymentAction: 'ACCEPT',
    transactionId: asked,
  });
  await app.seeNotice('no valid payment');
  expect(await app.content.getByRole('button').count()).toBe(0);

  // Refusing and cancelling share one flow and differ in address and notice. Unlike the other
  // actions here, their body is the bare comment and not an object.
  for (const [id, action, request, notice] of [
    [asked, 'Deny', `payment-requests/${asked}/reject`, 'request was denied'],
    [own, 'Cancel request', `payment-requests/${own}/cancel`, 'request was canceled'],
    [external, 'Cancel external payment', `external-payments/${external}/cancel`, 'payment was canceled'],
  ] as const) {
    await act(app, id, action);
    await app.fill('Comments', 'Sorry');
    await app.screenshot(action);
    await confirmWithPassword(app);
    await app.until('TRANSACTION_DETAILS');
    await app.seeNotice(notice);
    expect(app.sent(`POST /${request}`)).toEqual(['Sorry']);
  }
});

test('names both the payer and the payee to whoever acts for one of them, on each page', async () => {
  const app = await start({ as: 'broker' });
  const { bank } = app.server;
  bank.members.get('broker').confirmation = 'password';
  // Neither side is the broker, so the page can't leave out a name as being the user's own.
  const order = { amount: '42.00', from: accountOf(app, 'carla'), to: accountOf(app, 'shop') };
  const seeBoth = async (page: string) => {
    const text = await app.content.innerText();
    // Splitting by a name gives two pieces if it occurs exactly once; none gives one piece, a
    // repetition three. The text itself is passed along as the message for a failure.
    for (const name of ['Carla Moreno', 'Corner Bakery']) expect(text.split(name), text).toHaveLength(2);
    await app.screenshot(`others-${page}`);
  };
  const { id } = requestPayment(bank, order);
  // Nothing is confirmed within the loop, so one request serves all three actions. Accept has to
  // come last, because the lines after the loop go on from its confirmation page.
  for (const action of ['Change expiration date', 'Deny', 'Accept']) {
    await app.open('TRANSACTION_DETAILS', { id });
    await seeBoth('request');
    await app.tap(action);
    await app.until('CONFIRM_PAYMENT');
    await seeBoth(action);
  }
  await app.tap('Next');
  await seeBoth('password');
  // The response to the acceptance is dropped, which leads to the page for an unclear outcome.
  // That page must name both people too.
  app.server.faults.add({ path: `/payment-requests/${id}/accept`, drop: true });
  await enterPassword(app);
  await app.see(UNCLEAR);
  await seeBoth('unclear');

  // The first date lies nine days ahead, so the plan is still waiting and can be cancelled.
  const plan = schedulePayment(bank, order, { firstDate: inDays(9) });
  await app.open('TRANSACTION_DETAILS', { id: plan.id });
  await seeBoth('plan');
  await app.tap('Cancel this scheduled payment');
  await app.tap('Continue');
  await seeBoth('cancel');
  await enterPassword(app);
  await app.seeNotice('canceled');
  await seeBoth('canceled');
});

test.each(['Accept', 'Reschedule'])(
  '"%s" says that the payment of a request still needs an authorization',
  async (action) => {
    const app = await start({ as: 'demo' });
    const order = { from: accountOf(app, 'demo'), to: accountOf(app, 'ben'), amount: '1200' };
    const request = requestPayment(app.server.bank, order);
    // Rescheduling is offered for a request that has been accepted for a later day. Setting the
    // status on the bank's own object saves going through that acceptance.
    if (action === 'Reschedule') request.status = 'scheduled';
    await act(app, request.id, action);
    await confirmWithPassword(app);
    await app.until('TRANSACTION_DETAILS');
    await app.seeNotice('The payment has been submitted to further authorization');
    await app.screenshot(`${action}, pending`);
  },
);
