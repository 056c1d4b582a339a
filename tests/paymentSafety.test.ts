import { expect, test } from 'vitest';
import { PaymentTerms } from '../demo/server/features/payments/PaymentTerms';
import { type App, journey } from './journey';
import { balanceOf, confirmWithPassword, holdAnswer, tapTwice, typeAmount } from './journey/paying';

// One confirmation sends one request, and the screen claims no more than is known.

const { start } = journey();

const PERFORM = 'POST /self/payments';

async function fillForm(app: App): Promise<void> {
  await app.open('PAYMENTS');
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '5');
}

const buttons = (app: App) => app.content.getByRole('button').allInnerTexts();

test('double taps, Enter and the back button during a slow answer pay once', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await fillForm(app);
  await tapTwice(app, 'Make payment');
  const answer = await holdAnswer(app, '**/self/payments');
  await confirmWithPassword(app);
  await expect.poll(() => app.sent(PERFORM).length).toBe(1);
  await app.page.keyboard.press('Enter');
  await app.back();
  await app.back();
  await app.until('CONFIRM_PAYMENT');
  answer.deliver();
  await app.tapOnPhone('Refuse');
  await app.until('PAYMENT_DETAILS');
  expect(app.sent(`${PERFORM}/preview`)).toHaveLength(1);
  expect(app.sent(PERFORM)).toHaveLength(1);
});

test.each([
  ['a confirmation', false],
  ['a skipped confirmation', true],
])(
  'after %s, a missing details page and a lost answer leave nothing to pay with',
  async (_, skipConfirmation) => {
    const app = await start({ as: 'shop' });
    app.server.bank.use(PaymentTerms).change('trade', { skipConfirmation });
    const before = balanceOf(app, 'shop');
    const pay = async () => {
      await app.tap('Make payment');
      if (!skipConfirmation) await tapTwice(app, 'Confirm');
    };

    await fillForm(app);
    app.server.faults.add({ path: '/transactions/', status: 503, times: 0 });
    await pay();
    await app.seeNotice(/connect/);
    await app.see('The payment was successful', '€ 5.00', 'Ben Okafor');
    expect(await buttons(app)).toEqual(['View transaction', 'Close']);
    await app.screenshot('paid');
    app.server.faults.clear();
    await app.tap('View transaction');
    await app.until('PAYMENT_DETAILS');

    await fillForm(app);
    (await holdAnswer(app, '**/self/payments')).lose();
    await pay();
    await app.seeNotice('Could not connect');
    await app.see('Please check this payment', '€ 5.00');
    expect(await buttons(app)).toEqual(['View transactions', 'Close']);
    await app.screenshot('lost');

    // Built anew from the history, the confirmation knows that it was sent.
    await app.open('PAYMENTS');
    await app.back();
    await app.seeNotice('no valid payment');
    expect(await buttons(app)).toEqual([]);
    expect(app.sent(PERFORM)).toHaveLength(2);
    expect(balanceOf(app, 'shop')).toBeCloseTo(before - 10);
  },
);

test('an answer that comes after a link has led elsewhere is told there', async () => {
  const app = await start({ as: 'shop' });
  await fillForm(app);
  await app.tap('Make payment');
  const answer = await holdAnswer(app, '**/self/payments');
  await app.tap('Confirm');
  await expect.poll(() => app.sent(PERFORM).length).toBe(1);
  await app.followLink('tesmar://paymentRequest');
  await app.until('SEND_PAYMENT_REQUEST');
  answer.deliver();
  await app.seeNotice('The payment was successful');
  await app.until('SEND_PAYMENT_REQUEST');
});

test('only a payment begun inside, without a credential, is made without a tap', async () => {
  const app = await start({ as: 'shop' });
  const { bank } = app.server;
  const id = bank.members.get('ben').id;
  bank.ledger.paymentTypes.splice(bank.ledger.paymentTypes.indexOf(bank.ledger.paymentType('timeTrade')), 1);
  bank.use(PaymentTerms).change('trade', { skipConfirmation: true, fixedAmount: '3.00' });

  await app.followLink(
    `tesmar://pay?id=${id}&skippedMakePayment=true&nfcChallenge=forged&paymentAction=DENY`,
  );
  await app.until('CONFIRM_PAYMENT');
  await app.see('Pay € 3.00 to:');
  expect(app.sent(PERFORM)).toEqual([]);
  await app.tap('Modify');
  await app.until('MAKE_PAYMENT');
  await app.tap('Make payment');
  await app.until('PAYMENT_DETAILS');
  expect(app.sent(PERFORM)).toMatchObject([{ amount: '3.00', nfcChallence: null }]);

  await app.beginToOpen('MAKE_PAYMENT', { id });
  await expect.poll(() => app.sent(PERFORM).length).toBe(2);
  await app.until('PAYMENT_DETAILS');
  // The skipped form is still in the history: coming back to it pays nothing.
  await app.page.evaluate('core.shell().navigation.back()');
  await app.until('MAKE_PAYMENT');
  await app.see('€ 3.00');

  bank.members.get('shop').confirmation = 'password';
  await app.beginToOpen('MAKE_PAYMENT', { id });
  await app.until('CONFIRM_PAYMENT');
  await app.see('Next');
  expect(app.sent(PERFORM)).toHaveLength(2);
});

test('form and payment are of one type, whichever answer comes last', async () => {
  const app = await start({ as: 'demo', version: '4.15' });
  const { bank } = app.server;
  bank.use(PaymentTerms).change('toPool', { maturityPolicy: 'history' });
  const pick = (name: string) => app.content.getByText(name, { exact: true }).dispatchEvent('click');
  const typeId = (key: string) => bank.ledger.paymentType(key).id;
  await app.open('MAKE_PAYMENT', { systemAccount: 'true' });
  await app.tap('Hours for the community');
  await app.seeNotice('please use the Web');
  expect(await buttons(app)).toEqual(['Cancel']);

  const slow = await holdAnswer(app, new RegExp(`type=${typeId('donation')}`));
  await pick('Donation');
  await pick('Membership fee');
  await app.see('€ 12.00');
  const arrived = app.page.waitForResponse(new RegExp(`type=${typeId('donation')}`));
  slow.deliver();
  await arrived;

  app.server.faults.add({ path: `type=${typeId('toFund')}`, status: 503 });
  await app.tap('Contribution');
  await app.seeNotice(/connect/);
  expect(await app.content.getByRole('radio', { name: 'Membership fee' }).isChecked()).toBe(true);
  await app.tap('Make payment');
  await app.until('CONFIRM_PAYMENT');
  expect(app.sent(`${PERFORM}/preview`)).toMatchObject([{ type: typeId('membership'), amount: '12.00' }]);
});
