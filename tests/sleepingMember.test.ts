/*
 * Checks what the application does when a phone wakes after something has changed on the server:
 * new payments, an expired session or a long absence. The tests pass through `sleep`, which pauses
 * the phone, changes the bank and resumes, or do the same steps themselves when the clock has to
 * move too. Faults are set before the phone wakes, since the requests they are meant for start at
 * once.
 */
import { expect, test } from 'vitest';
import { signedAmount } from '../demo/server/bank/accounts';
import { pay } from '../demo/server/features/transactions/payments';
import { CODES } from '../demo/server/features/vouchers/firstData';
import { type App, journey } from './journey';
import { accountOf, typeAmount } from './journey/paying';
import { enterAmount, namePayer } from './journey/receiving';
import { pullUp, rowsOf, search } from './journey/rows';

const { start, expectProblem } = journey();

/** Lets the phone sleep while `happen` runs. */
async function sleep(app: App, happen: () => void): Promise<void> {
  const { push, members } = app.server.bank;
  await app.onPhone((phone) => phone.pause());
  // The server has to notice first that the phone no longer listens. Otherwise, `happen` could
  // still reach it as a live event, and the test would pass without any renewal on waking.
  await expect.poll(() => push.isListening(members.get('demo'))).toBe(false);
  happen();
  await app.onPhone((phone) => phone.resume());
}

/**
 * Gives back a function, so that the session ends only when `sleep` calls it, not while the
 * arguments are prepared.
 */
const expire = (app: App) => () => app.server.bank.sessions.expire(app.server.bank.members.get('demo'));

/**
 * Reads the account at the moment of the call, so it has to be called after `sleep` to contain the
 * latest payment.
 */
const balance = (app: App) =>
  `€ ${accountOf(app, 'demo').balance.toNumber().toLocaleString('en', { minimumFractionDigits: 2 })}`;

test('balances that were left open are renewed in place when the phone wakes, also before its line', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank, faults } = app.server;
  const payElsewhere = () =>
    void pay(bank, { from: accountOf(app, 'demo'), to: accountOf(app, 'ben'), amount: '3' });
  const screen = app.page.locator('#mainContent');
  const scrollTo = (place: number) => screen.evaluate((content, top) => content.scrollTo(0, top), place);
  const getPlace = () => screen.evaluate(({ scrollTop }) => scrollTop);

  await app.open('ACCOUNTS');
  // The request for the balance fails on waking, as if the network weren't back yet. The new
  // balance can then appear only if the application asks again.
  faults.add({ path: '/self/accounts', drop: true });
  await sleep(app, payElsewhere);
  await app.see(balance(app));
  // The user didn't ask for this request, so its failure must stay silent.
  expect(await app.notice.count()).toBe(0);

  await app.tap('Main account');
  await app.until('ACCOUNT_DETAILS');
  await app.tap('Filters');
  await app.tap('Debit');
  await search(app);
  await rowsOf(app).first().waitFor();
  await app.tap('Show more...');
  // Together with the filter and the opened "Show more...", this place is the state that a renewal
  // could lose by building the page anew.
  await scrollTo(200);
  await app.untilQuiet();
  faults.add({ path: '/self/accounts', drop: true });
  await sleep(app, payElsewhere);
  await app.see(balance(app), /Show less/);
  // Two rows, because `payElsewhere` has run twice by now: once on the page of accounts, and once
  // here.
  await expect
    .poll(() => rowsOf(app).filter({ hasText: 'Ben Okafor' }).filter({ hasText: '-3.00' }).count())
    .toBe(2);
  expect(await getPlace()).toBe(200);
  await app.see('Debit');
  expect(await app.notice.count()).toBe(0);

  await app.tap(rowsOf(app).first());
  await app.until('TRANSFER_DETAILS');
  // The third payment arrives while the details of a transfer cover the history, so the page below
  // has to be up to date when the user returns to it.
  await sleep(app, payElsewhere);
  await app.back();
  await app.see(balance(app));
});

test('a history that was left open gets the new payments when the phone wakes, with the balance', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank, faults } = app.server;
  const [demo, ben] = [accountOf(app, 'demo'), accountOf(app, 'ben')];
  // Books two transfers for each count, one out and one back, so the balance ends as it began. A
  // changed balance therefore can't be what tells the application about the new rows.
  const swap = (count: number) => () => {
    for (let i = 0; i < count; i++) {
      bank.ledger.book({ from: demo, to: ben, amount: '0.01', description: `Out ${i}` });
      bank.ledger.book({ from: ben, to: demo, amount: '0.01', description: `Back ${i}` });
    }
  };
  const shown = async () => (await rowsOf(app).locator('.rowDescription').allInnerTexts()).slice(0, 4);
  // Compares the rows with the ledger, which appends: its last `count` transfers, reversed, are
  // the newest first. This finds gaps, duplicates and a wrong order alike.
  const expectAll = async (count: number) => {
    await expect.poll(() => rowsOf(app).count()).toBe(count);
    const figures = await rowsOf(app).locator('.rowFigure').allInnerTexts();
    const newest = demo.transfers.slice(-count).reverse();
    // Strips what is only for display, so that '€ +1,250.00' becomes '1250.00'. The minus stays,
    // as it is part of the signed amount.
    expect(figures.map((text) => text.replace(/[€ +,]/g, ''))).toEqual(
      newest.map((transfer) => signedAmount(demo, transfer).toPlainString()),
    );
  };
  await app.open('ACCOUNT_DETAILS', { typeId: 'main' });
  await expectAll(40);
  // The line fails while the list is loaded, and the balance is as it was.
  faults.add({ path: '/history?', drop: true });
  await sleep(app, swap(1));
  await expect.poll(shown).toEqual(['Back 0', 'Out 0', expect.anything(), expect.anything()]);
  // The 40 rows of the first page and the two new ones.
  await expectAll(42);

  // The two new rows have moved the older ones down on the server, so page 1 begins with two rows
  // that are already shown. They must not appear twice: 42 rows grow to 80 and then 120, not to 82
  // and 122.
  await pullUp(app);
  await pullUp(app);
  await expectAll(120);
  // Takes the requests made so far out of the way, so that `asked` below contains only those made
  // after waking.
  await app.requests();
  const row = rowsOf(app).nth(100);
  await row.scrollIntoViewIfNeeded();
  const place = (await row.boundingBox())?.y ?? 0;
  await sleep(app, swap(10));
  await expectAll(140);
  // Twenty new rows above turn row 100 into row 120. It must stay at the same height on the
  // screen, so that the user doesn't lose the place.
  expect((await rowsOf(app).nth(120).boundingBox())?.y).toBeCloseTo(place, 0);
  const asked = (await app.requests({ withQuery: true })).filter((request) => request.includes('/history?'));
  // Twenty new rows fit into one page of 40, so a single request has to be enough, however many
  // rows are loaded.
  expect(asked).toEqual([expect.stringContaining('page=0')]);
  // Meanwhile, a payment arrives that no event tells of.
  swap(1)();
  await pullUp(app);

  // Fifty new rows are more than a page, so the first page no longer adjoins the rows that were
  // loaded. The list starts over with 40 rows at the top, as keeping the old ones would leave a
  // gap.
  await sleep(app, swap(25));
  await expectAll(40);
  expect(await app.page.locator('#mainContent').evaluate(({ scrollTop }) => scrollTop)).toBe(0);
  await pullUp(app);
  await expectAll(80);

  // The user leaves for a moment before the response has come.
  faults.add({ path: '/history?', delay: 2000 });
  // Created before the phone wakes, since the request could otherwise be over before anyone waits
  // for it.
  const request = app.page.waitForRequest(/\/history\?/);
  await sleep(app, swap(1));
  await request;
  await app.tap(rowsOf(app).first());
  await app.until('TRANSFER_DETAILS');
  await app.back();
  // The 80 rows from before and the two from `swap(1)`: the response that came late or was asked
  // for again is neither lost nor added twice.
  await expectAll(82);
});

test('a phone that wakes after its session says so, in place of showing an old balance', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await app.open('ACCOUNTS');
  await sleep(app, expire(app));
  await app.popup.getByText(/session has expired/i).waitFor();
  await app.screenshot('expired');
  // Nobody has asked for this request, so its refusal doesn't take the question away.
  const refusal = app.page.waitForResponse(/fcm-tokens/);
  await app.onPhone(({ answers }) => {
    answers['messaging.getToken'] = { value: 'new-token' };
    document.dispatchEvent(new Event('pushTokenChanged'));
  });
  expect((await refusal).status()).toBe(401);
  // Lets the refusal take its full effect. Only then does the tap on 'Yes' prove that the question
  // has survived it.
  await app.untilQuiet();
  await app.tap('Yes');
  await app.until('LOGIN');
});

test('a page that opens while the phone learns of the end of its session leaves the question about it open', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  // A placeholder until the promise below hands over its `resolve`, which happens at once, as a
  // promise runs its function synchronously.
  let openPage = () => {};
  const isReady = new Promise<void>((resolve) => {
    openPage = resolve;
  });
  // Holds back the scripts of pages, so that HELP stays half open until `openPage` is called and
  // the refusal is sure to come first.
  await app.page.route('**/mobile/*.js', (route) => isReady.then(() => route.fallback()));
  const refusal = app.page.waitForResponse((answer) => answer.status() === 401);
  await app.beginToOpen('HELP');
  await sleep(app, expire(app));
  await refusal;
  // The response has arrived, but the application still needs a moment to handle it and show the
  // question.
  await app.page.waitForTimeout(100);
  openPage();
  await app.until('HELP');
  await app.popup.getByText(/session has expired/i).waitFor();
});

test("a shop's phone forgets after a long sleep what a customer has typed, but not what its owner has", async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  const { members } = app.server.bank;
  members.get('shop').confirmation = 'password';
  // The clock has to be under the test's control before `sleepOver` can move it.
  await app.page.clock.install();
  const sleepOver = async () => {
    await app.tap('Next');
    const box = app.content.locator('.credentialStep input[type=password]:visible');
    await box.fill('1234');
    await app.onPhone((phone) => phone.pause());
    // Moves the time three minutes ahead without waiting and without running the timers in
    // between, like a phone whose scripts stood still.
    await app.page.clock.setSystemTime(await app.page.evaluate(() => Date.now() + 180_000));
    await app.onPhone((phone) => phone.resume());
    return box.inputValue();
  };
  await app.open('RECEIVE_PAYMENT');
  await enterAmount(app, '4.00');
  await namePayer(app, 'ben');
  expect(await sleepOver()).toBe('');

  await app.open('CONFIRM_REDEEM_VOUCHER', { token: CODES.giftCard });
  await typeAmount(app, '10.00');
  await app.tap('Next');
  await app.until('PREVIEW_REDEEM_VOUCHER');
  expect(await sleepOver()).toBe('');

  // Here the shop pays from its own account, so the password is the owner's and stays. In the two
  // cases above, a customer typed it on the shop's phone.
  await app.open('MAKE_PAYMENT', { id: members.get('ben').id });
  await typeAmount(app, '4.00');
  await app.tap('Make payment');
  expect(await sleepOver()).toBe('1234');
});

// `PAYMENT` stands for the id of a transfer that exists only once the test has booked it.
test.each([
  ['notifications?notificationId=1&entityType=transfer&entityId=PAYMENT', 'TRANSFER_DETAILS'],
  ['messages', 'MESSAGES'],
  ['accounts', 'ACCOUNTS'],
] as const)(
  'a push message %s that is tapped after the session waits for the next login',
  async (link, anchor) => {
    const app = await start({ as: 'demo', phone: 'android' });
    const { bank } = app.server;
    const payment = pay(bank, { from: accountOf(app, 'ben'), to: accountOf(app, 'demo'), amount: '3' });
    const tapMessage = () =>
      app.page.evaluate(
        `pretendPhone.receivePush(${JSON.stringify({
          customUrl: `tesmar://${link.replace('PAYMENT', payment.transfer?.id ?? '')}`,
          userId: bank.members.get('demo').id,
        })})`,
      );
    await sleep(app, expire(app));
    await tapMessage();
    await app.until('LOGIN');
    await app.submitLogin('demo');
    await app.tapOnPhone('Refuse');
    await app.until(anchor);

    // Once the page has opened, or failed in another way, the link is done.
    await app.open('HOME');
    await app.untilQuiet();
    expectProblem('Unknown server error');
    // The link now fails for a reason other than the session, so it counts as done and must not be
    // kept for later.
    app.server.faults.add({ path: '/api/', method: 'GET', status: 500, body: {} });
    await tapMessage();
    await app.seeNotice('Internal error');
    await app.open('HELP');
    await sleep(app, expire(app));
    await app.tap('Yes');
    await app.until('LOGIN');
    await app.submitLogin('demo');
    await app.tapOnPhone('Refuse');
    // The second login leads to the home page: neither the link that opened nor the one that
    // failed is followed again.
    await app.until('HOME');
  },
);
