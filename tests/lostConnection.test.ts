/*
 * Checks what the user is told when answers or push events are lost, late or replaced by a proxy.
 * The connection is disturbed by faults at the demo server, by routes in the browser and by
 * answers that are held back, mostly set up just before the step they are meant to hit. What
 * matters is whether the bank may have carried a request out: the user then reads `UNCLEAR`, and
 * otherwise a plain error. Where a request must not be repeated, the tests count what was sent.
 * Errands describe how to reach a form, so that the same disturbance can be tried on many pages.
 */
import { expect, test } from 'vitest';
import { DevicePolicies } from '../demo/server/features/devices/DevicePolicies';
import { Market } from '../demo/server/features/marketplace/Market';
import { Mailboxes } from '../demo/server/features/messaging/Mailboxes';
import { decideAuthorization, pay } from '../demo/server/features/transactions/payments';
import { approveTicket, createTicket } from '../demo/server/features/transactions/tickets';
import { type App, journey } from './journey';
import { ERRANDS, type Errand, getSendButton } from './journey/errands';
import {
  accountOf,
  enterPassword,
  holdAnswer,
  setConnection,
  tapTwice,
  typeAmount,
  UNCLEAR,
} from './journey/paying';
import { fillCart, productOf } from './journey/shopping';
import { member, visit } from './journey/tour';
import { unheard } from './journey/unheard';

const { start } = journey();

/**
 * An anchor that isn't in the table of this user gives an errand with nothing but the anchor.
 */
const errandOf = (as: keyof typeof ERRANDS, anchor: Errand['anchor']): Errand =>
  ERRANDS[as].find((one) => one.anchor === anchor) ?? { anchor };

test('stops waiting for a QR code that failed to load, and catches up after push events were lost', async () => {
  const app = await start({ as: 'demo' });
  await app.page.clock.install();
  const { bank } = app.server;
  const [own, other] = [accountOf(app, 'demo'), accountOf(app, 'ben')];

  const ticket = createTicket(bank, { to: own, amount: '12.50' });
  app.server.faults.add({ path: '/qr-code', drop: true });
  await app.open('PAYMENT_DETAILS', { ticket: ticket.id, isTicket: 'true' });
  await app.content.locator('.ticketQrCode .spinner').waitFor({ state: 'detached' });
  // The first question about the ticket after the lost event fails as well. 'Payment done' can
  // appear only if the application tries again.
  app.server.faults.add({ path: '/tickets/', drop: true });
  await unheard(app, 'demo', () => approveTicket(bank, ticket, other));
  await app.see('Payment done');

  const payment = pay(bank, { from: own, to: other, amount: '1200' });
  await app.open('PAYMENT_DETAILS', { id: payment.id, paymentMode: 'MAKE' });
  await unheard(app, 'demo', () => decideAuthorization(bank, payment, 'denied'));
  await app.see(/^The payment has been rejected/);

  // Another trusted device and this policy make the login of felix wait until that device confirms
  // it, for which the page shows a QR code.
  const felix = bank.members.get('felix');
  felix.trustedDevices.set('other', 'its key');
  bank.use(DevicePolicies).of(felix).activationMode = 'requiredWithDevice';
  app.server.faults.add({ path: '/qr-code', drop: true });
  await app.logIn('felix');
  await app.tap('Tap to reload');
  await app.page.locator('.qrConfirmationImg[style]').waitFor();
  await unheard(app, 'felix', () => {
    for (const confirmation of bank.credentials.deviceConfirmations.values())
      confirmation.status = 'rejected';
  });
  await app.see(/has been rejected/);
});

test('shows what happened before the first connection, also if the network never lets it open', async () => {
  const app = await start();
  const { bank } = app.server;
  // The function given to the promise runs at once, so `connect` already resolves it when the
  // route starts to wait.
  let connect = () => {};
  const isReady = new Promise<void>((resolve) => {
    connect = resolve;
  });
  await app.page.route('**/push/subscribe**', (route) => isReady.then(() => route.continue()), { times: 1 });
  await app.logIn('shop');
  const ticket = createTicket(bank, { to: accountOf(app, 'shop'), amount: '12.50' });
  await app.open('PAYMENT_DETAILS', { ticket: ticket.id, isTicket: 'true' });
  await app.see('Pending payment');
  // The approval falls between the loading of the page and the opening of the connection, so no
  // event will tell of it. The application has to ask again once connected.
  approveTicket(bank, ticket, accountOf(app, 'ben'));
  connect();
  await app.see('Payment done');

  await app.openLogin();
  // This handler never answers, so the subscription neither opens nor fails. The rejection below
  // must be found out in another way, within the five seconds by which the clock is moved on.
  await app.page.route('**/push/subscribe**', () => {});
  await app.page.clock.install();
  const felix = bank.members.get('felix');
  felix.trustedDevices.set('other', 'its key');
  bank.use(DevicePolicies).of(felix).activationMode = 'requiredWithDevice';
  await app.logIn('felix');
  await app.page.locator('.qrConfirmationImg[style]').waitFor();
  for (const confirmation of bank.credentials.deviceConfirmations.values()) confirmation.status = 'rejected';
  await app.page.clock.runFor(5000);
  await app.see(/has been rejected/);
});

test('a payment stays done when an older answer about it arrives late', async () => {
  const app = await start({ as: 'shop' });
  await app.page.clock.install();
  const { bank } = app.server;
  const ticket = createTicket(bank, { to: accountOf(app, 'shop'), amount: '12.50' });
  await app.open('PAYMENT_DETAILS', { ticket: ticket.id, isTicket: 'true' });
  const answer = await holdAnswer(app, '**/api/tickets/*');
  // Ending the pattern at the id leaves out addresses below the ticket, such as that of its QR
  // code.
  const questions = () => app.server.seen.filter(({ url }) => /tickets\/\w+$/.test(url)).length;
  const before = questions();
  // Nothing happens meanwhile, but the interruption makes the application ask for the ticket
  // again. That answer, which still says pending, is the one held back.
  await unheard(app, 'shop', () => {});
  await expect.poll(questions).toBe(before + 1);
  approveTicket(bank, ticket, accountOf(app, 'ben'));
  await app.see('Payment done');
  // The old answer is released after 'Payment done' is visible. The clock then moves on, so that a
  // delayed update would have happened before the text is looked for.
  await Promise.all([app.page.waitForResponse('**/api/tickets/*'), answer.deliver()]);
  await app.page.clock.runFor(2000);
  expect(await app.text('Pending payment').count()).toBe(0);
});

test('the home page and the counters show what happened without a connection or in the background', async () => {
  const app = await start({ as: 'ben', phone: 'android' });
  const { bank } = app.server;
  const ben = bank.members.get('ben');
  let messages = 20;
  const expectNews = async () => {
    // Read from the bank at each call, as `happen` changes the balance every time.
    const balance = accountOf(app, 'ben').balance.toNumber().toFixed(2);
    await app.see(`€ ${balance}`);
    await app.button(`Messages (${messages})`).waitFor();
  };
  const happen = () => {
    pay(bank, { from: accountOf(app, 'demo'), to: accountOf(app, 'ben'), amount: '3.21' });
    // Sets the total, not a difference: 21 at the first call and 22 at the second, which the
    // button must show.
    bank.use(Mailboxes).newMessages.set(ben, ++messages);
  };
  await app.page.clock.install();
  await unheard(app, 'ben', happen);
  await expectNews();

  await app.onPhone((phone) => phone.pause());
  // The bank may notice the closed connection a little later than the phone pauses. Without this
  // wait, the events could still be delivered.
  await expect.poll(() => bank.push.isListening(ben)).toBe(false);
  happen();
  await app.onPhone((phone) => phone.resume());
  await expectNews();
});

test.each([
  ['guest', 'PUBLIC_REGISTRATION', '/users'],
  ['shop', 'EDIT_ADDRESS', '/self/addresses'],
] as const)('%s sends %s once, however long the search for its address takes', async (as, anchor, path) => {
  const app = await start(as === 'guest' ? {} : { as });
  const errand = errandOf(as, anchor);
  await visit(app, errand);
  // An address that wasn't found is searched again at each tap.
  await app.fill('City', 'Nowhere');
  await app.fill('Zip code', '1000');
  const label = await getSendButton(app, errand).innerText();
  // The search is slowed down so that the second tap comes while the first one is still waiting
  // for the address.
  const tapWithSlowSearch = () => {
    app.server.faults.add({ path: '/geocode', delay: 700 });
    return tapTwice(app, label);
  };
  const answer = await holdAnswer(app, `**/api${path}`);
  await tapWithSlowSearch();
  await expect.poll(() => app.sent(`POST ${path}`)).toHaveLength(1);
  // Taps twice again while the first request has no answer yet. This must not send another.
  await tapWithSlowSearch();
  answer.lose();
  await app.seeNotice(UNCLEAR);
  // Counting is conclusive only when nothing is running anymore that could still send a request.
  await app.page.locator('.progressBarContainer.progressBarHidden').waitFor({ state: 'attached' });
  expect(app.sent(`POST ${path}`)).toHaveLength(1);
});

test('still shows that an order was created when the list of purchases then fails to load', async () => {
  const app = await start({ as: 'demo' });
  const errand = errandOf('demo', 'CHECKOUT');
  await visit(app, errand);
  // Limited to GET, so that the order itself goes through and just the list afterwards fails,
  // however often it is requested.
  app.server.faults.add({ path: '/orders', method: 'GET', times: 0, drop: true });
  await app.tap(getSendButton(app, errand));
  await app.until('MY_PURCHASES');
  await app.seeNotice('Could not connect');
  expect(await app.snackbar.innerText()).toContain('The order has been created');

  // The success notice must disappear: it would cover the next button, and seem to belong to the next save.
  await visit(app, errandOf('demo', 'VIEW_AD'));
  expect(await app.snackbar.innerText()).toBe('');
  app.server.faults.add({ path: '/shopping-carts/items', drop: true, times: 0 });
  await app.tap('Add to cart');
  await app.seeNotice(UNCLEAR);
  expect(await app.snackbar.innerText()).toBe('');
});

test('says that an operation without a page may have been carried out when its response is lost', async () => {
  const app = await start({ as: 'demo' });
  const answer = await holdAnswer(app, /\/run/);
  answer.lose();
  await app.tap('Ask for a call');
  await app.tap('Yes');
  await app.seeNotice('Ask for a call: There was no clear answer');
});

test('tells that a change was made when its page then fails to load again', async () => {
  const app = await start({ as: 'shop' });
  const { bank, faults } = app.server;
  const ad = [...bank.use(Market).ads].find(({ owner }) => owner === bank.members.get('shop'));
  await app.open('VIEW_AD', { id: ad?.id ?? '' });
  // Only reading the ad fails; the request that hides it reaches the bank. With the page out of
  // date, the user is left with nothing but Close.
  faults.add({ path: `/marketplace/${ad?.id}`, method: 'GET', times: 0, drop: true });
  await app.tap('Hide ad');
  await app.see('The advertisement has been hidden');
  expect(await app.buttons()).toEqual(['Close']);
});

test('calls no changed cart processed when it then fails to load again: to a buyer, that would mean an order', async () => {
  const app = await start({ as: 'demo' });
  const id = fillCart(app, { 'Sourdough loaf': '1' });
  await app.open('SHOPPING_CART_ITEMS', { id });
  // The change of the quantity succeeds, and loading the cart afterwards fails. The user must
  // still find the cart open for checkout.
  app.server.faults.add({ path: `/shopping-carts/${id}`, method: 'GET', drop: true });
  await app.tap('(Change)');
  await app.popup.getByRole('slider').fill('2');
  await app.tap('Confirm');
  await app.seeNotice('Could not connect');
  expect(await app.buttons()).toContain('Checkout');
});

test('shows that an operation has run, though the bank sends no words for it, when the next page then fails to load', async () => {
  const app = await start({ as: 'demo' });
  const errand = errandOf('demo', 'RUN_CUSTOM_OPERATION');
  await visit(app, errand);
  // The operation really runs at the bank. Only its text is taken out of the response, so the
  // application has to name the operation in its own words.
  await app.page.route('**/run-upload*', async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), notification: null } });
  });
  app.server.faults.add({ path: '/users/', method: 'GET', drop: true });
  await app.tap(getSendButton(app, errand));
  await app.seeNotice('Could not connect');
  await app.see('Nominate as good neighbour');
  expect(await app.buttons()).toEqual(['Close']);
});

test('leads to the QR code that was made, and makes no second one, when its page fails to load at first', async () => {
  const app = await start({ as: 'demo' });
  const errand = errandOf('demo', 'CREATE_TICKET');
  await visit(app, errand);
  app.server.faults.add({ path: '/transactions/', method: 'GET', drop: true });
  // The wait begins before the tap, as the failure could otherwise be over before anybody listens.
  const isLost = app.page.waitForEvent('requestfailed');
  await app.tap('Generate QR code');
  await isLost;
  await app.until();
  // The same button now has to open the code that exists already, which the single request below
  // proves.
  await app.tap(getSendButton(app, errand));
  await app.until('PAYMENT_DETAILS');
  expect(app.sent('POST /self/tickets')).toHaveLength(1);
});

test('shows that a question was asked although it then fails to load', async () => {
  const app = await start({ as: 'demo' });
  await app.open('VIEW_AD', { id: productOf(app, 'Sourdough loaf').id });
  // The questions can't be loaded at any later time either, so the text seen below must be the one
  // the user typed.
  app.server.faults.add({ path: '/questions/', method: 'GET', times: 0, drop: true });
  await app.tap('Ask a question');
  await typeQuestion(app);
  await app.tap('Submit question');
  await app.see(/Is it fresh\?/);
});

test('tells who stops waiting for the next page that the message was sent', async () => {
  const app = await start({ as: 'demo' });
  const errand = errandOf('demo', 'EDIT_MESSAGE');
  await visit(app, errand);
  // Matches the address of a single message, which the page after sending loads. The sending
  // itself has another address and isn't held.
  const next = await holdAnswer(app, /\/api\/messages\/[^/]+$/);
  await app.tap(await getSendButton(app, errand));
  await setConnection(app, 'none');
  await app.tap('Close');
  await app.see('The message was successfully sent');
  expect(await app.buttons()).toEqual(['Close']);
  next.lose();
});

/** What the user has typed, except for passwords. */
const readInputs = (app: App): Promise<string[]> =>
  app.content
    .locator('input:not([type=password]), textarea, .editor')
    .evaluateAll((inputs: HTMLInputElement[]) => inputs.map((input) => input.value ?? input.innerHTML));

/**
 * The bank carries out the next request that changes something, but its response never arrives. The push token doesn't
 * count: the phone sends it at a time of its own.
 */
async function loseNextWrite(app: App): Promise<void> {
  let isLost = false;
  // Each call adds a handler with its own `isLost`. Those of former calls stay, but pass
  // everything on once they have lost their request.
  await app.page.route(/\/api\/(?!firebase)/, async (route) => {
    if (isLost || route.request().method() === 'GET') return route.fallback();
    // Set before the first `await`, so that a second request sent at the same time isn't lost too.
    isLost = true;
    // The request must reach the bank before it is aborted: the application sees a failure,
    // although the change was made.
    await route.fetch();
    await route.abort();
  });
}

test.each(['demo', 'shop', 'admin', 'guest'] as const)(
  '%s learns that a request whose response is lost may have been carried out, and where to check',
  { timeout: 240_000 },
  async (as) => {
    const app = await start({ as: as === 'guest' ? undefined : as, phone: 'android' });
    const checkButton = app.page.locator('.unclearOutcome .actionPanel button');
    for (const errand of ERRANDS[as]) {
      // A wizard doesn't leave this to the user: it loads the step at which the server is.
      if (errand.anchor === 'RUN_CUSTOM_WIZARD') continue;
      await visit(app, errand);
      const typed = await readInputs(app);
      const button = getSendButton(app, errand);
      // Called after the visit, so that the request lost is that of the errand and not one made on
      // the way to it.
      await loseNextWrite(app);
      await app.tap(button);
      // Such a request does no harm when it is sent twice, so the user gets the plain error and
      // may just try again. The second try gets through, as only one request is lost.
      if (errand.isRepeatable) {
        await app.seeNotice('Could not connect');
        await app.tap(button);
        await app.seeNotice(/saved successfully/);
        continue;
      }
      await app.see(UNCLEAR);
      // Without a place to check, the warning is all there is to see.
      if (!errand.checkedBy) continue;
      await app.tap(checkButton);
      await app.see(errand.checkedBy);
      if (as === 'guest') continue;
      await app.back();
      await app.see(UNCLEAR);
      // A soft check lets the loop go on with the other errands, and the anchor tells which one
      // failed. Passwords are left out of the comparison.
      expect.soft(await readInputs(app), errand.anchor).toEqual(typed);
    }
  },
);

/**
 * Has to stand before `ACTS`, which reads it while the module is loading. The test further up uses
 * it only when it runs, so its place doesn't matter there.
 */
const typeQuestion = (app: App) => app.popup.locator('textarea').fill('Is it fresh?');

/** A tap that changes something without a form, and what the user then sees of it. */
// biome-ignore format: one act to a line
const ACTS: readonly (Errand & { readonly send: string; readonly shown: string })[] = [
  { anchor: 'VIEW_AD', with: (app) => ({ id: productOf(app, 'Sourdough loaf').id }), steps: ['Ask a question', typeQuestion], send: 'Submit question', shown: 'Is it fresh?' },
  { anchor: 'USER_PROFILE', with: member('nora'), send: 'Add to contacts', shown: 'Remove from contacts' },
  { anchor: 'USER_PROFILE', with: member('nora'), send: 'Remove from contacts', shown: 'Add to contacts' },
  { anchor: 'VIEW_MESSAGE', from: 'MESSAGES', steps: ['The garden fence', 'Move to trash', 'Remove'], send: 'Yes', shown: 'Inbox' },
];

test('shows at once what became of a tap whose response is lost, and again to a user who comes back', async () => {
  const app = await start({ as: 'demo' });
  // The order counts: one act adds a member to the contacts, and the next one removes the same
  // member. This works because the bank does carry out each act whose response is lost.
  for (const act of ACTS) {
    await visit(app, act);
    await loseNextWrite(app);
    await app.tap(act.send);
    // In this order: the page of a removed message warns only until the next page does, which names it.
    await app.see(act.shown, /There was no clear answer\./);
    // Neither the button just used nor the removed message may be offered again.
    expect(await app.text(act.send).or(app.text('The garden fence')).count()).toBe(0);
    await app.open('NOTIFICATIONS');
    await app.back();
    await app.see(act.shown);
  }
});

test('empties a form that was filled in again after a lost response, once the next try has succeeded', async () => {
  const app = await start({ as: 'admin' });
  const errand = errandOf('admin', 'USER_REGISTRATION');
  await visit(app, errand);
  const typed = await readInputs(app);
  // Unlike in `loseNextWrite`, the request never reaches the bank, so the second try can succeed.
  // The application can't tell the difference and must give the same warning.
  await app.page.route('**/api/users', (route) => route.abort(), { times: 1 });
  await app.tap(getSendButton(app, errand));
  await app.see(UNCLEAR);
  // Leaves the form and returns to it, which shows whether its content was kept or dropped.
  const lookAtBell = async () => {
    await app.open('NOTIFICATIONS');
    await app.back();
  };
  await lookAtBell();
  expect(await readInputs(app)).toEqual(typed);
  await app.tap(getSendButton(app, errand));
  await app.see(/kim/);
  await lookAtBell();
  expect(await readInputs(app)).not.toEqual(typed);
});

test('says why a proxy refuses a request, and that it is unclear only what became of one that took too long', async () => {
  const app = await start({ as: 'demo' });
  // A proxy that answers 408 has given up waiting, so the request may have got through. The other
  // statuses are refusals, whose reason can be told.
  const answers: [status: number, text: RegExp][] = [
    [403, /sufficient permissions/],
    [408, UNCLEAR],
    [413, /too large/],
    [429, /try again later/],
  ];
  for (const anchor of ['CONFIRM_PAYMENT', 'SEND_INVITE', 'RUN_CUSTOM_OPERATION'] as const) {
    const errand = errandOf('demo', anchor);
    for (const [status, text] of answers) {
      await visit(app, errand);
      const write = (url: URL) => /\/(payments|invite|run-upload)$/.test(url.pathname);
      // The body isn't JSON, so the application has nothing but the status to go by.
      await app.page.route(write, (route) => route.fulfill({ status, body: '<html>' }), { times: 1 });
      await app.tap(getSendButton(app, errand));
      await app.see(text);
      expect.soft(await getSendButton(app, errand).isVisible(), `${anchor} ${status}`).toBe(true);
    }
  }
});

test('explains the refusal of a second try by the first one, and offers in the menu what that has created', async () => {
  const app = await start({ as: 'demo' });
  await app.tap('Emergency contact');
  await app.fill('Name', 'Ben');
  await loseNextWrite(app);
  await app.tap('Save');
  await app.see(UNCLEAR);
  // The first try has already created the only record allowed. The refusal of the second makes
  // sense only next to the warning about the first, so both must be visible.
  await app.tap('Save');
  await app.see(/There is only one/, UNCLEAR);
  await app.screenshot('secondTry');
  await app.back();
  // The entry in the menu must now lead to the record that exists, not to an empty form.
  await app.tap('Emergency contact');
  expect(await app.field('Name').inputValue()).toBe('Ben');
});

test('says that a request was never sent if the phone has no connection, and still lets the user leave', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  // Both have to change together: the browser stops sending, and the phone reports the type of its
  // connection. The type is passed as an argument because the function runs in the page.
  const setOnline = async (isOnline: boolean) => {
    await app.page.context().setOffline(!isOnline);
    await app.onPhone(
      ({ connection }, type) => Object.assign(connection, { type }),
      isOnline ? 'wifi' : 'none',
    );
  };
  await visit(app, errandOf('demo', 'SEND_INVITE'));
  await setOnline(false);
  await app.tap('Send');
  // Nothing has left the phone, so the answer is the plain error. After the lost response below,
  // the same button must lead to the other warning.
  await app.seeNotice('Could not connect');
  await setOnline(true);
  await loseNextWrite(app);
  await app.tap('Send');
  await app.see(UNCLEAR);
  await setOnline(false);
  // Offline, nothing can be loaded or checked, but going back must still work.
  await app.back();
  await app.until('HOME');
  await setOnline(true);
});

test('a waiting link leaves the user time for the warning about a payment', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '5');
  await app.tap('Make payment');
  await app.until('CONFIRM_PAYMENT');
  await app.tap('Next');
  const answer = await holdAnswer(app, /self\/payments$/);
  await enterPassword(app);
  // Gives the payment time to be sent, so that the link arrives while its answer is outstanding.
  await app.page.waitForTimeout(300);
  await app.openLink('tesmar://help');
  answer.lose();
  await app.see(UNCLEAR);
  await app.page.locator('#topBar button').first().click();
  await app.until('HOME');
  // Half a second after leaving, the warning must still be readable. Only then may the link lead
  // to the help page.
  await app.page.waitForTimeout(500);
  await app.seeNotice('There was no clear answer');
  await app.until('HELP');
});

test('tells at once that the session has ended, also after an operation whose form stays', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  await app.tap('Check a payment list');
  await app.until('RUN_CUSTOM_OPERATION');
  const file = { name: 'may.txt', mimeType: 'text/plain', buffer: Buffer.from('ben,5') };
  await app.content.locator('input[type=file]').first().setInputFiles(file);
  await app.tap('Submit');
  await app.seeNotice('Payments in may.txt');
  // The session ends at the bank while the form is still open with its result. The application
  // can't know before its next request, which the click below causes.
  bank.sessions.expire(bank.members.get('demo'));
  await app.page
    .getByRole('button', { name: /Notifications|Messages/ })
    .first()
    .click();
  await app.until('LOGIN');
  await app.seeNotice('Your session has expired');
});
