/*
 * Drives a till against a demo bank and checks that it still learns of payments when its push
 * connection fails or its phone sleeps. Each trouble receives the payment as a callback, so that
 * the customer pays while the till is deaf. The tests first wait until the till listens, then
 * cause the trouble, then move the page's clock on until the result shows. The later tests cover
 * which codes a till asks for again, what it forgets after a sleep, and how it starts once
 * agreements are accepted.
 */
import { expect, test } from 'vitest';
import { DeviceConfirmations } from '../demo/server/features/confirmation/deviceConfirmations';
import { Transactions } from '../demo/server/features/transactions/Transactions';
import { approveTicket, createTicket } from '../demo/server/features/transactions/tickets';
import { type App, journey } from './journey';
import { answerAsDevice } from './journey/confirming';
import { accountOf, balanceOf, typeAmount } from './journey/paying';
import { passTime, untilAnswered } from './journey/quiet';
import { enterAmount, namePayer } from './journey/receiving';
import { unheard } from './journey/unheard';
import { untilQrCode } from './readQrCode';

const { start } = journey();

const PHONE = { id: 'own', key: 'its key' };

/** Makes the till deaf while `happen` runs. */
type Trouble = (app: App, happen: () => unknown) => Promise<void>;

/** Breaks the connection off, and runs the clock until the till has asked for a new one. */
async function untilAskedAgain({ page, server }: App): Promise<void> {
  // Emptied in place, because the server goes on writing to this same array. A subscription from
  // before the break would otherwise count as the new one.
  server.seen.length = 0;
  server.bank.push.disconnect();
  const hasAsked = () => server.seen.some(({ url }) => url.includes('/push/subscribe'));
  // Each attempt moves the page's clock by one second before it looks, so the till's own retry
  // delay passes without real waiting.
  await expect.poll(() => passTime(page, 1000).then(hasAsked)).toBe(true);
}

const refuseOnce =
  (status: number): Trouble =>
  async (app, happen) => {
    app.server.faults.add({ path: '/push/subscribe', status, body: '<html>' });
    await untilAskedAgain(app);
    await happen();
  };

/**
 * The first entry completes the test's title, the second does the damage.
 */
const TROUBLES: readonly (readonly [string, Trouble])[] = [
  ['was refused once with 401', refuseOnce(401)],
  ['was refused once with 403', refuseOnce(403)],
  [
    'was blocked for a while',
    async (app, happen) => {
      const [till] = app.server.bank.sessions.tills;
      // The status stays blocked until the payment has happened, so that it falls into the blocked
      // time. The empty object only satisfies the type if there is no till.
      Object.assign(till ?? {}, { status: 'blocked' });
      await untilAskedAgain(app);
      await happen();
      Object.assign(till ?? {}, { status: 'active' });
    },
  ],
  [
    'listens to a dead connection',
    async (app, happen) => {
      // No new subscription is awaited here, unlike in the troubles above, so the payment happens
      // before the till has been seen to reconnect.
      app.server.bank.push.loseStreams();
      await happen();
    },
  ],
  [
    'slept',
    async (app, happen) => {
      await app.onPhone((phone) => phone.pause());
      await happen();
      await app.onPhone((phone) => phone.resume());
    },
  ],
];

/** Shows the code that the customer scans. Returns its text. */
async function askForApproval(app: App): Promise<string> {
  await app.open('HOME');
  await app.tap('Receive payment');
  await enterAmount(app, '4.00');
  await namePayer(app, 'demo');
  await app.tap('Next');
  return untilQrCode(app.page.locator('.qrConfirmation'));
}

/**
 * Returns the payment as a function rather than paying at once, so that the caller can let it
 * happen in the middle of a trouble.
 */
async function showTicket(app: App): Promise<() => void> {
  await app.open('HOME');
  await app.tap('Receive QR payment');
  await app.until('CREATE_TICKET');
  await typeAmount(app, '5.00');
  await app.tap('Generate QR code');
  await app.until('PAYMENT_DETAILS');
  const code = await untilQrCode(app.content);
  const { bank } = app.server;
  // The last part of the scanned path is the key of the ticket.
  const ticket = bank.use(Transactions).get(code.split('/').at(-1) ?? '', 'ticket');
  return () => approveTicket(bank, ticket, accountOf(app, 'ben'));
}

/** Lets up to three minutes pass until the till shows this text. */
async function untilTold(app: App, text: string): Promise<void> {
  // At most 18 steps of 10 seconds make up the 180. A text that shows after the third step ends
  // the loop at 30. The check after the loop fails the test if the text never came.
  for (let waited = 0; waited < 180 && !(await app.text(text).isVisible()); waited += 10) {
    await passTime(app.page, 10_000);
  }
  await app.see(text);
}

test.each(TROUBLES)('a till that %s learns what customers have paid, and goes on', async (_, trouble) => {
  const app = await start({ pointOfSale: 'shop-pos', phone: 'android' });
  const demo = app.server.bank.members.get('demo');
  demo.confirmation = 'device';
  demo.trustedDevices.set(PHONE.id, PHONE.key);
  const before = balanceOf(app, 'shop');
  await app.page.clock.install();

  const code = await askForApproval(app);
  // Without this wait the trouble could strike before the till has subscribed at all, and would
  // test nothing.
  await app.untilListening('shop');
  await trouble(app, () => answerAsDevice(app, code, 'approve', PHONE));
  await untilTold(app, 'The payment was successful');

  const pay = await showTicket(app);
  await app.untilListening('shop');
  await trouble(app, pay);
  await untilTold(app, 'Payment done');

  // A third payment without trouble shows that the till has recovered. No minutes are passed for
  // it, so the news has to arrive by itself. The balance then has grown by 4 + 5 + 4 = 13.
  const next = await askForApproval(app);
  await app.untilListening('shop');
  await answerAsDevice(app, next, 'approve', PHONE);
  await app.see('The payment was successful');
  expect(balanceOf(app, 'shop')).toBeCloseTo(before + 13);

  await app.open('HOME');
  // Requests still under way have to end before the list is emptied, or they would count towards
  // the idle till. In the ten minutes that follow, it may send ten requests at most.
  await untilAnswered(app.page);
  const { seen } = app.server;
  seen.length = 0;
  await app.page.clock.runFor(600_000);
  await untilAnswered(app.page);
  expect(seen.length).toBeLessThanOrEqual(10);
});

test('a till offers a new code for one that the bank has dropped, and keeps the code if only a proxy refuses', async () => {
  const app = await start({ pointOfSale: 'shop-pos', phone: 'android' });
  const { bank, faults, seen } = app.server;
  const demo = bank.members.get('demo');
  demo.confirmation = 'device';
  demo.trustedDevices.set(PHONE.id, PHONE.key);
  const sleep = async () => {
    await app.onPhone((phone) => phone.pause());
    await app.onPhone((phone) => phone.resume());
  };
  const code = await askForApproval(app);
  const path = '/pos/device-confirmations/';
  // Loading the picture of the code is left out, since it doesn't ask about the state of the
  // confirmation.
  const questions = () => seen.filter(({ url }) => url.includes(path) && !url.includes('/qr-code')).length;
  const before = questions();
  faults.add({ path, status: 404, body: '<html>' });
  await sleep();
  // One question gets the proxy's 404 and a second one follows. The page then has to keep its
  // code, as it offers no reload.
  await expect.poll(questions).toBe(before + 2);
  await app.untilQuiet();
  expect(await app.button('Tap to reload').count()).toBe(0);

  // Now the bank itself no longer knows the confirmation, whose id is in the address inside the
  // code. After the next sleep the till has to offer a reload.
  bank.use(DeviceConfirmations).delete(new URL(code).searchParams.get('id') ?? '', bank.members.get('shop'));
  await sleep();
  await app.button('Tap to reload').waitFor();
  await app.screenshot('expired');
  await app.tap('Tap to reload');
  const next = await untilQrCode(app.page.locator('.qrConfirmation'), code);
  await answerAsDevice(app, next, 'approve', PHONE);
  await app.see('The payment was successful');
});

test('a till that sleeps stays deaf, also if a page opens meanwhile or the phone finds a network', async () => {
  const app = await start({ pointOfSale: 'shop-pos', phone: 'android' });
  const { bank } = app.server;
  const isListening = () => bank.push.isListening(bank.members.get('shop'));
  const ticket = createTicket(bank, { to: accountOf(app, 'shop'), amount: '5' });
  // The pause comes first, so that both the opened page and the network event reach a sleeping
  // till. Either could be taken as a reason to subscribe.
  await app.onPhone((phone) => phone.pause());
  await app.open('PAYMENT_DETAILS', { ticket: ticket.id, isTicket: 'true' });
  await app.page.evaluate(() => document.dispatchEvent(new Event('online')));
  await app.untilQuiet();
  expect(isListening()).toBe(false);
  await app.onPhone((phone) => phone.resume());
  await app.untilListening('shop');
  approveTicket(bank, ticket, accountOf(app, 'ben'));
  await app.see('Payment done');
});

test('a till asks for the code on screen, after a sleep also for the newest that it has left, and tells each payment once', async () => {
  const app = await start({ pointOfSale: 'shop-pos', phone: 'android' });
  const { bank, seen } = app.server;
  await app.page.clock.install();
  // The code at index n asks for n + 1 euros, so the amount in a notice tells which code was paid.
  // Opening them in turn leaves index 5 on screen.
  const codes = [1, 2, 3, 4, 5, 6].map((amount) =>
    createTicket(bank, { to: accountOf(app, 'shop'), amount: `${amount}.00` }),
  );
  for (const { id } of codes) await app.open('PAYMENT_DETAILS', { ticket: id, isTicket: 'true' });
  const pay = (index: number) => {
    const code = codes[index];
    if (code) approveTicket(bank, code, accountOf(app, 'ben'));
  };
  const askedSince = async (happen: () => Promise<unknown>) => {
    await untilAnswered(app.page);
    seen.length = 0;
    await happen();
    await untilAnswered(app.page);
    // Keeps the requests whose path ends in a ticket's key and turns them into indexes. A key of
    // no known code gives -1, and a repeated question gives a repeated index, so both would fail
    // the comparison.
    const keys = seen.flatMap(({ url }) => /\/tickets\/(\w+)$/.exec(url)?.[1] ?? []);
    return keys
      .map((key) => codes.findIndex(({ id, ticketNumber }) => key === id || key === ticketNumber))
      .sort();
  };
  await app.untilListening('shop');
  // In 125 seconds the till asks exactly once, and just for the code on screen.
  expect(await askedSince(() => passTime(app.page, 125_000))).toEqual([5]);

  const sleep = async () => {
    await app.onPhone((phone) => phone.pause());
    pay(3);
    await app.onPhone((phone) => phone.resume());
    await app.seeNotice('€ 4.00 from Ben Okafor');
  };
  // The code on screen and the three left last are asked for, including index 3, which was paid
  // during the sleep. Indexes 0 and 1 are too old.
  expect(await askedSince(sleep)).toEqual([2, 3, 4, 5]);

  // The event overtakes the answer.
  const isAnswered = app.page.waitForResponse((response) =>
    response.url().endsWith(`${codes[4]?.ticketNumber}`),
  );
  // Holds the question back until the till listens, then pays, so the fetched answer already
  // contains the payment. It is delivered after the event's notice has been seen and closed, and
  // must not cause a second one.
  await app.page.route(`**/tickets/${codes[4]?.ticketNumber}`, async (route) => {
    await app.untilListening('shop');
    pay(4);
    const response = await route.fetch();
    await app.notice.getByText('€ 5.00 from Ben Okafor').waitFor();
    await app.page.locator('.pageNotificationIconClose:visible').click();
    await route.fulfill({ response });
  });
  await app.onPhone((phone) => phone.pause());
  await app.onPhone((phone) => phone.resume());
  await isAnswered;
  // Gives a wrong second notice a second to appear before the check that there is none.
  await app.page.clock.runFor(1000);
  expect(await app.notice.allInnerTexts()).toEqual([]);

  // The event is lost.
  await unheard(app, 'shop', () => pay(2));
  await app.seeNotice('€ 3.00 from Ben Okafor');

  // The oldest code wasn't asked for after the sleep, but the event alone is enough to announce
  // it.
  pay(0);
  await app.seeNotice('€ 1.00 from Ben Okafor');
  pay(5);
  await app.see('Payment done');
});

test('a till forgets after a long sleep what a customer has typed, and starts anew once its owner has agreed', async () => {
  const app = await start({ pointOfSale: 'shop-pos', phone: 'android' });
  const { bank } = app.server;
  await app.page.clock.install();
  await app.tap('Receive payment');
  await enterAmount(app, '4.00');
  await namePayer(app, 'ben');
  await app.tap('Next');
  const box = app.content.locator('.credentialStep input[type=password]');
  await box.fill('1234');
  const sleep = async (minutes: number) => {
    await app.onPhone((phone) => phone.pause());
    const now = await app.page.evaluate(() => Date.now());
    // Moves the date without firing timers, as a real sleep does: three minutes add 180,000 ms to
    // the page's own time. One minute keeps the typed password, three clear it.
    await app.page.clock.setSystemTime(now + minutes * 60_000);
    await app.onPhone((phone) => phone.resume());
  };
  await sleep(1);
  expect(await box.inputValue()).toBe('1234');
  await sleep(3);
  expect(await box.inputValue()).toBe('');

  let hasAgreed = false;
  // Runs at each answer and reads the flag anew, so that setting it later is enough for the retry
  // to succeed.
  bank.views.auth.add(() => (hasAgreed ? {} : { pendingAgreements: true }));
  await app.beginToOpen('LOAD_GENERAL_DATA');
  await app.until('PENDING_AGREEMENTS');
  await app.seeNotice('accept pending agreements from outside the POS');
  await app.screenshot('agreements');
  hasAgreed = true;
  await app.tap('Retry');
  await app.until('HOME');
});
