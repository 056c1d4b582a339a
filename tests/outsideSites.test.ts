import { expect, it } from 'vitest';
import { Wizards } from '../demo/server/features/wizards';
import { Execution } from '../demo/server/features/wizards/Execution';
import { type App, journey } from './journey';
import { holdAnswer, UNCLEAR } from './journey/paying';

// Whatever happens between the payment on another site and the bank, the payment counts, and nobody pays twice.

const { start } = journey();

const KEPT = /^What you did on the other site isn't confirmed yet/;

interface Payment {
  readonly name: string;
  /** Leads to the page with the button that opens the site. */
  readonly begin: (app: App) => Promise<unknown>;
  readonly button: string;
  /** Waits for what the user sees once the bank knows of the payment. */
  readonly conclude: (app: App) => Promise<unknown>;
}

const seeTitle = (app: App, title: string) => expect.poll(() => app.title.innerText()).toBe(title);

const DONATION: Payment = {
  name: 'a donation',
  begin: (app) => app.tap('Donate by card'),
  button: 'Go to RiverPay',
  async conclude(app) {
    await app.seeNotice('Thank you for your gift of 10, Dana Demmer');
    await app.until('HOME');
  },
};

const DEPOSIT: Payment = {
  name: 'the deposit in a wizard',
  async begin(app) {
    await app.tap('Market stall');
    await app.fill('What you sell', 'Jam');
    await app.tap('Sunday');
    await app.tap('Borrow a table');
    await app.see(/sent to the email address/);
    await app.page.getByPlaceholder('Enter verification code').fill(app.server.bank.outbox.lastCode());
    await app.tap('Continue');
  },
  button: 'Next',
  conclude: (app) => seeTitle(app, 'Book the stall'),
};

const FEE: Payment = {
  name: "the fee in a guest's registration",
  async begin(app) {
    const { registration, executions } = app.server.bank.use(Wizards);
    const execution = new Execution(app.server.bank, registration, null);
    for (const step of ['provider', 'profile', 'phone', 'fee']) execution.goOn(step);
    executions.set(execution.key, execution);
    await app.openLink(`tesmar://runWizard?key=${execution.key}`);
  },
  button: 'Next',
  conclude: (app) => seeTitle(app, 'One last question'),
};

/** Pays on the site, and returns the link that leads back into the application. */
async function pay(app: App, { begin, button }: Payment): Promise<string> {
  await begin(app);
  const site = await app.goOutside(button);
  await site.waitForLoadState();
  const link = await (await fetch(`${site.url()}?choice=0`, { method: 'POST' })).text();
  await site.close();
  return link;
}

const reconnect = (app: App) => app.page.evaluate(() => document.dispatchEvent(new Event('online')));
const breakConnection = (app: App) => app.server.faults.add({ path: 'callback', drop: true });

/** Waits until the application has told the user that the bank doesn't know of the payment, and tries again. */
async function tryAgain(app: App): Promise<void> {
  await app.see(KEPT);
  if ((await app.buttons()).includes('Retry')) await app.tap('Retry');
  else await reconnect(app);
}

/** What happens after the payment, until the user would expect to see the outcome. */
const MISHAPS: Record<string, (app: App, link: string) => Promise<unknown>> = {
  async 'the connection breaks once'(app, link) {
    breakConnection(app);
    await app.openLink(link);
    await app.see(KEPT);
    await app.screenshot('kept');
    expect(await app.buttons()).toEqual(['Retry', 'Close']);
    await app.tap('Retry');
  },
  async 'the phone is offline for a while'(app, link) {
    await app.page.context().setOffline(true);
    await app.openLink(link);
    await app.see(KEPT);
    await app.back();
    await app.seeNotice(KEPT);
    await app.page.context().setOffline(false);
    await reconnect(app);
  },
  async 'the phone has ended the application, and the first request fails'(app, link) {
    const isMember = app.server.seen.some(({ headers }) => headers['session-token']);
    await app.restart();
    breakConnection(app);
    await app.openLink(link);
    if (isMember) await app.logIn('demo');
    await tryAgain(app);
  },
};

const MISHAPS_OF_MEMBERS: typeof MISHAPS = {
  async 'the session has expired'(app, link) {
    const { sessions, members } = app.server.bank;
    sessions.expire(members.get('demo'));
    await app.openLink(link);
    await app.until('LOGIN');
    await app.logIn('demo');
  },
  async 'the battery is empty before the proof is stored'(app, link) {
    await app.restart();
    await app.onPhone(({ files, calls }) => {
      files.changesLeft = 0;
      calls.length = 0;
    });
    await app.openLink(link);
    await expect.poll(() => app.phoneCalls('no-backup')).not.toBe('[]');
    await app.page.reload();
    await app.untilStarted();
    await app.logIn('demo');
  },
  async 'the phone has no screen lock to keep secrets, and ends the application twice'(app, link) {
    await app.onPhone(({ secretStore }) => secretStore.setScreenLock(false));
    await app.restart();
    await app.openLink(link);
    await app.restart();
    await app.onPhone(({ secretStore }) => secretStore.setScreenLock(true));
    await app.logIn('demo');
  },
  async 'the phone has no screen lock, is offline for a while, and then ends the application'(app, link) {
    await app.onPhone(({ secretStore }) => secretStore.setScreenLock(false));
    await app.page.context().setOffline(true);
    await app.openLink(link);
    await app.see(KEPT);
    await app.back();
    await app.seeNotice(KEPT);
    await app.untilQuiet();
    await app.until('HOME');
    await app.page.context().setOffline(false);
    await app.restart();
    await app.onPhone(({ secretStore }) => secretStore.setScreenLock(true));
    await app.logIn('demo');
  },
  async 'another member logs in first'(app, link) {
    await app.restart();
    await app.openLink(link);
    await app.requests();
    await app.logIn('ben');
    expect((await app.requests()).filter((request) => request.includes('callback'))).toEqual([]);
    expect(await app.notice.allInnerTexts()).toEqual([]);
    await app.logIn('demo');
  },
};

it.each([
  { payment: DONATION, as: 'demo', mishaps: { ...MISHAPS, ...MISHAPS_OF_MEMBERS } },
  { payment: DEPOSIT, as: 'demo', mishaps: { ...MISHAPS, ...MISHAPS_OF_MEMBERS } },
  { payment: FEE, as: undefined, mishaps: MISHAPS },
])('$payment.name counts', { timeout: 240_000 }, async ({ payment, as, mishaps }) => {
  const app = await start({ as, phone: 'android' });
  // The phone sends its push token at a time of its own. Without a connection, that failure would replace other notices.
  await app.page.route('**/api/firebase/**', (route) => route.fulfill({ status: 204 }));
  for (const [name, happen] of Object.entries(mishaps)) {
    await app.open(as ? 'HOME' : 'LOGIN');
    const link = await pay(app, payment);
    await happen(app, link);
    await payment.conclude(app).catch((error) => {
      throw new Error(`${payment.name}, ${name}: ${error}`);
    });
    // Sites let the user tap twice on the way back.
    const notice = await app.notice.allInnerTexts();
    await app.openLink(link);
    await app.untilQuiet();
    expect(await app.notice.allInnerTexts(), name).toEqual(notice);
  }
});

it('says that a payment may count when the bank has taken the proof, but its response is lost', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const loseAnswer = async () => (await holdAnswer(app, /callback/)).lose();
  const link = await pay(app, DONATION);
  await loseAnswer();
  await app.openLink(link);
  await app.see(KEPT);
  await app.tap('Retry');
  await app.see(UNCLEAR);
  expect(await app.buttons()).toEqual(['Close']);
  await app.tap('Close');
  await app.until('HOME');

  // A wizard tells where it stands.
  const deposit = await pay(app, DEPOSIT);
  await loseAnswer();
  await app.openLink(deposit);
  await DEPOSIT.conclude(app);
  await app.open('NOTIFICATIONS');
  await app.back();
  await DEPOSIT.conclude(app);
});
