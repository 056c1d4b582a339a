/*
 * Checks the pages for accounts, payment requests, scheduled payments and a shop's takings against
 * the ledger of the demo bank. The tests act in the browser and book payments directly on the
 * server, then compare what is shown with balances read from the same ledger. Many also look at
 * the requests that were sent, through queriesOf. Reading the requests empties the list, so a test
 * reads them once before the step that it wants to examine.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { Decimal } from '@/utils/Decimal';
import { daysAgo } from '../demo/server/bank/dates';
import { type App, journey } from './journey';
import { accountOf } from './journey/paying';
import { pullUp, rowsOf, search } from './journey/rows';

const { start, demonstrate } = journey();

/** The queries of all requests to this path since the requests were last read. */
async function queriesOf(app: App, path: string): Promise<Record<string, string>[]> {
  // The method is replaced by a made-up host so that the rest can be parsed as a URL. "GET
  // /api/self/accounts/7/history?page=0" thus gives { page: '0' } for the path "/history". If a
  // parameter occurs twice, only its last value is kept.
  return (await app.requests({ withQuery: true }))
    .map((request) => new URL(request.replace('GET ', 'http://bank')))
    .filter(({ pathname }) => pathname.endsWith(path))
    .map(({ searchParams }) => Object.fromEntries(searchParams));
}

it('shows a balance of millions in one line on the smallest phone, and a usual one larger with the largest text', async () => {
  const app = await start({ as: 'demo', width: 320 });
  const main = accountOf(app, 'demo');
  // Opens the accounts anew each time, because the text size and the balance change between the
  // measurements.
  const measure = async () => {
    await app.open('ACCOUNTS');
    return app.content
      .locator('.infoBoxLabelBalance')
      .first()
      .evaluate((balance) => {
        // A range around the text has a rectangle for each line that the text takes, so a balance
        // that wraps once counts as 2. The element's own box would be one rectangle however often
        // it wraps.
        const text = document.createRange();
        text.selectNodeContents(balance);
        return {
          size: Number.parseFloat(getComputedStyle(balance).fontSize),
          lines: text.getClientRects().length,
        };
      });
  };
  const usual = await measure();
  await app.chooseLargestText();
  expect((await measure()).size).toBeGreaterThan(usual.size * 1.3);
  // Books just what is missing to the wanted balance: if the account holds 1,000.00, Ben pays
  // 1,233,567.89. The text is still at its largest size here, which is the hardest case for a
  // single line.
  const amount = Decimal.parse('1234567.89').subtract(main.balance);
  app.server.bank.ledger.book({ from: accountOf(app, 'ben'), to: main, amount });
  const large = await measure();
  await app.see('€ 1,234,567.89');
  expect(large.lines).toBe(1);
  // One line alone could be had by shrinking the text, so the long balance must also stay larger
  // than a short one at the usual text size.
  expect(large.size).toBeGreaterThan(usual.size);
});

it('shows a payment that comes in while the user watches, or has only left for a row', async () => {
  const app = await start({ as: 'demo' });
  const { ledger } = app.server.bank;
  const [main, ben] = [accountOf(app, 'demo'), accountOf(app, 'ben')];
  const receive = (description: string) => ledger.pay({ from: ben, to: main, amount: '1.25', description });
  // The balance is read from the ledger at each call, so the expected text includes all payments
  // made up to then.
  const seeBalance = () =>
    app.see(`€ ${main.balance.toNumber().toLocaleString('en', { minimumFractionDigits: 2 })}`);
  /** A payment comes after the bank has answered, but before the answer arrives. */
  const answerLate = (address: RegExp, description: string) =>
    app.page.route(
      address,
      async (route) => {
        // The order matters: the answer is fetched first and so lacks the payment, which is then
        // booked. The pause lets news of the payment reach the page before the outdated answer
        // does. Only one request is treated this way, so a later load gets a current answer.
        const response = await route.fetch();
        receive(description);
        await app.page.waitForTimeout(200);
        await route.fulfill({ response });
      },
      { times: 1 },
    );
  // The payments below have to be noticed by an open page, so none is made before the application
  // listens for them.
  await app.untilListening('demo');
  await answerLate(/\/self\/accounts$/, 'Flour');
  await app.open('ACCOUNTS');
  await seeBalance();
  receive('Bread');
  await seeBalance();

  await app.tap('Main account');
  await app.see('Bread');
  receive('Rolls');
  await app.see('Rolls');
  await seeBalance();
  await app.tap('Filters');
  // The pattern needs a query right after the account's id. It therefore matches the account
  // itself, but not its history, whose path goes on with another slash.
  await answerLate(/\/self\/accounts\/[^/]+\?/, 'Buns');
  await app.field('Description').press('Enter');
  await app.see('Buns');
  await seeBalance();

  const row = rowsOf(app).nth(20);
  await row.scrollIntoViewIfNeeded();
  await app.untilQuiet();
  // Remembers the text and the height of row 20. Pie is booked directly, and Cake while the
  // history that is loaded because of Pie is on its way. Both are put above, so the same row is
  // later found at index 22 and must not have moved on the screen.
  const [text, place] = [await row.innerText(), (await row.boundingBox())?.y ?? 0];
  await answerLate(/\/history\?/, 'Cake');
  receive('Pie');
  await expect
    .poll(() =>
      rowsOf(app)
        .filter({ hasText: /Pie|Cake/ })
        .count(),
    )
    .toBe(2);
  expect(await rowsOf(app).nth(22).innerText()).toBe(text);
  // The place is kept in whole pixels.
  expect(Math.abs(((await rowsOf(app).nth(22).boundingBox())?.y ?? 0) - place)).toBeLessThan(2);

  await app.tap(rowsOf(app).nth(22));
  await app.until('TRANSFER_DETAILS');
  receive('Tart');
  await app.back();
  await expect.poll(() => rowsOf(app).first().innerText()).toContain('Tart');
  await seeBalance();

  // After a change, the history is loaded anyway: the payment that has come meanwhile needs no second look.
  await app.tap(rowsOf(app).first());
  await app.until('TRANSFER_DETAILS');
  await app.page.evaluate('core.shell().navigation.markKeptPagesForUpdate()');
  // The label of the notifications button changes when news of a payment arrives. Waiting for that
  // makes sure that the page in the background has heard of Scone before the user goes back.
  const getCount = () => app.button(/^Notifications/).getAttribute('aria-label');
  const count = await getCount();
  receive('Scone');
  await expect.poll(getCount).not.toBe(count);
  // Throws away the requests so far, so that the count below covers only what going back has
  // caused.
  await app.requests();
  await app.back();
  await app.see('Scone');
  // Only paths that end with an account's id are counted, not its history. A second one would mean
  // that the page was loaded once for the change and again for the payment.
  expect((await app.requests()).filter((request) => /accounts\/[^/]+$/.test(request))).toHaveLength(1);
});

it('opens the history of an account, which loads more pages, filters and keeps its scroll position', async () => {
  const app = await start({ as: 'demo' });
  const { ledger } = app.server.bank;
  const main = accountOf(app, 'demo');
  const balance = () => `€ ${main.balance.toNumber().toLocaleString('en', { minimumFractionDigits: 2 })}`;
  await app.open('ACCOUNTS');
  await app.see(balance(), 'Time account', 'Savings');
  await app.screenshot('accounts');
  await app.tap('Main account');
  await app.until('ACCOUNT_DETAILS');
  await app.see('My half of the concert tickets');
  await app.screenshot('history');
  await app.tap('Show more...');
  await app.see('Begin of period', 'Total paid', 'Net income');
  await app.screenshot('history-more');

  // This row doesn't exist yet: with 40 rows shown, it is the one at index 50. A locator is looked
  // up only when it is used, which happens after pullUp has loaded the next page.
  const row = rowsOf(app).nth((await rowsOf(app).count()) + 10);
  await pullUp(app);
  await app.untilQuiet();
  await row.scrollIntoViewIfNeeded();
  const place = (await row.boundingBox())?.y;
  await app.tap(row);
  await app.until('TRANSFER_DETAILS');
  // Empties the list of requests, so that the check below proves that going back restores the page
  // without asking the server.
  await app.requests();
  await app.back();
  await expect.poll(async () => (await row.boundingBox())?.y).toBe(place);
  expect(await app.requests()).toEqual([]);

  await app.tap('Filters');
  await app.tap('Credit');
  await app.fill('Description', 'piano');
  await app.choose('Period', 'Last 5 years');
  await app.screenshot('history-filters');
  await app.field('Description').press('Enter');
  await app.see('Credit', 'piano', 'Piano at the wedding', balance());
  await app.screenshot('history-found');
  const [searched] = await queriesOf(app, '/history');
  expect(searched).toMatchObject({ direction: 'credit', description: 'piano', page: '0' });

  // The user clears the filters, but leaves without searching: further pages and reloads still use the last search.
  await app.tap('Filters');
  await app.tap('Clear selection');
  await app.back();
  await pullUp(app);
  // The second page must be asked for with the very filters of the first, although the form was
  // cleared in between.
  expect((await queriesOf(app, '/history'))[0]).toEqual({ ...searched, page: '1' });
  await app.tap('Piano at the wedding');
  await app.until('TRANSFER_DETAILS');
  // The new payment fits the last search, as a credit with "Piano" in its description. It can
  // appear only if the marked page is loaded again with those filters.
  ledger.book({
    from: accountOf(app, 'ben'),
    to: main,
    amount: '3',
    description: 'Piano stool',
  });
  await app.page.evaluate('core.shell().navigation.markKeptPagesForUpdate()');
  await app.requests();
  await app.back();
  await app.see('Piano stool', balance());
  expect((await queriesOf(app, '/history'))[0]).toEqual(searched);

  await app.tap('Filters');
  await app.tap('Debit');
  await app.choose('Period', 'Other dates');
  const dates = app.content.locator('input[type=date]');
  // The period begins a day after it ends, so the search must be refused in the browser.
  await dates.first().fill('2024-05-02');
  await dates.last().fill('2024-05-01');
  await search(app);
  await app.seeNotice('The date period is not valid');
  await app.back();
  await pullUp(app);
  // Had the refused search been sent, it would be the first request here. Instead comes page 2,
  // after pages 0 and 1, because the reload in between has not set the paging back.
  expect((await queriesOf(app, '/history'))[0]).toEqual({ ...searched, page: '2' });

  await app.tap('Filters');
  await app.tap('Clear selection');
  await app.tap(app.field('User'));
  // The text goes to whatever has the focus after the tap, which need not be the field that was
  // tapped.
  await app.page.keyboard.insertText('okafor');
  await app.tap('Ben Okafor');
  await search(app);
  await app.see('User', 'Ben Okafor');
  const { id } = app.server.bank.members.get('ben');
  expect((await queriesOf(app, '/history'))[0]).toMatchObject({ user: id });
});

it('hides accounts, and skips the list of accounts when only one is left', async () => {
  const app = await start({ as: 'demo', width: 320 });
  // Without an id the page can't tell which account to show and says so. With one, it opens
  // directly.
  await app.beginToOpen('ACCOUNT_DETAILS');
  await app.seeNotice('not available');
  await app.open('ACCOUNT_DETAILS', { id: 'time' });
  await app.see('Time account', '2.00 h');
  await app.open('ACCOUNT_VISIBILITY');
  // The main account can't be hidden, so at least one account is left whatever the user chooses.
  expect(await app.field(/Main account/).isDisabled()).toBe(true);
  await app.tap('Time account');
  await app.screenshot('visibility');
  await app.tap('Savings');
  await app.tap('Save settings');
  await app.until('HOME');

  // Hiding two accounts leaves only the main one, so the list gives way to its details. That is
  // why the test waits for another page than the one it asked for, and why going back leads to
  // HOME and not to the list.
  await app.beginToOpen('ACCOUNTS');
  await app.until('ACCOUNT_DETAILS');
  await app.see('Main account', 'My half of the concert tickets');
  await app.screenshot('history-320');
  await app.back();
  await app.until('HOME');
});

it.each(['4.12', undefined])('lists requests and external payments (server %s)', async (version) => {
  const app = await start({ as: 'demo', version });
  await app.open('PAYMENT_REQUESTS');
  await app.screenshot('requests-menu');
  await app.tap('Incoming payment requests');
  await app.until('PAYMENT_REQUEST_SEARCH');
  await app.see('Ben Okafor', 'Garden fence mended', '€ -35.00', 'Open, Scheduled');
  await app.screenshot('requests');
  // The choice in the menu becomes the filter of the search: requests that the user has to pay
  // count as debits, and only open and scheduled ones are asked for.
  expect(await queriesOf(app, '/transactions')).toMatchObject([
    { kinds: 'paymentRequest', paymentRequestStatuses: 'open,scheduled', direction: 'debit' },
  ]);
  await app.tap('Garden fence mended');
  await app.until('TRANSACTION_DETAILS');
  await app.back();
  await app.back();

  await app.tap('Closed payment requests');
  await app.see('Missed lesson', 'Two jars of honey');
  await app.tap('Filters');
  await app.tap(app.field('User'));
  await app.page.keyboard.insertText('felix');
  await app.tap(/^Felix/);
  await app.screenshot('requests-filters');
  await search(app);
  await expect
    .poll(() => rowsOf(app).allInnerTexts())
    .toEqual([expect.stringContaining('Two jars of honey')]);

  await app.open('EXTERNAL_PAYMENT_SEARCH');
  await app.see('mia@example.org', 'Wrong address');
  await app.screenshot('external');
  await app.tap('Filters');
  await app.choose('External payment status', 'Pending');
  await search(app);
  await expect.poll(() => rowsOf(app).allInnerTexts()).toEqual([expect.stringContaining('mia@example.org')]);
});

it('lists installments, and offers only what is permitted', async () => {
  const server = await demonstrate();
  // Permissions are taken away on the server before the application starts, so the menus are built
  // without them from the beginning.
  server.bank.views.permissions.add(() => ({
    banking: {
      externalPayments: { perform: false },
      paymentRequests: { view: false, sendToSystem: false, sendToUser: true },
    },
  }));
  const app = await start({ server, as: 'demo' });
  await app.open('SCHEDULED_PAYMENTS');
  await app.see('Number: 3 of 6', '€ -45.00');
  await app.screenshot('installments');
  await app.tap('Filters');
  await app.tap('Credit');
  await app.choose('Status', 'Scheduled');
  await app.screenshot('installments-filters');
  await search(app);
  // The order is checked as well as the number of rows. The s flag lets the pattern run across the
  // line breaks between the name and the number of the installment.
  await expect
    .poll(() => rowsOf(app).allInnerTexts())
    .toEqual([expect.stringMatching(/Ben Okafor.*2 of 3/s), expect.stringMatching(/Ben Okafor.*3 of 3/s)]);
  await app.tap('Number: 2 of 3');
  await app.until('TRANSACTION_DETAILS');
  await app.see('Keyboard');

  await app.open('PAYMENT_REQUESTS');
  // Of the three permissions for requests only sending to users is left, so the menu has a single
  // button.
  expect(await app.buttons()).toEqual([expect.stringContaining('Send a payment request to another user')]);
  // Without the permission to perform such payments only the search is left, and it opens in place
  // of the menu. Going back must skip that menu too, or the user would be sent forward again.
  await app.beginToOpen('EXTERNAL_PAYMENTS');
  await app.until('EXTERNAL_PAYMENT_SEARCH');
  await app.back();
  await app.until('PAYMENT_REQUESTS');
});

it.each([
  ['4.14', 'payment,chargeback'],
  [undefined, undefined],
])('shows a point of sale the payments that it received (server %s)', async (version, transferKinds) => {
  // The application takes the time from the demo bank. The clock is stopped at noon, so that the date can't change
  // between making the sales and adding them up.
  vi.setSystemTime(daysAgo(0, 12));
  // Registered at once, so the real time returns even if the test fails further down.
  onTestFinished(() => void vi.useRealTimers());
  const app = await start({ pointOfSale: 'shop-pos', version });
  await app.open('TRANSACTIONS');
  await expect.poll(() => app.button(/Received this month/).count()).toBe(2);
  await app.screenshot('pos');
  const [asked] = await queriesOf(app, `/accounts/${app.server.bank.ledger.accountTypes[0]?.id}`);
  expect(asked).toMatchObject({
    accessClients: '1',
    kinds: 'payment,chargeback',
    includeGeneratedByAccessClient: 'true',
  });
  // Only the row for 4.14 expects this parameter in addition to kinds. In the other row it has to
  // be absent.
  expect(asked?.transferKinds).toBe(transferKinds);

  const today = app.button(/Received today/).first();
  // Dropping all but the digits turns "€ 1,234.50" into 123450, an amount in whole cents that can
  // be added without rounding. The text must contain no other digits.
  const toNumber = (text: string) => Number(text.replace(/\D/g, ''));
  const cents = toNumber(await today.innerText());
  await app.tap(today);
  await app.until('TRANSACTION_SEARCH');
  await app.see("Today's overview", "Today's result");
  await app.screenshot('pos-today');
  const figures = await rowsOf(app).locator('.rowFigure').allInnerTexts();
  expect(figures).toHaveLength(3);
  // The three figures of the search must add up to the total on the button that led there.
  expect(figures.reduce((sum, text) => sum + toNumber(text), 0)).toBe(cents);

  await app.back();
  // A period alone doesn't say which account is meant, so the application ends up on the overview
  // instead.
  await app.beginToOpen('TRANSACTION_SEARCH', { period: 'TODAY' });
  await app.until('TRANSACTIONS');

  // An account whose totals can't be loaded shows "Unavailable", and no longer a loading sign.
  await app.open('HOME');
  // With times set to 0 the fault stays in force, so the totals of both accounts fail. The visit
  // to HOME before it makes the overview open anew.
  app.server.faults.add({ path: 'datePeriod', status: 403, body: { code: 'permissionDenied' }, times: 0 });
  await app.open('TRANSACTIONS');
  await expect.poll(() => app.content.getByText('Unavailable').count()).toBe(2);
});
