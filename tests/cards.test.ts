/*
 * Takes NFC cards through their whole life: initializing, personalizing, reading, paying and
 * formatting. A pretend phone stands in for the reader, and holdCard brings a card to it, if
 * wanted only for a limited number of commands. Each step is checked on the page and often also in
 * the card records of the demo bank or in the calls made to the phone. Card and bank must agree at
 * the end, also when a card is taken away or an answer is lost halfway. The tests cause such
 * trouble with server faults and with changed answers of the phone.
 */
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import { FACTORY_KEY, ISSUED_CARDS } from '../demo/cards';
import { Cards } from '../demo/server/features/cards/Cards';
import { type App, journey } from './journey';
import { confirmWithPassword, holdAnswer, typeAmount } from './journey/paying';
import { readQrCode } from './readQrCode';

const { start, demonstrate } = journey();

declare const core: typeof Core;

const BLANK = '04a51f00';

/**
 * Looks the card up in the bank's records, not on the phone. It is undefined until the card is
 * initialized and again after it is formatted.
 */
const blankCard = (app: App) => [...app.server.bank.use(Cards).all].find(({ value }) => value === BLANK);
const isListening = async (app: App) => (await app.page.locator('#pretendPhone .listening').count()) > 0;

/**
 * The given options come last, so a test can add a width or a version and even replace the phone.
 */
async function startManager(as: string, options: Parameters<typeof start>[0] = {}): Promise<App> {
  const app = await start({ as, phone: 'android', ...options });
  await app.tap('Manage NFC cards');
  await app.until('CARD_MANAGEMENT');
  return app;
}

/**
 * Ends on the page that waits for a card. Nothing is erased until the caller holds one to the
 * phone.
 */
async function format(app: App): Promise<void> {
  await app.tap(/^Format/);
  await app.tap(app.popup.getByRole('button', { name: /Confirm|Yes/ }));
  await app.until('NFC_FORMAT');
}

async function enterPassword(app: App, password: string): Promise<void> {
  await app.content.locator('input[type=password]').fill(password);
  await app.tap('Confirm');
}

test('a card is initialised, personalised, read, paid to and formatted', { timeout: 90_000 }, async () => {
  const app = await startManager('broker');
  const log: string[] = [];
  // Collects the console from the start, so that the end of the test can search all of it for the
  // card's keys.
  app.page.on('console', (entry) => log.push(entry.text()));
  await app.screenshot('menu');
  await app.tap(/^Initialize\s*Prepare/);
  await app.until('NFC_INITIALIZE');
  await app.screenshot('hold');
  await app.holdCard('ben');
  await app.seeNotice('already initialized');
  // The card is taken away after the server has sent its keys, and before they are written.
  await app.holdCard('blank', 1);
  await app.seeNotice('please try again');
  await app.screenshot('taken-away');
  // The server had already begun to initialize the card, so the application has to take that back
  // exactly once. Only then can the same card be initialized on the next try.
  await expect.poll(() => app.sent('POST /nfc/cancel')).toEqual([{ type: 'memberCard', token: BLANK }]);
  await app.holdCard('blank');
  await app.seeNotice('initialized successfully');
  // The keys are kept now, because the bank forgets the card when it is formatted, before they are
  // searched for in the log.
  const keys = Object.values(blankCard(app)?.keys ?? {});
  await app.tap(/^Read card/);
  await app.holdCard('blank');
  await app.seeNotice('not personalized) with the type Member card');

  // Ben has to type his own password. The one that the phone stores for the fingerprint must not be used: it belongs to
  // the manager who is logged in.
  const storePassword = (type: string | null) =>
    app.page.evaluate((id) => core.Configuration.setStoredConfirmationPasswordType(id), type);
  await storePassword('1');
  await app.tap(/^Personalize/);
  await app.tap('Ben Okafor');
  await app.until('NFC_PERSONALIZE');
  await app.screenshot('personalize');
  await app.holdCard('blank');
  await enterPassword(app, '');
  await app.seeNotice('Invalid credentials');
  await enterPassword(app, 'wrong');
  await app.screenshot('credential');
  // Holds on to the present field itself, not to a locator, which would find its successor too.
  // Once the old field is gone there must be exactly one: a card held again replaces the question
  // and doesn't add a second one.
  const first = await app.content.locator('input[type=password]').elementHandle();
  await app.holdCard('blank');
  await first?.waitForElementState('hidden');
  expect(await app.content.locator('input[type=password]').count()).toBe(1);
  await enterPassword(app, 'wrong');
  // After the wrong password the page listens for a card again, and the right password must still
  // be accepted in that state.
  await expect.poll(() => isListening(app)).toBe(true);
  await enterPassword(app, '1234');
  await app.see('Card personalized for', 'Card information', 'Go to user profile');
  await storePassword(null);
  await expect.poll(() => isListening(app)).toBe(false);
  await app.screenshot('personalized');
  // Going back skips the pages that opened the next page by themselves.
  await app.back();
  await app.until('PERSONALIZE_USER_SEARCH_SELECT');

  await app.open('NFC_READ');
  // Both errors strike the same request while the page stays open. Each must have its own message,
  // and the page must be ready for the next card afterwards.
  for (const [status, code, notice] of [
    [403, 'permissionDenied', 'do not have sufficient permissions to view the data'],
    [404, 'tokenType', 'type stored into the card could not be found'],
  ] as const) {
    app.server.faults.add({ path: '/nfc/', method: 'GET', status, body: { code, entityType: 'TokenType' } });
    await app.holdCard('blank');
    await app.seeNotice(notice);
  }
  await app.holdCard('foreign');
  await app.seeNotice('could not be read or is invalid');
  await app.holdCard('blank');
  await app.see('Ben Okafor');
  await app.tap('Back (to card management)');
  await app.tap(/^Read card/);
  await app.holdCard('demo');
  await app.seeNotice('the user was not found');

  app.server.bank.members.get('broker').confirmation = 'password';
  await app.open('PAYMENTS');
  await app.tap(/^NFC - Contactless/);
  await app.holdCard('blank');
  await app.until('MAKE_PAYMENT');
  await typeAmount(app, '1');
  await app.tap('Make payment');
  await confirmWithPassword(app);
  await app.tapOnPhone('Refuse');
  await app.until('PAYMENT_DETAILS');
  // The payment has to carry the answer that the bank expects from this very card. The property is
  // spelled here as it is in the request.
  expect(app.sent('POST /self/payments')).toMatchObject([{ nfcChallence: blankCard(app)?.expectedAnswer }]);

  await app.open('CARD_MANAGEMENT');
  await format(app);
  await app.holdCard('blank');
  // The pattern is tied to the end of the notice, so a success with a complaint added to it
  // doesn't pass.
  await app.seeNotice(/formatted successfully\.?$/);
  expect(blankCard(app)).toBeUndefined();
  await format(app);
  await app.holdCard('blank');
  await app.seeNotice('it is empty');
  expect(keys.filter((key) => log.join().includes(key))).toEqual([]);
  // Without this count the check above would also pass for an empty list of keys.
  expect(keys).toHaveLength(3);
});

test('a new card is personalized for an operator at once; without permission no card is formatted', async () => {
  const app = await startManager('admin', { width: 320, version: '4.13' });
  const { bank, faults } = app.server;
  await app.tap(/^Initialize\s*Prepare/);
  await app.tap('Visitor pass');
  await app.see(/^You can only initialize the card/);
  await app.screenshot('types-320');

  await app.open('USER_PROFILE', { id: bank.members.get('shop').id });
  await app.tap('Initialize & Personalize NFC card');
  await app.until('INITIALIZE_FOR_USER');
  await app.screenshot('holder-320');
  await app.tap(/^Personalize for operator/);
  faults.add({ path: '/nfc/initialize', status: 403, body: { code: 'permissionDenied' } });
  await app.holdCard('blank');
  await app.seeNotice('Can not personalize the card for the selected user');
  await app.tap(/^Personalize for operator/);
  // Makes the bank believe that the blank card already belongs to Ben, though the card itself is
  // empty. The record is removed again below, so that the same card can then be given to the
  // operator.
  const stale = {
    typeId: 'memberCard',
    value: BLANK,
    keys: ISSUED_CARDS.ben.keys,
    holder: bank.members.get('ben'),
  };
  bank.use(Cards).all.add(stale);
  await app.holdCard('blank');
  await app.seeNotice('still assigned to the user Ben Okafor');
  await app.screenshot('in-use-320');
  bank.use(Cards).all.delete(stale);
  await app.holdCard('blank');
  await app.see('Card personalized for', /^Olga Winter/, 'Back (to user profile)');
  expect(blankCard(app)?.holder?.username).toBe('operator');
  // Going back from HELP skips the page that wrote the card, because it no longer has a user to write a card for.
  await app.open('HELP');
  await app.back();
  await app.until('INITIALIZE_FOR_USER');

  await app.open('CARD_MANAGEMENT');
  await format(app);
  // With 0 commands the card is gone before it has answered anything.
  await app.holdCard('blank', 0);
  await app.seeNotice('please try again');
  faults.add({ path: '/nfc/external-auth', status: 403, body: { code: 'permissionDenied' } });
  await app.holdCard('blank');
  await app.seeNotice(/permission/i);
  // When the server refuses, the card must not have been touched: no call to format it may have
  // reached the phone.
  expect(await app.phoneCalls()).not.toContain('.format');
  faults.add({ path: '/nfc/cancel', status: 500, body: {} });
  await app.holdCard('blank');
  await app.seeNotice('could not be canceled');

  // A card that the server doesn't know is formatted with the format key. If that fails, the server's error is shown.
  faults.add({ path: '/nfc/external-auth', status: 404, body: {}, times: 2 });
  await format(app);
  await app.holdCard('ben');
  await app.seeNotice('not found');
  // From here on the phone reports success without formatting anything, so the second try gets
  // past the step at which the first one failed.
  await app.onPhone(({ answers }) => {
    answers['mobilePlugin.format'] = { value: 'true' };
  });
  await app.holdCard('ben');
  await app.seeNotice('could not be canceled');
  expect(await app.onPhone(({ calls }) => calls)).toContainEqual({
    name: 'mobilePlugin.format',
    values: [FACTORY_KEY, 'TDES'],
  });
});

// Each row names a disturbance, the notice it must cause, how to bring it about, and optionally
// after how many commands the card leaves. Whatever went wrong, a second try with the same card
// has to end with an erased card and no record in the bank.
test.each<[string, string, (app: App) => unknown, number?]>([
  ['the card leaves before it is erased', 'please try again', () => {}, 2],
  [
    'the card leaves once it is erased',
    'please try again',
    (app) =>
      app.onPhone(({ reader }) => {
        const { format } = reader;
        // Erases the card for real and then reports an error, as if the card had left just before
        // its reply. The original function is put back first, so the second try runs undisturbed.
        reader.format = (key) => {
          reader.format = format;
          reader.format(key);
          throw '504';
        };
      }),
  ],
  [
    'the server fails to cancel it',
    'could not be canceled',
    ({ server }) => server.faults.add({ path: '/nfc/cancel', status: 500, body: {} }),
  ],
  [
    'the response is lost',
    'could not be canceled',
    async (app) => (await holdAnswer(app, '**/nfc/cancel')).lose(),
  ],
])('a second try formats a card and cancels it if %s', async (_, notice, prepare, commands) => {
  const app = await startManager('admin');
  // The disturbance must be in place before the card is held, since formatting begins by itself at
  // that moment.
  await prepare(app);
  await format(app);
  await app.holdCard('ben', commands);
  await app.seeNotice(notice);
  await app.open('CARD_MANAGEMENT');
  await format(app);
  await app.holdCard('ben');
  await app.seeNotice(/formatted successfully\.?$/);
  // Both sides are checked: the card no longer carries a token, and the bank no longer finds the
  // one it had.
  expect(await app.onPhone((phone) => phone.holdCard('ben').token)).toBe(null);
  const { token } = ISSUED_CARDS.ben;
  expect(app.server.bank.use(Cards).find(token.tokenTypeId, token.tokenValue)).toBeUndefined();
});

test('a point of sale without user search gives a card to a customer, who confirms by phone or code', async () => {
  const server = await demonstrate();
  const { bank } = server;
  bank.views.permissions.add(() => ({ users: { search: false } }));
  const anna = bank.members.get('anna');
  // Frees the issued cards from their holders. Ben's card is then initialized but belongs to
  // nobody, so it can be given to Anna.
  for (const card of bank.use(Cards).all) card.holder = null;
  const app = await start({ server, pointOfSale: 'shop-pos', phone: 'android' });
  await app.tap(/^(Manage NFC cards|Personalize card)$/);
  await app.see('Myself', 'My operators');
  await app.tap(/^Search user/);
  await app.tap('Next');
  await app.seeNotice('User is required');
  await app.fill('User', 'anna');
  // Without a user search the typed name is looked up by the server. The test waits for that
  // request before it goes on to the next page.
  await expect.poll(async () => (await app.requests()).join()).toContain('/locate');
  await app.screenshot('select-user');
  await app.tap('Next');
  await app.until('NFC_PERSONALIZE');
  await app.holdCard('blank');
  await app.seeNotice('needs to be initialized');

  // Anna's way of confirming is changed on the server between the tries, and the page must follow
  // it each time a card is held. A PIN can't be entered on the shop's phone, so it is refused with
  // an explanation.
  anna.confirmation = 'pin';
  await app.holdCard('ben');
  await app.seeNotice('PIN, which works only on their own phone');
  await app.back();
  await app.fill('User', 'anna');
  await expect.poll(async () => (await app.requests()).join()).toContain('/locate');
  await app.tap('Next');

  anna.confirmation = 'device';
  // Confirming by device needs a trusted device, so Anna is given one here.
  anna.trustedDevices.set('own', 'its key');
  await app.holdCard('ben');
  await expect.poll(() => readQrCode(app.page.locator('.qrConfirmation'))).toContain('/confirm?');
  await app.screenshot('holder-phone');
  await app.back();
  // Leaving the page has to withdraw the open confirmation on the server too, or Anna could still
  // approve a card that nobody is waiting to write.
  await expect.poll(() => bank.credentials.deviceConfirmations.size).toBe(0);

  anna.confirmation = 'otp';
  await app.back();
  await app.tap(/^Search user/);
  await app.fill('User', 'anna');
  await expect.poll(async () => (await app.requests()).join()).toContain('/locate');
  await app.tap('Next');
  await app.holdCard('ben');
  await app.tap('Send to phone (SMS)');
  await app.seeNotice(`sent to ${anna.name}`);
  await enterPassword(app, bank.outbox.lastCode());
  await app.tap('Back (to home)');
  // The bank must now find Anna by the token of the card that was Ben's.
  expect(bank.members.find(`memberCard:${ISSUED_CARDS.ben.token.tokenValue}`)).toBe(anna);
});

test('a card page waits until NFC is on, and reads no card after it was left or if a link opened it', async () => {
  const app = await startManager('broker');
  // Counts how often the application has started to listen. Splitting gives one part more than
  // there are calls, which doesn't matter because only differences and equality are used.
  const listens = () =>
    app.onPhone(({ calls }) => JSON.stringify(calls).split('addNdefFormatableListener').length);
  await app.onPhone(({ reader }) => {
    reader.isOn = false;
  });
  await app.tap(/^Read card/);
  await app.tap(/NFC is disabled/);
  await app.screenshot('disabled');
  await app.tapOnPhone('Accept');
  await app.see(/^Hold the card/);
  await app.tap('Cancel');
  await app.until('CARD_MANAGEMENT');

  // If NFC is switched off after a card has failed, the page says so itself, and no notice repeats it.
  await app.open('PAYMENTS');
  await app.tap(/^NFC - Contactless/);
  // The first attempt to listen has to succeed before the phone's answer is changed. The error
  // then strikes only when the page listens again after the failed card.
  await expect.poll(() => isListening(app)).toBe(true);
  await app.onPhone(({ answers }) => {
    answers['nfc.addNdefFormatableListener'] = { error: 'NFC_DISABLED' };
  });
  await app.holdCard('blank');
  await app.content.getByText(/^NFC is disabled/).waitFor();
  // The notice still tells of the card that failed, while the page itself tells that NFC is off.
  expect(await app.notice.innerText()).toContain('could not be read');
  await app.open('CARD_MANAGEMENT');

  // Puts the page's timers under the control of the test, which can then let three seconds pass at
  // once.
  await app.page.clock.install();
  await app.onPhone(({ answers }) => {
    answers['nfc.addNdefFormatableListener'] = { error: '504' };
  });
  const before = await listens();
  await app.tap(/^Read card/);
  await app.seeNotice('please try again');
  await app.tap('Cancel');
  await app.until('CARD_MANAGEMENT');
  const after = await listens();
  // Listening fails each time here. The limit shows that the page pauses between its attempts and
  // doesn't repeat them without end.
  expect(after - before).toBeLessThan(10);
  // If an attempt were still planned after "Cancel", it would come due in these three seconds and
  // raise the count.
  await app.page.clock.runFor(3000);
  expect(await listens()).toBe(after);

  // Each link starts from HELP and must end there with a notice, so a link from elsewhere can't
  // make the phone read or write a card.
  for (const command of ['nfcRead', 'nfcPayment', 'initializeCard']) {
    await app.open('HELP');
    await app.openLink(`tesmar://${command}`);
    await app.seeNotice(/page/);
    await app.until('HELP');
  }
});
