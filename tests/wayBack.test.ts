/*
 * Checks that pages reached by going back show the bank's present data after a change made further
 * ahead. A table of ways leads a member through such changes; compareWayBack then walks home and
 * holds each page against one built anew. The other tests cover entries that no longer exist, a
 * lost connection, and lists that must keep their rows, scroll position and elements when nothing
 * in them has changed. Several of them edit the bank's data directly or count requests, so the
 * moment at which a record is read or emptied matters.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { Market } from '../demo/server/features/marketplace/Market';
import { Operations } from '../demo/server/features/operations/Operations';
import { Wizards } from '../demo/server/features/wizards';
import { type App, journey } from './journey';
import { getSendButton } from './journey/errands';
import { accountOf, enterPassword, typeAmount, UNCLEAR } from './journey/paying';
import { pullUp, rowsOf, titlesOf } from './journey/rows';
import { fill, firstRow, member, open, type Stop, TOUR_TIMEOUT, visit } from './journey/tour';

declare const core: typeof Core;

const { start } = journey();

const amount = (app: App) => typeAmount(app, '2.50');
const password = (app: App) => enterPassword(app);
const until = (anchor: Stop['anchor']) => (app: App) => app.until(anchor);
const send = (app: App) => app.tap(getSendButton(app, { anchor: 'HOME' }));

/** From now on, the bank's own operations and wizards cost the member a fee. */
async function chargeFees(app: App): Promise<void> {
  const { bank } = app.server;
  // The call to finish or run is the argument, so it is carried out before the fee is booked, and
  // one that throws costs nothing. The answer passes through unchanged.
  const charge = <Answer>(answer: Answer): Answer => {
    bank.ledger.book({ from: accountOf(app, 'demo'), to: accountOf(app, 'ben'), amount: '3' });
    return answer;
  };
  const { award } = bank.use(Wizards);
  // Kept before the property is replaced. Calling award.finish inside the new function would make
  // that function call itself without end.
  const { finish } = award;
  Object.assign(award, { finish: (...all: Parameters<typeof finish>) => charge(finish(...all)) });
  for (const operation of bank.use(Operations).all) {
    const { run } = operation;
    Object.assign(operation, { run: (...all: Parameters<typeof run>) => charge(run(...all)) });
  }
}

const loseNextChange = async (app: App) =>
  app.server.faults.add({ path: '/records/', method: 'PUT', drop: true });

/** One of the payments in the history of an account. What is paid from here on belongs to the history, too. */
const PAYMENT = ['Main account', firstRow] as const;

// biome-ignore format: one way to a line
const WAYS: Record<string, Stop & { readonly as?: string }> = {
  'pays somebody from the history': { anchor: 'PAYMENT_DETAILS', from: 'ACCOUNTS', steps: [...PAYMENT, open('USER_PROFILE', member('ben')), 'Pay user', amount, 'Make payment', 'Next', password, until('PAYMENT_DETAILS')] },
  'buys a voucher': { anchor: 'VOUCHER_DETAILS', from: 'ACCOUNTS', steps: [...PAYMENT, open('BUY_VOUCHER', () => ({ typeId: 'bookToken' })), fill('Number of vouchers', '1'), (app) => typeAmount(app, '10'), 'Next', 'Next', password, until('VOUCHER_DETAILS')] },
  'runs an operation that costs something': { anchor: 'USER_PROFILE', from: 'ACCOUNTS', steps: [chargeFees, ...PAYMENT, open('USER_PROFILE', member('shop')), 'Nominate as good neighbour', fill('What for', 'Bread'), 'Submit', until('USER_PROFILE')] },
  'finishes a wizard that costs something': { anchor: 'RUN_CUSTOM_WIZARD', from: 'ACCOUNTS', steps: [chargeFees, ...PAYMENT, open('USER_PROFILE', member('ben')), 'Nominate for the town award', fill('Reason', 'Mends all bikes'), 'Continue', send, (app) => app.see('Thank you')] },
  'makes another ticket': { anchor: 'PAYMENT_DETAILS', from: 'TICKETS', steps: [firstRow, open('CREATE_TICKET'), amount, send, until('PAYMENT_DETAILS')] },
  'blocks a scheduled payment': { anchor: 'TRANSACTION_DETAILS', from: 'SCHEDULED_PAYMENTS', steps: ['Spoke & Wheel', 'Block scheduling', 'Continue', fill(/^Enter .* here$/, '1234'), 'Confirm', (app) => app.seeNotice('no longer')] },
  'marks a favourite': { anchor: 'VIEW_AD', from: 'BROWSE_AD_CATEGORIES', steps: ['List all advertisements', 'Oak kitchen chair', 'Favorite', (app) => app.seeNotice('added')] },
  'adds a contact': { anchor: 'USER_PROFILE', from: 'CONTACT_SEARCH', steps: [firstRow, open('USER_PROFILE', member('hugo')), 'Add to contacts'] },
  'removes a question about an advertisement': { as: 'shop', anchor: 'VIEW_AD', from: 'AD_QUESTIONS', steps: ['Sourdough loaf', 'View advertisement', (app) => app.tap(app.content.locator('.adQuestion').getByRole('button', { name: 'Remove' })), 'Yes', (app) => app.seeNotice('removed')] },
  'removes an advertisement with questions': { as: 'shop', anchor: 'AD_QUESTIONS', steps: ['Sourdough loaf', 'View advertisement', (app) => app.tap(app.button('Remove').last()), 'Yes', until('AD_QUESTIONS')] },
  'removes a message to which they have replied': { anchor: 'MESSAGES', steps: [firstRow, 'Reply', 'Send', 'Previous conversation', 'Move to trash', 'Remove', /^(Confirm|Yes)$/, until('MESSAGES')] },
  'saves a record, but gets no response': { anchor: 'RECORD_DETAILS', from: 'HOME', steps: [/^Repair requests/, (app) => app.tap(rowsOf(app).first()), fill('Item', 'Cargo bike'), loseNextChange, 'Save', (app) => app.text(UNCLEAR).waitFor()] },
  'removes a question that somebody else has just removed': { as: 'shop', anchor: 'AD_QUESTION_DETAILS', from: 'AD_QUESTIONS', steps: ['Sourdough loaf', async (app) => app.server.bank.use(Market).questions.clear(), 'Remove', 'Yes', (app) => app.seeNotice('not found')] },
};

/** Goes back to the home page, and compares each page on the way with the same page built anew. */
async function compareWayBack(app: App): Promise<void> {
  // Empty, so that the loop begins. The anchor is set after the step back, so the home page is
  // still compared before the loop ends.
  let anchor = '';
  for (let steps = 1; anchor !== 'HOME'; steps++) {
    // Nine steps back are allowed; the tenth fails the test, which prevents an endless loop if
    // HOME is never reached.
    expect(steps).toBeLessThan(10);
    await app.back();
    await app.untilQuiet();
    const shown = await app.content.innerText();
    // Runs inside the browser page, where the application's core is a global. The cast reaches
    // parameters that the declared type doesn't offer. The loop relies on the rebuilt page staying
    // the current one: if the call left for HOME instead, the loop would end after its first step.
    anchor = await app.page.evaluate(() => {
      const { navigation } = core.shell();
      const page = navigation.getCurrentPage() as unknown as { parameters: Core.Parameters };
      navigation.backToEntry('HOME', page.parameters.getString('id') ?? '', () => {}, true);
      return navigation.getCurrentAnchor() ?? '';
    });
    await app.until();
    await app.untilQuiet();
    expect(`${anchor}: ${shown}`).toBe(`${anchor}: ${await app.content.innerText()}`);
  }
}

it.each(Object.entries(WAYS))(
  'shows the present on the whole way back when a member %s',
  async (_, way) => {
    const app = await start({ as: way.as ?? 'demo' });
    await visit(app, way);
    await app.untilQuiet();
    // Guards against a way that changes nothing, for which the comparison would pass without
    // proving a thing.
    expect(await app.requests()).toContainEqual(expect.stringMatching(/^(POST|PUT|DELETE)/));
    await compareWayBack(app);
  },
  TOUR_TIMEOUT,
);

it('leads past what was removed meanwhile, and says so once', async () => {
  const app = await start({ as: 'demo' });
  const market = app.server.bank.use(Market);
  const chair = market.get('Oak kitchen chair');
  await app.open('BROWSE_AD_CATEGORIES');
  await app.tap('List all advertisements');
  await app.tap('Oak kitchen chair');
  await app.until('VIEW_AD');
  // Another page on top keeps the advertisement in the history while it is deleted, so the step
  // back has to skip it.
  await app.open('USER_PROFILE', { id: chair.owner.id });
  market.ads.delete(chair);
  await app.back();
  await app.until('AD_SEARCH');
  await app.seeNotice(/^View advertisement: This has been removed/);
  await app.screenshot('removed');
  expect(await app.text('Oak kitchen chair').count()).toBe(0);

  await app.tap('Map search');
  const guitar = market.get('Guitar for beginners');
  const pin = app.pins.and(app.page.getByLabel(guitar.name));
  await pin.waitFor();
  await app.open('VIEW_AD', { id: guitar.id });
  await app.open('USER_PROFILE', { id: guitar.owner.id });
  market.ads.delete(guitar);
  await app.back();
  await app.until('AD_MAP_SEARCH');
  // Waits for some pin first. On a map that is still empty, the count of zero below would pass too
  // early.
  await app.pins.first().waitFor();
  await expect.poll(() => pin.count()).toBe(0);
  await app.back();

  await app.beginToOpen('VIEW_AD', { id: chair.id });
  await app.seeNotice('The required information was not found.');
  await app.until('AD_SEARCH');
  await app.back();
  expect(await app.notice.count()).toBe(0);
});

it('leads past the form, too, when a payment can no longer be shown', async () => {
  const app = await start({ as: 'demo' });
  await visit(app, {
    anchor: 'PAYMENT_DETAILS',
    from: 'USER_PROFILE',
    with: member('ben'),
    steps: ['Pay user', amount, 'Make payment', 'Next', password, until('PAYMENT_DETAILS')],
  });
  // Leaves the payment in the history, so that the step back asks for it again and meets the 404.
  // It must then pass the payment form as well, or the member could believe that nothing was paid
  // and pay twice.
  await app.open('MY_PROFILE');
  app.server.faults.add({ path: '/transactions/', status: 404, body: {} });
  await app.back();
  await app.until('USER_PROFILE');
  await app.seeNotice('no longer available');
});

it('keeps the rows and the place of a long list after a change, and waits on the page if it fails to load', async () => {
  const app = await start({ as: 'demo' });
  await app.open('ACCOUNT_DETAILS', { id: 'main' });
  await pullUp(app);
  await app.untilQuiet();
  const count = await rowsOf(app).count();
  // The eighth row from the end: of 40 rows, the one with index 32. So far down, it shows whether
  // the list has lost its additional rows or its scroll position.
  const row = rowsOf(app).nth(count - 8);
  await row.scrollIntoViewIfNeeded();
  const text = await row.innerText();
  const place = (await row.boundingBox())?.y;
  // Polls the position, because scrolling back may take a moment, and then compares count and
  // text, as another row could stand at the same height.
  const expectPlace = async () => {
    await expect.poll(async () => (await row.boundingBox())?.y).toBe(place);
    expect([await rowsOf(app).count(), await row.innerText()]).toEqual([count, text]);
  };
  await app.tap(row);
  await app.until('TRANSFER_DETAILS');
  await app.requests();
  await app.back();
  await expectPlace();
  // Nothing was changed, so the list must come back without a single request. The record was
  // emptied just before the step back.
  expect(await app.requests()).toEqual([]);

  await app.tap(row);
  await app.until('TRANSFER_DETAILS');
  await app.open('USER_PROFILE', { id: app.server.bank.members.get('hugo').id });
  await app.tap('Add to contacts');
  await app.button('Remove from contacts').waitFor();
  await app.back();
  await app.until('TRANSFER_DETAILS');
  await app.page.context().setOffline(true);
  await app.back();
  await app.seeNotice('Could not connect');
  await app.until('TRANSFER_DETAILS');
  await app.page.context().setOffline(false);
  await app.back();
  await app.until('ACCOUNT_DETAILS');
  await expectPlace();
});

it('leaves the rows of a list alone after a change that none shows, and draws what has changed', async () => {
  const app = await start({ as: 'demo' });
  const market = app.server.bank.use(Market);
  const chair = market.get('Oak kitchen chair');
  await app.open('BROWSE_AD_CATEGORIES');
  await app.tap('List all advertisements');
  await app.until('AD_SEARCH');
  /** Pictures begin to load only after the page is shown. */
  const seePictures = async () => {
    await app.content.locator('[data-shown]').first().waitFor();
    await app.untilQuiet();
  };
  await seePictures();
  // This very element must still be in the document later; a locator would be content with a new
  // row in its place.
  const row = await rowsOf(app).first().elementHandle();
  /** Returns the requests of this step, those for pictures included. */
  const returnToList = async () => {
    await app.until('VIEW_AD');
    await seePictures();
    // Marks the end of what was seen so far. Reading the server's list doesn't empty it, unlike
    // the record behind app.requests(), and it holds the requests for pictures too.
    const before = app.server.seen.length;
    await app.back();
    await app.until('AD_SEARCH');
    await app.untilQuiet();
    const urls = app.server.seen.slice(before).map(({ url }) => url);
    // Some seconds after its start, the application also compares the styles.
    return urls.filter((url) => !url.startsWith('/css/'));
  };
  // The pattern fits both labels of the button, so each call flips the state and is a real change.
  // It ends on the advertisement, where returnToList takes over.
  const changeContacts = async () => {
    await app.tap(chair.name);
    await app.until('VIEW_AD');
    await app.open('USER_PROFILE', { id: chair.owner.id });
    await app.tap(/^(Add to|Remove from) contacts$/);
    await app.untilQuiet();
    await app.back();
  };
  const former = await titlesOf(app);
  await changeContacts();
  // One request for the list and none for pictures: the rows have the same content as before, so
  // none is drawn again.
  expect(await returnToList()).toEqual([expect.stringContaining('/marketplace?')]);
  expect(await row?.evaluate(({ isConnected }) => isConnected)).toBe(true);

  // The heart is drawn by the tap on it, and not from what the bank has sent.
  const heart = app.content.getByTitle(chair.name, { exact: true });
  const isFavorite = () => heart.getAttribute('aria-pressed');
  await app.tap(heart);
  await app.untilQuiet();
  expect(await isFavorite()).toBe('true');
  await app.tap(chair.name);
  await app.until('VIEW_AD');
  await app.tap('Favorite');
  await returnToList();
  expect(await isFavorite()).toBe('false');

  // A change made in the application is what has the list loaded again. The edits that follow are
  // made in the bank's own data, where the application can't notice them.
  await changeContacts();
  // The first name is skipped. Of the rows A, B, C and D, B is renamed, C is deleted and New is
  // added with the latest date, which gives New, A, Renamed, D.
  const [, renamed, removed] = former.map((name) => market.get(name));
  Object.assign(renamed ?? {}, { name: 'Renamed' });
  if (removed) market.ads.delete(removed);
  market.ads.add({ ...chair, id: 'new', name: 'New', created: new Date() });
  await returnToList();
  expect(await titlesOf(app)).toEqual(['New', former[0], 'Renamed', ...former.slice(3)]);
});
