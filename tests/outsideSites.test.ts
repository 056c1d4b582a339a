/*
 * Drives the demo application in a real browser, next to a demo bank in the test's own process,
 * and breaks the way back from a site where somebody has paid or logged in. A payment is described
 * as data: how to reach it, which button opens the site, and what the user sees at the end. The
 * function pay turns that into a return link, a mishap opens the link under bad conditions, and
 * the payment's conclusion is then awaited. Later tests cover login providers, links that others
 * have written, lost answers, and one return link that serves several outcomes. Bank and
 * application keep their state within a test, so the order of the steps matters throughout.
 */
import { readFile } from 'node:fs/promises';
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import type { Bank } from '../demo/server/bank/Bank';
import { Donations } from '../demo/server/features/operations/Donations';
import { OutsideSite } from '../demo/server/features/outside';
import { Registrations } from '../demo/server/features/registration/Registrations';
import { Wizards } from '../demo/server/features/wizards';
import type { StepDefinition } from '../demo/server/features/wizards/Definition';
import { Execution } from '../demo/server/features/wizards/Execution';
import { journey } from './journey';
import { App } from './journey/App';
import { holdAnswer, UNCLEAR } from './journey/paying';
import { ScreenReader } from './journey/ScreenReader';
import { assignTill } from './journey/trusting';

/**
 * Exists for the type checker alone. The functions that name it are handed to the page and run
 * there, where the application has to provide it.
 */
declare const core: typeof Core;

// Whatever happens between the payment on another site and the bank, the payment counts, and nobody pays twice.

const { start, device } = journey();

const KEPT = /What you did on the other site isn't confirmed yet/;

/**
 * One row of the first table of tests. The name appears in test titles and error messages, and the
 * functions get the application as an argument, so one description can serve several tests.
 */
interface Payment {
  readonly name: string;
  /** Leads to the page with the button that opens the site. */
  readonly begin: (app: App) => Promise<unknown>;
  readonly button: string;
  /** Waits for what the user sees once the bank knows of the payment. */
  readonly conclude: (app: App) => Promise<unknown>;
}

/**
 * Polls, because the title changes only after the bank has answered; a single look could still
 * find the page before.
 */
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
    // Reads the code straight from the bank's outbox in this process. The line before has to wait
    // for the page first, or the code might not have been sent yet.
    await app.page.getByPlaceholder('Enter verification code').fill(app.server.bank.outbox.lastCode());
    await app.tap('Continue');
  },
  button: 'Next',
  conclude: (app) => seeTitle(app, 'Book the stall'),
};

/** Returns the key of a guest's registration that has gone through these steps. */
function beginRegistration(bank: Bank, ...steps: string[]): string {
  const { registration, executions } = bank.use(Wizards);
  // Builds the execution on the bank's side without a member, which spares the test the pages
  // before the wanted step. It has to be put among the executions under its own key, because the
  // link that opens the wizard carries nothing but this key.
  const execution = new Execution(bank, registration, null);
  execution.newUser = { group: 'members' };
  for (const step of steps) execution.goOn(step);
  executions.set(execution.key, execution);
  return execution.key;
}

const FEE: Payment = {
  name: "the fee in a guest's registration",
  async begin(app) {
    const key = beginRegistration(app.server.bank, 'provider', 'profile', 'phone', 'fee');
    await app.openLink(`tesmar://runWizard?key=${key}`);
  },
  button: 'Next',
  // Reaching the step after the fee is the sign that the payment has counted; no notice is checked
  // here.
  conclude: (app) => seeTitle(app, 'One last question'),
};

/** Pays on the site, and returns the link that leads back into the application. */
async function pay(app: App, { begin, button }: Payment): Promise<string> {
  await begin(app);
  const site = await app.goOutside(button);
  await site.waitForLoadState();
  // Answers the site's form from the test process instead of clicking in the tab. The site replies
  // with the return link as text, and the tab is closed unused, so the caller decides when and how
  // the link reaches the application. Choice 0 pays; another test sends choice 1 to cancel.
  const link = await (await fetch(`${site.url()}?choice=0`, { method: 'POST' })).text();
  await site.close();
  return link;
}

/**
 * The event is dispatched by hand on the document and doesn't bubble, so it reaches listeners
 * there without waiting for the browser to notice its network.
 */
const reconnect = (app: App) => app.page.evaluate(() => document.dispatchEvent(new Event('online')));
/**
 * Has to be called before the link is opened, since opening the link is what sends the callback.
 */
const breakConnection = (app: App) => app.server.faults.add({ path: 'callback', drop: true });

/** Waits until the application has told the user that the bank doesn't know of the payment, and tries again. */
async function tryAgain(app: App): Promise<void> {
  await app.see(KEPT);
  // The message comes either on a page with a button to retry or without one. In the second case,
  // news of a connection has to trigger the next try.
  if ((await app.buttons()).includes('Retry')) await app.tap('Retry');
  else await reconnect(app);
}

/** What happens after the payment, until the user would expect to see the outcome. */
const MISHAPS: Record<string, (app: App, link: string) => Promise<unknown>> = {
  // The keys are part of the error message when a payment doesn't conclude, so they should read as
  // a sentence about what happened.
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
    // Leaving the page must not lose the message: it has to come again as a notice. The connection
    // is then restored before the event is sent, or the new try would fail like the first.
    await app.back();
    await app.seeNotice(KEPT);
    await app.page.context().setOffline(false);
    await reconnect(app);
  },
  async 'the phone has ended the application, and the first request fails'(app, link) {
    // A guest sends no session token, so one request with this header tells that the payment
    // belongs to a member. The member has to log in again after the restart; the guest of the fee
    // goes on without a login.
    const isMember = app.server.seen.some(({ headers }) => headers['session-token']);
    await app.restart();
    breakConnection(app);
    await app.openLink(link);
    if (isMember) await app.logIn('demo');
    await tryAgain(app);
  },
};

/**
 * These mishaps log in as demo at the end, which the guest of the fee can't do. They are therefore
 * added to the two payments of members alone.
 */
const MISHAPS_OF_MEMBERS: typeof MISHAPS = {
  async 'the session has expired'(app, link) {
    const { sessions, members } = app.server.bank;
    // Ends the session at the bank while the application still holds it. The application finds out
    // when it uses the link, and has to keep the payment across the login that follows.
    sessions.expire(members.get('demo'));
    await app.openLink(link);
    await app.until('LOGIN');
    await app.logIn('demo');
  },
  async 'the battery is empty as soon as the link has arrived'(app, link) {
    await app.restart();
    await app.onPhone(({ files }) => {
      // Set between the restart and the link, so that the limit bears on what is written because
      // of the link, not on what the restart itself writes.
      files.changesLeft = 0;
    });
    await app.openLink(link);
    await app.page.reload();
    await app.untilStarted();
    await app.logIn('demo');
  },
  async 'the phone has no screen lock to keep secrets, and ends the application twice'(app, link) {
    // The lock is off while the link arrives and while the application ends, and comes back just
    // before the login. The payment therefore has to outlive a restart during which secrets
    // couldn't be stored as usual.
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
    // Empties the list of requests, so that the check below sees those since Ben's login alone.
    // His session must neither send the proof of another member nor show anything of it; the
    // payment counts once its owner logs in.
    await app.requests();
    await app.logIn('ben');
    expect((await app.requests()).filter((request) => request.includes('callback'))).toEqual([]);
    expect(await app.notice.allInnerTexts()).toEqual([]);
    await app.logIn('demo');
  },
};

// Members go through eight mishaps, three common ones and five of their own, and the guest through
// three. The long timeout covers all the rounds of one row.
it.each([
  { payment: DONATION, as: 'demo', mishaps: { ...MISHAPS, ...MISHAPS_OF_MEMBERS } },
  { payment: DEPOSIT, as: 'demo', mishaps: { ...MISHAPS, ...MISHAPS_OF_MEMBERS } },
  { payment: FEE, as: undefined, mishaps: MISHAPS },
])('$payment.name counts', { timeout: 240_000 }, async ({ payment, as, mishaps }) => {
  const app = await start({ as, phone: 'android' });
  // The phone sends its push token at a time of its own. Without a connection, that failure would replace other notices.
  await app.page.route('**/api/firebase/**', (route) => route.fulfill({ status: 204 }));
  // One application and one bank serve all rounds, so each starts from a known page, and what an
  // earlier payment has left behind is there for the later ones.
  for (const [name, happen] of Object.entries(mishaps)) {
    await app.open(as ? 'HOME' : 'LOGIN');
    const link = await pay(app, payment);
    await happen(app, link);
    // The title of the test names the payment alone; the new error adds which mishap it was.
    await payment.conclude(app).catch((error) => {
      throw new Error(`${payment.name}, ${name}: ${error}`);
    });
    // Sites let the user tap twice on the way back.
    const notice = await app.notice.allInnerTexts();
    // Opens the used link again. The notices were read before, so anything the second opening adds
    // or replaces shows up as a difference, once the application has come to rest.
    await app.openLink(link);
    await app.untilQuiet();
    expect(await app.notice.allInnerTexts(), name).toEqual(notice);
  }
});

it("counts a payment whose answer has arrived by the link's old place in the storage", async () => {
  const app = await start({ as: 'demo' });
  await DONATION.begin(app);
  const site = await app.goOutside(DONATION.button);
  // Without a phone, the site's tab stores the answer itself, and starts the application.
  await site.getByRole('button', { name: 'Pay' }).click();
  await site.waitForURL(app.server.address);
  // The site's tab has become the application, so it gets an App of its own. It has to log in,
  // unlike the tab that was left behind.
  const tab = new App(site, app.server);
  await tab.untilStarted();
  await tab.logIn('demo');
  await DONATION.conclude(tab);
  // The next site gets a tab of its own.
  await DONATION.begin(tab);
  await tab.goOutside(DONATION.button);
  await tab.see(DONATION.button);
});

it("keeps the session's key out of the browser's history after a login by a provider", async () => {
  const app = await start();
  await app.openLogin();
  const site = await app.goOutside('Continue with TownPass');
  const visited: string[] = [];
  // Listens before the click, because the addresses in between are gone quickly. The list is later
  // compared as a whole: two addresses, neither with anything behind the path.
  site.on('framenavigated', (frame) => visited.push(frame.url()));
  const [response] = await Promise.all([
    site.waitForResponse(/lead-back/),
    site.getByRole('button', { name: 'Dana Demmer' }).click(),
  ]);
  await site.waitForURL(`${app.server.address}/`);
  const tab = new App(site, app.server);
  await tab.untilStarted();
  await tab.until('HOME');
  expect(visited).toEqual([`${app.server.address}/return.html`, `${app.server.address}/`]);
  expect(await site.context().cookies()).toEqual([]);

  // The examples in the documents and their server block send the same cookie.
  const documents = await readFile('docs/installation.md', 'utf8');
  // Captures the attributes behind the cookie's value, up to a quote or the end of the line:
  // "__Host-answer=x; Path=/; Secure" yields "Path=/; Secure". The document has to contain exactly
  // three such places, each equal to what the server sent.
  const pattern = /__Host-answer=\S+; ([^"\n]+)/g;
  const [sent] = [...((await response.headerValue('Set-Cookie')) ?? '').matchAll(pattern)];
  const described = [...documents.matchAll(pattern)];
  expect(described.map(([, rules]) => rules)).toEqual([sent?.[1], sent?.[1], sent?.[1]]);
});

it("takes a login provider's answer at a computer, but none that another site has written meanwhile", {
  timeout: 120_000,
}, async () => {
  const app = await start({ hasMouse: true, width: 1200 });
  const { bank, address } = app.server;
  bank.use(Registrations).trustsProviders = true;
  // A working session of another member. The forged answers carry it so that they can't fail
  // merely because of an invalid token.
  const sessionToken = bank.sessions.start(bank.members.get('ben')).token;
  const [login, registration, wizard] = [
    { anchor: 'LOGIN', given: {}, command: 'identityProviderLogin' },
    { anchor: 'PUBLIC_REGISTRATION', given: { group: 'members' }, command: 'identityProviderRegister' },
    {
      anchor: 'RUN_CUSTOM_WIZARD',
      given: { key: beginRegistration(bank, 'provider') },
      command: 'identityProviderWizard',
    },
  ] as const;
  // The key of a second registration that exists at the bank, different from the one the
  // application has opened.
  const wizardExecutionData = { key: beginRegistration(bank, 'provider') };
  // Each round holds the way to the provider, the answer that another page forges, the account
  // chosen at the provider, and the text that the true answer leads to.
  for (const [{ anchor, given, command }, forged, account, outcome] of [
    [login, { status: 'loginNoEmail', requestId: '7' }, 'Sam Secret', "Couldn't read an E-mail"],
    [registration, { status: 'registrationDone', sessionToken }, 'Robin Newcomer', 'Now you can login'],
    [wizard, { status: 'wizard', wizardExecutionData }, 'Sam Secret', 'About you'],
    [login, { status: 'loginLink', sessionToken }, 'Dana Demmer', 'Welcome back Dana Demmer'],
  ] as const) {
    await app.open(anchor, given);
    const provider = await app.goOutside('Continue with TownPass');
    // Shares cookies and storage with the application, because it is a page of the same browser
    // context. This is what could let a forged answer slip into the login that is still open in
    // the other tabs.
    const stranger = new App(await app.page.context().newPage(), app.server);
    const result = encodeURIComponent(JSON.stringify(forged));
    await stranger.page.goto(`${address}/return.html#tesmar://${command}?result=${result}`);
    await stranger.page.waitForURL(`${address}/`);
    await stranger.untilStarted();
    await stranger.untilQuiet();
    expect(await stranger.notice.allInnerTexts()).toEqual([]);
    await stranger.until('WELCOME');

    const form = { link: `tesmar://${command}?result=${result}` };
    // Marks the request as coming from another site, which the server must refuse even though the
    // form has the right shape.
    const headers = { 'Sec-Fetch-Site': 'cross-site' };
    expect((await stranger.page.request.post(`${address}/lead-back`, { form, headers })).status()).toBe(403);

    // The true answer still has to arrive after both forgeries, so turning them down must not end
    // the login that has begun.
    await provider.getByRole('button', { name: account }).click();
    await provider.getByText(outcome).first().waitFor();
  }
});

it('leads back only by answers of other sites, and to the phone application where nobody uses the browser', async () => {
  const app = await start();
  // Waits just until the navigation is committed, since the page moves on by itself at once.
  const comeBack = (address: string, page = app.page) =>
    page.goto(`${app.server.address}/return.html#${address}`, { waitUntil: 'commit' });
  const proof = 'tesmar://identityProviderWizard?result=1';
  const cookie = { name: '__Host-answer', value: proof, domain: 'localhost', path: '/', secure: true };
  await app.page.context().addCookies([cookie]);
  // The cookie holds the link with result 1. These addresses have a foreign start, another
  // command, another result, or something added to the right link; a mere resemblance to the
  // cookie isn't enough.
  const ignored = [
    'https://evil.example/?tesmar://externalRedirect?id=7',
    'tesmar://pay?to=ben&amount=90',
    'tesmar://identityProviderWizard?result=2',
    `${proof}&result=2`,
    // A link of any length from another site would fill the storage.
    `tesmar://identityProviderWizard?result=${'1'.repeat(300_000)}`,
  ];
  for (const address of ignored) {
    await comeBack(address);
    await app.page.waitForURL(`${app.server.address}/`);
    await app.untilStarted();
    expect(await app.page.evaluate(() => localStorage.getItem('customUrlScheme'))).toBeNull();
    await app.untilQuiet();
    expect(await app.notice.allInnerTexts()).toEqual([]);
  }

  const tablet = await device();
  const login = 'tesmar://identityProviderLogin?result=1';
  await tablet.addCookies([{ ...cookie, value: login }]);
  // Where a row has one entry, the answer is the address itself. The third row expects the link
  // from the cookie instead, as its address says nothing.
  for (const [address, answer = address] of [
    ['tesmar://externalRedirect?id=7'],
    ['tesmar://wizardExternalRedirect?key=7'],
    // Some providers add such an end to the address, and browsers keep it when they are sent on.
    ['_=_', login],
    [proof],
  ] as const) {
    // Replaces the cookie of the same name, which still holds the login's link, before the
    // wizard's link is tried.
    if (address === proof) await tablet.addCookies([cookie]);
    const page = await tablet.newPage();
    await Promise.all([page.waitForRequest(answer), comeBack(address, page)]);
  }
});

it('says that a payment may count when the bank has taken the proof, but its response is lost', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  // Has to be set up before the link is opened, and once for each callback whose response shall
  // get lost.
  const loseAnswer = async () => (await holdAnswer(app, /callback/)).lose();
  const link = await pay(app, DONATION);
  const reader = await ScreenReader.start(app);
  await loseAnswer();
  await app.openLink(link);
  await app.see(KEPT);
  expect(await reader.hearAll("isn't confirmed yet")).toHaveLength(1);
  await app.tap('Retry');
  await app.see(UNCLEAR);
  // Retry is gone, because the bank has already taken the proof and another try couldn't tell
  // more.
  expect(await app.buttons()).toEqual(['Close']);
  await app.tap('Close');
  await app.until('HOME');
  await app.seeNotice('Donate by card: There was no clear answer');

  // A wizard tells where it stands.
  const deposit = await pay(app, DEPOSIT);
  await loseAnswer();
  await app.openLink(deposit);
  await DEPOSIT.conclude(app);
  await app.open('NOTIFICATIONS');
  await app.back();
  await DEPOSIT.conclude(app);

  await app.open('HOME');
  const last = await pay(app, DEPOSIT);
  // The response is held and not delivered. Waiting for the request ensures that it has gone out
  // before the application ends in the middle of it.
  await holdAnswer(app, /callback/);
  await Promise.all([app.page.waitForRequest(/callback/), app.openLink(last)]);
  await app.restart();
  await app.logIn('demo');
  await DEPOSIT.conclude(app);
});

it('says nothing more once a second try has told the bank', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const donations = app.server.bank.use(Donations);
  // Bound and kept before the method is replaced: the replacement calls it, and would otherwise
  // call itself.
  const conclude = donations.conclude.bind(donations);
  // The page of the operation stays on screen.
  donations.conclude = (...answer) => ({ ...conclude(...answer), backToRoot: false });
  await app.page.clock.install();
  const link = await pay(app, DONATION);
  breakConnection(app);
  await app.openLink(link);
  await app.see(KEPT);
  await app.tap('Retry');
  await app.seeNotice('Thank you');
  // Moves the page's clock on by 20 seconds, so that timers left over from the failed try would
  // fire now and show their message.
  await app.page.clock.runFor(20_000);
  await app.until();
  expect(await app.notice.allInnerTexts()).toEqual(['Thank you for your gift of 10, Dana Demmer.']);
  expect(await app.buttons()).toContain(DONATION.button);
});

it('says nothing of a false link once the bank knows of the gift, but still of the next gift', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const openFalseLink = async (token: string) => {
    // Changes the token and leaves the rest, so "token=abc&id=7" becomes "token=forged&id=7". The
    // link gets as far as the bank, which is why the response is awaited before looking for
    // notices. The constant is defined further down, but before the first call.
    const link = first.replace(/token=[^&]+/, `token=${token}`);
    await Promise.all([app.page.waitForResponse(/callback/), app.openLink(link)]);
    await app.untilQuiet();
    expect(await app.notice.allInnerTexts()).toEqual([]);
  };
  const first = await pay(app, DONATION);
  await app.openLink(first);
  await DONATION.conclude(app);
  // Without this, the thanks for the gift would still be on screen and count as a notice of the
  // false link.
  await app.page.evaluate(() => core.shell().notices.hideNotice());
  await openFalseLink('forged');
  await app.until('HOME');
  await DONATION.begin(app);
  await app.until('RUN_CUSTOM_OPERATION');
  await openFalseLink('invented');
  expect(await app.buttons()).toContain(DONATION.button);

  await app.open('HOME');
  const second = await pay(app, DONATION);
  app.server.faults.add({ path: 'callback', status: 404, body: { entityType: 'ExternalRedirectCallback' } });
  await app.openLink(second);
  await app.see(UNCLEAR);
});

it('counts two gifts that are open at once, whatever links of strangers come before and between them', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { bank } = app.server;
  const links = [await pay(app, DONATION)];
  await app.open('HOME');
  // Both gifts are paid before either link is opened, so the application has two open payments to
  // tell apart.
  links.push(await pay(app, DONATION));
  for (const link of links) {
    // The bank accepts the answer of a payment that a stranger has cancelled.
    const site = bank.use(Donations).begin(bank.members.get('ben'), '5');
    const cancelled = await (await fetch(`${site}?choice=1`, { method: 'POST' })).text();
    await app.openLink(cancelled);
    await app.seeNotice('Nothing was charged');
    const forged = link.replace(/token=[^&]+/, 'token=forged');
    await Promise.all([app.page.waitForResponse(/callback/), app.openLink(forged)]);
    // The second time, the bank has taken as many answers as the member has made gifts.
    if (link === links[0]) await app.see(UNCLEAR);
    else expect(await app.text(UNCLEAR).count()).toBe(0);
    await app.untilQuiet();
    await app.open('HOME');
    await app.openLink(link);
    await DONATION.conclude(app);
    await app.page.evaluate(() => core.shell().notices.hideNotice());
    await app.requests();
    for (const copy of [cancelled, link]) await app.openLink(copy);
    // The list was emptied just before, so this proves that used links don't even reach the bank
    // again.
    expect(await app.requests()).toEqual([]);
    expect(await app.notice.allInnerTexts()).toEqual([]);
    await app.until('HOME');
  }
});

it.each([
  [
    'something is sent',
    /\/invite$/,
    async (app: App) => {
      await app.open('SEND_INVITE');
      await app.content.locator('input[type=email]').fill('kim@example.org');
      await app.page.keyboard.press('Enter');
      await app.tap('Send');
    },
  ],
  [
    'the application loads',
    /data-for-user/,
    (app: App) => app.beginToOpen('LOAD_GENERAL_DATA', { toHome: 'true' }),
  ],
] as const)(
  'counts a payment whose proof arrives while %s, and follows the link behind it',
  async (_, path, keepBusy) => {
    const app = await start({ as: 'demo', phone: 'android' });
    const proof = await pay(app, DONATION);
    await app.open('HOME');
    // Holds the answer before the request is made, and the next line waits for that request. The
    // proof and the push then arrive while the application is surely busy, and are dealt with
    // after the answer is delivered.
    const answer = await holdAnswer(app, path);
    await Promise.all([app.page.waitForRequest(path), keepBusy(app)]);
    await app.openLink(proof);
    await app.onPhone((phone) => phone.receivePush({ customUrl: 'tesmar://help' }));
    answer.deliver();
    await DONATION.conclude(app);
    await app.until('HELP');
    expect(app.server.seen.filter(({ url }) => url.includes('callback'))).toHaveLength(1);
  },
);

/** A member at the deposit of the market stall. The payment service leads back by the same link, whatever has happened. */
class Trip {
  isPaid = false;
  link = '';

  constructor(readonly app: App) {
    // Reads the field at the moment of each call, so a change also applies to a site that was
    // opened earlier.
    app.server.bank.use(OutsideSite).isPaid = () => this.isPaid;
  }

  /** Opens the site, which stays open in the browser. */
  async goOut(): Promise<void> {
    const site = await this.app.goOutside(DEPOSIT.button);
    await site.waitForLoadState();
    // Takes the newest checkout, as a map keeps the order of insertion. The link comes from the
    // bank's side because the site isn't operated here.
    const [checkout] = [...this.app.server.bank.use(OutsideSite).checkouts.values()].slice(-1);
    this.link = checkout?.returnLink ?? '';
  }

  /**
   * Hides the old notice first, so that the same text from an earlier return isn't mistaken for a
   * new one. Null means that nothing may be shown once the application is quiet.
   */
  async comeBack(notice: string | null, link = this.link): Promise<void> {
    await this.app.page.evaluate(() => core.shell().notices.hideNotice());
    await this.app.openLink(link);
    if (notice) await this.app.seeNotice(notice);
    await this.app.untilQuiet();
    if (!notice) expect(await this.app.notice.allInnerTexts()).toEqual([]);
  }

  /** The requests that told the bank what the site has answered, by who sent them. */
  getCallbacks(): string[] {
    return this.app.server.seen
      .filter(({ method, url }) => method === 'POST' && url.includes('callback'))
      .map(({ headers }) =>
        headers['session-token'] ? 'member' : headers['access-client-token'] ? 'till' : 'guest',
      );
  }
}

/** A second payment after the deposit. */
function addFee(steps: StepDefinition[]): void {
  const deposit = steps.find(({ internalName }) => internalName === 'deposit');
  // The copy is made before the deposit gets its new way. The fee thus keeps the deposit's former
  // ways out, while the deposit leads to the fee; in the reverse order, the fee would lead to
  // itself.
  steps.push({ ...deposit, internalName: 'fee', title: 'Fee' } as StepDefinition);
  Object.assign(deposit ?? {}, { ways: { fee: 'Continue' } });
}

const [UNPAID, PAID] = ['Nothing was paid.', 'Your payment has arrived.'];

it.each<{ name: string; happen: (trip: Trip) => Promise<unknown>; callbacks: number; title: string }>([
  {
    name: 'declined, then paid',
    async happen(trip) {
      await trip.goOut();
      await trip.comeBack(UNPAID);
      await trip.goOut();
      trip.isPaid = true;
      await trip.comeBack(PAID);
    },
    callbacks: 2,
    title: 'Book the stall',
  },
  {
    name: 'cancelled, then paid on the page that is still open',
    // Goes out once and returns twice by the same link. An answer that says nothing was paid must
    // therefore not use the link up, and both returns reach the bank.
    async happen(trip) {
      await trip.goOut();
      await trip.comeBack(UNPAID);
      trip.isPaid = true;
      await trip.comeBack(PAID);
    },
    callbacks: 2,
    title: 'Book the stall',
  },
  {
    name: 'paid twice in one wizard',
    async happen(trip) {
      trip.isPaid = true;
      await trip.goOut();
      await trip.comeBack(PAID);
      await seeTitle(trip.app, 'Fee');
      // At the fee, the link is still the deposit's, which has been used. It must neither show a
      // notice nor count as the fee's payment; the two callbacks are those of the two trips.
      await trip.comeBack(null);
      await trip.goOut();
      await trip.comeBack(PAID);
    },
    callbacks: 2,
    title: 'Book the stall',
  },
  {
    name: 'paid, while another wizard that waits for a payment is on screen',
    // The paid wizard isn't the one on screen. The link has to find its own wizard and bring it
    // forward, instead of moving on the second one.
    async happen(trip) {
      const { app } = trip;
      trip.isPaid = true;
      await trip.goOut();
      await app.open('HOME');
      await DEPOSIT.begin(app);
      await seeTitle(app, 'Deposit');
      await trip.comeBack(PAID);
    },
    callbacks: 1,
    title: 'Book the stall',
  },
  {
    name: 'paid, but the bank no longer has the wizard',
    async happen(trip) {
      await trip.goOut();
      trip.app.server.bank.use(Wizards).executions.clear();
      await trip.app.openLink(trip.link);
      await trip.app.see(UNCLEAR);
      await seeTitle(trip.app, 'Deposit');
      await trip.app.tap('Close');
      await trip.app.seeNotice('Deposit: There was no clear answer');
    },
    callbacks: 1,
    title: 'Welcome back Dana Demmer',
  },
  {
    name: 'paid, and the browser shows its last page again after a restart',
    async happen(trip) {
      trip.isPaid = true;
      await trip.goOut();
      await trip.comeBack(PAID);
      await trip.app.restart();
      await trip.comeBack(null);
      await trip.app.logIn('demo');
      await trip.comeBack(null);
    },
    callbacks: 1,
    title: 'Welcome back Dana Demmer',
  },
  {
    name: 'forged links, before anybody went to the site and before the true one',
    async happen(trip) {
      // The key of the newest execution, which is a real one. Even a link with this key is ignored
      // as long as nobody has gone to the site.
      const key = [...trip.app.server.bank.use(Wizards).executions.keys()].at(-1);
      const forged = [
        'wizardExternalRedirect?key=..',
        'wizardExternalRedirect?key=1',
        'externalRedirect?id=..',
      ];
      for (const link of [...forged, `wizardExternalRedirect?key=${key}`])
        await trip.comeBack(null, `tesmar://${link}`);
      await trip.goOut();
      for (const link of forged) await trip.comeBack(null, `tesmar://${link}`);
      trip.isPaid = true;
      await trip.comeBack(PAID);
    },
    callbacks: 1,
    title: 'Book the stall',
  },
  {
    name: 'paid, but a colleague has launched the till',
    async happen(trip) {
      const { app } = trip;
      trip.isPaid = true;
      await trip.goOut();
      await assignTill(app);
      await app.openLogin();
      await app.tap('Launch POS');
      await app.until('HOME');
      // While the till runs, the payment must wait: no notice and no callback. It is sent after
      // the member has logged in, with the member's session rather than the till's token.
      await trip.comeBack(null);
      expect(trip.getCallbacks()).toEqual([]);
      await app.logIn('shop');
      await app.seeNotice(PAID);
    },
    callbacks: 1,
    title: 'Book the stall',
  },
])('one return link for every outcome: $name', async ({ name, happen, callbacks, title }) => {
  // Parts of the name steer the setup: one that contains "till" starts as shop, and one that
  // contains "twice" adds the fee. Renaming a case can change what it tests.
  const as = name.includes('till') ? 'shop' : 'demo';
  const app = await start({ as, phone: 'android' });
  const { steps } = app.server.bank.use(Wizards).marketStall;
  if (name.includes('twice')) addFee(steps as unknown as StepDefinition[]);
  await DEPOSIT.begin(app);
  await seeTitle(app, 'Deposit');
  const trip = new Trip(app);
  await happen(trip);
  await seeTitle(app, title);
  // Checks the number and the sender together: two callbacks have to be ['member', 'member'].
  expect(trip.getCallbacks()).toEqual(Array(callbacks).fill('member'));
});

it('keeps the link that waits for the login when one arrives that leads nowhere', async () => {
  const app = await start({ phone: 'android' });
  await app.openLink('tesmar://notificationSettings');
  for (const command of ['nowhere?a=1', 'wizardExternalRedirect?key=1', 'identityProviderWizard?result=1']) {
    await app.openLink(`tesmar://${command}`);
    // Lets the application deal with one link before the next comes, so that each has its own
    // chance to displace the first.
    await app.untilQuiet();
  }
  await app.logIn('demo');
  await app.until('NOTIFICATION_SETTINGS');
});
