/*
 * Drives the app through custom operations as a user would, against a demo server whose data the
 * tests can read and change directly. Each test starts its own app, finds fields and buttons by
 * their visible text, then checks the screen or the requests that were sent. Where the demo bank
 * lacks a suitable operation, define adds one to the running server, and runsOf reads back what
 * was submitted to it. Server faults and held answers stand for refusals and lost responses. They
 * have to be set up before the tap that sends the request in question.
 */
import { expect, it } from 'vitest';
import { HomePages } from '../demo/server/features/home';
import { Market } from '../demo/server/features/marketplace/Market';
import { type Definition, isMember, notice, table } from '../demo/server/features/operations/Definition';
import { Operations } from '../demo/server/features/operations/Operations';
import type { CustomField } from '../src/rest/model/common/CustomField';
import type { OperationResultTypeEnum } from '../src/rest/model/enums';
import type { CustomOperation } from '../src/rest/model/operations/CustomOperation';
import type { RunOperationResult } from '../src/rest/model/operations/RunOperationResult';
import { type App, journey } from './journey';
import { holdAnswer, tapTwice, UNCLEAR } from './journey/paying';
import { choosePrinter, tearOff } from './journey/printing';
import { pull, pullUp, rowsOf } from './journey/rows';
import { readDetails } from './journey/vouchers';

const { start, demonstrate } = journey();

/** The JSON data of each request that ran the operation. */
function runsOf(app: App, path: string): unknown[] {
  // The request is a form that may carry a file beside its data, so the pattern picks the line
  // that is one whole JSON object. The m flag lets ^ and $ match at line ends; JSON spread over
  // several lines would not be found.
  return app
    .sent(`POST ${path}/run-upload`)
    .map((form) => JSON.parse(/^\{.*\}$/m.exec(String(form))?.[0] ?? ''));
}

/**
 * Adds an operation to the server while it runs and returns the very object that the server holds.
 * Tests rely on this: a later Object.assign on the returned value, such as a new confirmationText,
 * changes how the operation behaves the next time it is opened.
 */
function define(
  app: App,
  operation: CustomOperation & { id: string },
  run: Definition['run'] = () => notice('Done'),
) {
  // The given fields are spread last, so they win over the defaults. An operation without a label
  // is shown by its id, which is why tests can tap "second" or "quit".
  const definition = {
    operation: { scope: 'internal', resultType: 'notification', label: operation.id, ...operation } as const,
    isFor: isMember,
    run,
  };
  app.server.bank.use(Operations).all.push(definition);
  return definition.operation;
}

/**
 * An operation may run at once and move on to another page, as viaQuit does when it ends on HOME.
 * Callers therefore say themselves what they wait for next.
 */
const openOperation = (app: App, id: string) =>
  app.beginToOpen('RUN_CUSTOM_OPERATION', { id, scope: 'INTERNAL' });

/** Taps a link that the bank has written. */
async function tapBankLink(app: App, id: string): Promise<void> {
  // The function runs inside the browser and can't see the variables of the test, so the id is
  // handed over as an argument.
  await app.content.evaluate((page, operation) => {
    // The id goes into the link as it is, so a caller can append further parameters: "vote&day=7"
    // becomes id=vote&day=7&scope=INTERNAL.
    page.insertAdjacentHTML(
      'afterbegin',
      `<a href="tesmar://runOperation?id=${operation}&scope=INTERNAL">The bank's link</a>`,
    );
  }, id);
  await app.tap("The bank's link");
}

it('a table pages and exports its search results, and a chain of operations returns to the named page', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await app.tap('Tool library');
  await app.fill('What do you need?', 'r');
  await app.screenshot('search');
  await app.tap('Search');
  await expect.poll(() => rowsOf(app).count()).toBe(40);
  await app.screenshot('table');
  await pullUp(app);
  await app.tap('Download CSV');
  await app.seeNotice('File saved');
  // Neither loading more rows nor the export may bring the search form back.
  expect(await app.button('Search').count()).toBe(0);
  await pullUp(app);

  await app.tap('Ladder no. 1');
  await app.fill('For how many days', '30');
  // The code is not asked for, yet it is sent: the tapped row supplies it, and the run below
  // carries T2 beside the days.
  expect(await app.field('Code').count()).toBe(0);
  await app.tap('Borrow');
  await app.seeNotice('1 to 14 days');
  await app.fill('For how many days', '3');
  await tapTwice(app, 'Borrow');
  await app.seeNotice('Ladder no. 1 waits for you.');
  await app.see('No');
  // Two runs in all: the one refused for 30 days, matched loosely by {}, and the one for 3 days.
  // The double tap on Borrow must not add a third.
  expect(runsOf(app, '/operations/89')).toMatchObject([{}, { formParameters: { code: 'T2', days: '3' } }]);
  const search = {
    confirmationPassword: null,
    formParameters: { words: 'r' },
    pageSize: 40,
    scannedQrCode: null,
  };
  // The first search names no page size and gets 40 rows; later requests repeat that 40. The
  // export is sent with the page loaded last, 1, and doesn't count as a page itself, so the next
  // pull-up asks for page 2. The final run starts again at page 0 because borrowing has changed
  // the list.
  expect(runsOf(app, '/self/operations/88')).toEqual([
    { ...search, page: 0, pageSize: null },
    { ...search, page: 1 },
    { ...search, page: 1, exportFormat: 'csv' },
    { ...search, page: 2 },
    { ...search, page: 0 },
  ]);

  // Reading the requests also empties their list, so the check further down sees only what is sent
  // from here on. What runsOf reads is not emptied by this.
  await app.requests();
  await app.tap('Ladder no. 1');
  await app.tap('My loans');
  await app.see('Tap a tool to return it.');
  await app.screenshot('loans');
  await app.tap('Download CSV');
  await app.seeNotice('File saved');
  expect(await app.button('Search').count()).toBe(0);
  await app.back();
  expect(await rowsOf(app).count()).toBe(40);
  // Operation 90 ran twice, once for its list and once for the export. No request for operation 88
  // is among them, so Back has shown the 40 rows again without a new search.
  expect(await app.requests()).toEqual([
    'GET /operations/90/data-for-run',
    ...Array(2).fill('POST /operations/90/run-upload'),
  ]);
  await app.back();
  await app.see('What do you need?');
  await app.tap('My loans');
  await app.tap('Ladder no. 1');
  await app.tap('Yes');
  await app.until('HOME');
  await app.seeNotice('Ladder no. 1 is back.');
});

it('text results need a confirmation and the password, are printed, and close by themselves', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  await app.tap('Proof of funds');
  const password = app.content.locator('input[type=password]');
  expect(await password.evaluate((box) => box === document.activeElement)).toBe(false);
  await password.fill('1234');
  await app.screenshot('form');
  await app.tap('Submit');
  await app.seeNotice('For whom is required');
  await app.fill('For whom', 'Town hall');
  await app.field('For whom').press('Enter');
  await app.tapOnPhone('Refuse');
  await app.see('To Town hall');
  expect(await app.title.innerText()).toBe('Your letter');
  await app.tap('Print PDF');
  await app.seeNotice('File saved');
  await app.screenshot('richText');
  await app.back();

  await app.tap('Check a payment list');
  await app.until('RUN_CUSTOM_OPERATION');
  await app.content
    .locator('input[type=file]')
    .first()
    .setInputFiles({ name: 'may.txt', mimeType: 'text/plain', buffer: Buffer.from('ben,5\nanna,7') });
  await app.screenshot('file');
  await app.tap('Submit');
  await app.seeNotice('Payments in may.txt: 2');
  // The form stays open after the notice but no longer holds the file, so a second Submit is told
  // to choose one.
  await app.tap('Submit');
  await app.seeNotice('Choose the list');

  await choosePrinter(app);
  // The fake clock has to be in place before the result appears, or its closing timer would run on
  // real time. The 60 seconds set in the next statement match the 60,000 ms skipped later.
  await app.page.clock.install();
  Object.assign(app.server.bank.use(Operations).get('queueTicket').operation, { closeAfterSeconds: 60 });
  await app.tap('Queue at the counter');
  await app.fill('Matter or letter code', 'Loan');
  await app.field('Matter or letter code').press('Enter');
  // Answering No keeps the form usable. The scan then submits it with the scanned text as the
  // matter, in place of the typed "Loan".
  await app.tap('No');
  await app.tap(app.content.getByRole('button', { name: /scan/i }));
  // The scanned text holds tags. A plain text result must show them as characters and not as bold
  // type.
  await app.scan('<b>B7</b>');
  await app.tap('Yes');
  await app.see(/Your number is 41.\s+Matter: <b>B7<\/b>/);
  await app.screenshot('plainText');
  expect(await tearOff(app)).toContain('Number 41');
  await app.page.clock.fastForward(60_000);
  await app.button('Take a number').waitFor();
  // Once the result has closed, the form is back with an empty field, and the button that printed
  // the result is gone.
  expect(await app.field('Matter or letter code').inputValue()).toBe('');
  expect(await app.button('Print').count()).toBe(0);
});

it('an operation leads to another site and back, also after its page was closed', async () => {
  const app = await start({ as: 'demo', phone: 'ios' });
  const site = await app.goOutside('Plan of the market hall');
  await site.getByText('North aisle').waitFor();
  await site.close();

  await app.tap('Donate by card');
  // A cancelled visit leaves the operation's page open, so the same button can lead to the site
  // again. Only the paid visit goes on to HOME.
  await app.visitOutside('Go to RiverPay', 'Cancel');
  await app.seeNotice('Nothing was charged.');
  await app.visitOutside('Go to RiverPay', 'Pay');
  await app.until('HOME');
  await app.seeNotice('Thank you for your gift of 10');

  await app.tap('Donate by card');
  const checkout = await app.goOutside('Go to RiverPay');
  // The operation's page is left while the checkout is still open. The payment made afterwards
  // must still be reported and lead to HOME.
  await app.back();
  await checkout.getByRole('button', { name: 'Pay' }).click();
  await app.seeNotice('Thank you for your gift of 10');
  await app.until('HOME');
});

it.each([true, false])(
  'operations run on a profile, a contact, a transfer and an advertisement (scopes named: %s)',
  async (namesScopes) => {
    const app = await start({ as: 'demo' });
    if (!namesScopes) {
      // Takes the scope out of the answers about users and operations, so the app has to manage
      // without being told it. Both variants must pass the same steps.
      await app.page.route(/\/api\/users\/|data-for-run/, async (route) => {
        const response = await route.fetch();
        // JSON.stringify drops a property for which the replacer returns undefined, at any depth:
        // {"id":"5","scope":"x"} becomes {"id":"5"}. Status and headers are kept from the real
        // response.
        const body = JSON.stringify(await response.json(), (key, value) =>
          key === 'scope' ? undefined : value,
        );
        await route.fulfill({ response, body });
      });
    }
    const { members } = app.server.bank;
    await app.open('USER_PROFILE', { id: members.get('shop').id });
    await app.tap('Report as out of date');
    await app.seeNotice('We will ask Corner Bakery.');
    await app.tap('Nominate as good neighbour');
    await app.fill('What for', 'Bread for the shelter');
    await app.tap('Submit');
    await app.until('USER_PROFILE');
    await app.seeNotice('Corner Bakery is nominated.');

    await app.tap('Payments between us');
    await app.until('RUN_CUSTOM_OPERATION');
    await app.screenshot('twoColumns');
    await app.tap(rowsOf(app).first());
    await app.tap('Text for the books');
    await app.see(/^Booking .*\s+Debit: \d+/);
    await app.screenshot('transferText');

    const [ad] = app.server.bank.use(Market).ads;
    await app.open('VIEW_AD', { id: ad?.id ?? '' });
    await app.tap('Report to the market team');
    await app.tap('Misleading');
    await app.tap('Submit');
    await app.until('VIEW_AD');
    await app.seeNotice(`We will look at ${ad?.name}`);
  },
);

it('a link from outside asks before it runs an operation, and no page stays that only opens another', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const ran = async () => (await app.requests()).filter((request) => request.startsWith('POST'));
  const quit = define(app, { id: 'quit', label: 'Leave the club' });
  // The operation has no input to show, so the link leads to a question made from its label. After
  // No, its page stays with a Submit button, and nothing has run.
  await app.openLink('tesmar://runOperation?id=quit&scope=INTERNAL');
  await app.see('Leave the club?');
  await app.tap('No');
  await app.button('Submit').waitFor();
  // viaQuit does nothing but start quit. A push message that names viaQuit must still ask about
  // quit, the operation that would take effect.
  define(app, { id: 'viaQuit', actions: [{ action: quit }], autoRunActionId: 'quit' });
  await app.onPhone((phone) =>
    phone.receivePush({ customUrl: 'tesmar://runOperation?id=viaQuit&scope=INTERNAL' }),
  );
  await app.see('Leave the club?');
  // Neither the declined link nor the push may have sent a POST before the user says Yes.
  expect(await ran()).toEqual([]);
  await app.tap('Yes');
  await app.seeNotice('Done');

  await app.open('HOME');
  await tapBankLink(app, 'viaQuit');
  await app.seeNotice('Done');
  // The page of viaQuit has nothing to show once quit has run. It must not stay behind, whether
  // quit succeeds, is refused or is declined, as the next steps check.
  await app.until('HOME');
  app.server.faults.add({ path: '/quit/run', status: 403, body: { code: 'permissionDenied' } });
  await openOperation(app, 'viaQuit');
  await app.seeNotice(/permission/);
  await app.until('HOME');
  // Changes the object that the server holds, so the next opening of viaQuit asks before it runs
  // quit.
  Object.assign(quit, { confirmationText: 'Really?' });
  await openOperation(app, 'viaQuit');
  await app.tap('No');
  await app.until('HOME');

  // Here the operation started in turn shows a page of its own. A single Back from it must reach
  // HOME and pass over viaLoans.
  define(app, { id: 'viaLoans', actions: [{ action: { id: '90' } }], autoRunActionId: '90' });
  await openOperation(app, 'viaLoans');
  await app.see('No search results');
  await app.back();
  await app.until('HOME');
  // This refusal comes earlier than the one for quit: the data of operation 90 is denied before it
  // can run at all.
  app.server.faults.add({ path: '/90/data-for-run', status: 403, body: { code: 'permissionDenied' } });
  await openOperation(app, 'viaLoans');
  await app.seeNotice(/permission/);
  await app.until('HOME');

  // This operation asks for confirmation, so its page is already shown when its result runs the next operation.
  const sign = define(app, { id: 'sign' }, () => notice('Signed'));
  define(app, { id: 'viaSign', resultType: 'plainText', confirmationText: 'Sure?' }, () => ({
    actions: [{ action: sign }],
    autoRunActionId: 'sign',
  }));
  await openOperation(app, 'viaSign');
  await app.tap('Yes');
  await app.seeNotice('Signed');
  await app.until('HOME');

  // define has given quit the internal scope, so asking for it as a bulk action finds nothing to
  // open, and the app returns to HOME.
  await app.beginToOpen('RUN_CUSTOM_OPERATION', { id: 'quit', scope: 'BULK_ACTION' });
  await app.seeNotice(/not available/);
  await app.until('HOME');
});

it('a link from outside shows what it has filled in, and for whom, before the operation runs', async () => {
  const app = await start({ as: 'shop', phone: 'android' });
  const [dana, anna] = ['demo', 'anna'].map((name) => app.server.bank.members.get(name));
  const formParameters: CustomField[] = [
    { internalName: 'voter', name: 'Voter', type: 'linkedEntity', linkedEntityType: 'user' },
    {
      internalName: 'day',
      name: 'Day',
      type: 'singleSelection',
      possibleValues: [{ id: '7', value: 'Sunday' }],
    },
    { internalName: 'note', name: 'Note', type: 'richText' },
  ];
  define(app, { id: 'vote', formParameters });
  const quit = define(app, { id: 'quit' });
  define(app, { id: 'viaQuit', actions: [{ action: quit }], autoRunActionId: 'quit' });
  // Beside the id of a user, a link can write any name.
  const values = `more=%3Cb%3E1%3C/b%3E&voter=${anna?.id}%7CDana&day=7&note=%3Cb%3EYes%3C/b%3E`;
  // biome-ignore format: a table
  const links = [
    ['84&scope=USER&recipient=Mallory', { 'For whom': 'Mallory' }, 'Submit', '/self/operations/84'],
    [`92&scope=SYSTEM&ownerId=${dana?.id}&deed=Jam`, { User: dana?.name, 'What for': 'Jam' }, 'Submit', `/${dana?.id}/operations/92`],
    [`vote&scope=INTERNAL&${values}`, { Voter: anna?.name, Day: 'Sunday', Note: 'Yes', more: '<b>1</b>' }, 'Submit', '/operations/vote'],
    ['viaQuit&scope=INTERNAL&reason=Age', { reason: 'Age' }, 'quit', '/operations/quit'],
    ['88&scope=USER&words=ladder', { 'What do you need?': 'ladder' }, 'Search', '/self/operations/88'],
  ] as const;
  // Each row holds the end of a link, the details that must be shown in their order, the button
  // that runs the operation and the path to which it posts.
  for (const [link, details, button, path] of links) {
    await app.open('HOME');
    await app.requests();
    await app.openLink(`tesmar://runOperation?id=${link}`);
    await app.until('RUN_CUSTOM_OPERATION');
    // Comparing entries checks the order as well. The voter is shown by the name that belongs to
    // the id, although the link says "Dana"; day 7 appears as Sunday, and the rich text Note loses
    // its tags. The parameter "more" belongs to no field of the form, so it appears under its own
    // name with its tags as plain characters.
    expect(Object.entries(await readDetails(app))).toEqual(Object.entries(details));
    expect(await app.popup.count()).toBe(0);
    // Submit is there only if the operation itself is to run. For viaQuit the button bears the
    // label of quit, so the user sees what will really happen.
    expect(await app.button('Submit').count()).toBe(button === 'Submit' ? 1 : 0);
    await app.screenshot(button);
    // The list was emptied at the start of this round, so a POST found here could only come from
    // opening the link.
    expect((await app.requests()).filter((request) => request.startsWith('POST'))).toEqual([]);
    await app.tap(button);
    await expect.poll(() => runsOf(app, path)).toHaveLength(1);
    // Lets the answer and whatever follows it come to an end, so that it can't disturb the next
    // round.
    await app.untilQuiet();
  }
  await app.see('Ladder no. 1');
  await app.open('NOTIFICATIONS');
  await app.back();
  await app.see('Ladder no. 1');
  // Coming back from the notifications has shown the found tools again without a second search.
  expect(runsOf(app, '/self/operations/88')).toHaveLength(1);

  // The bank's own links still run at once.
  await app.open('HOME');
  await tapBankLink(app, `vote&${values}`);
  await app.seeNotice('Done');
  // The same values that were laid out for the user above now lead to no page of details, because
  // the link stands on a page of the bank.
  expect(await readDetails(app)).toEqual({});
});

it("searches at once when the user presses Enter or chooses from a list on the bank's own page", async () => {
  const server = await demonstrate();
  // The argument is a piece of script and not the text to search for. With this.value and "ladder"
  // typed in, the link ends in words=ladder.
  const search = (words: string) =>
    `handleOpenURL('tesmar://runOperation?id=88&scope=USER&words=' + ${words})`;
  // Three ways to start the search: submitting a form, pressing Enter in a lone box and choosing
  // from a list. The form's "return false" keeps the browser from submitting it and loading a new
  // page.
  const content = `
    <form onsubmit="${search('this.words.value')}; return false"><input name="words" aria-label="Form"></form>
    <input aria-label="Box" onkeydown="if (event.key === 'Enter') ${search('this.value')}">
    <select aria-label="List" onchange="${search('this.value')}"><option></option><option>ladder</option></select>`;
  server.bank.use(HomePages).pages.push({ page: { id: '79', name: 'Tools' }, content });
  Object.assign(server.bank.use(Operations).get('toolLibrary').operation, { searchAutomatically: true });
  const app = await start({ server, as: 'demo' });
  await app.tap('Tools');
  for (const label of ['Form', 'Box', 'List']) {
    const field = app.field(label);
    await field.pressSequentially('ladder');
    // Typing already chooses the entry in the list, and its change event starts the search. The
    // other two fields wait for Enter.
    if (label !== 'List') await field.press('Enter');
    await app.see('Ladder no. 1');
    await app.back();
  }
});

it('Back shows the former result again, unless its operation asks to be run again', async () => {
  const app = await start({ as: 'demo' });
  let runs = 0;
  const second = define(app, { id: 'second', resultType: 'plainText', closeAfterSeconds: 60 }, () => ({
    content: 'Soon gone',
  }));
  const first = define(app, { id: 'first', resultType: 'plainText', closeAfterSeconds: 60 }, () => {
    runs += 1;
    // The parameter has a space on both sides; the check on the second operation's run expects it
    // to arrive as "first".
    return { content: `Run ${runs}`, actions: [{ action: second, parameters: { from: ' first ' } }] };
  });
  await app.page.clock.install();
  await openOperation(app, 'first');
  await app.tap('second');
  await app.see('Soon gone');
  await app.page.clock.fastForward(60_000);
  await app.button('Submit').waitFor();
  await app.back();
  await app.see('Run 1');
  // A result that is shown again still closes by itself: within another 60 seconds it too gives
  // way to its form.
  await app.page.clock.fastForward(60_000);
  await app.button('Submit').waitFor();
  expect(runsOf(app, '/operations/second')).toMatchObject([{ formParameters: { from: 'first' } }]);

  // From now on Back runs the operation again. Taking away the closing time keeps its result on
  // the page.
  Object.assign(first, { reRun: true, closeAfterSeconds: undefined });
  await openOperation(app, 'first');
  await app.see('Run 2');
  await app.tap('second');
  await app.see('Soon gone');
  await app.back();
  await app.see('Run 3');
});

// biome-ignore format: a table
const WAYS_BACK: readonly [shownAgain: string, operation: CustomOperation & { id: string }, ...taps: string[]][] = [
  ['Run 1', { id: 'buy', resultType: 'plainText' }],
  ['Run 1', { id: 'buyAfterYes', resultType: 'richText', confirmationText: 'Pay 12 euros?' }, 'Yes'],
  ['Run 2', { id: 'renew', resultType: 'plainText', reRun: true }],
  ['Run 2', { id: 'find', resultType: 'resultPage', searchAutomatically: true }],
  ['Run 1', { id: 'settle', resultType: 'resultPage', searchAutomatically: true, confirmationText: 'Pay all?' }, 'Yes'],
  ['Run 1', { id: 'findNamed', resultType: 'resultPage', searchAutomatically: false }, 'Search'],
];

it('only a search runs again when the user comes back, and what the bank wants to', async () => {
  const app = await start({ as: 'demo' });
  const lookAtBell = async () => {
    await app.open('NOTIFICATIONS');
    await app.back();
  };
  // Counts the runs that have reached the server, the current one included. The first answer thus
  // reads "Run 1", and "Run 2" proves that a second request was sent.
  const content = (id: string) => `Run ${runsOf(app, `/operations/${id}`).length}`;
  // Each operation is opened, left for the notifications and returned to. "Run 1" means that the
  // old result is kept, "Run 2" that it ran again. Thus "find", which searches by itself, runs
  // again, but "settle", which also asks for confirmation, does not.
  for (const [shownAgain, operation, ...taps] of WAYS_BACK) {
    const { id, resultType } = define(app, operation, (run) =>
      resultType === 'resultPage'
        ? table(run, [{ property: 'text' }], [{ text: content(id) }])
        : { content: content(id) },
    );
    await openOperation(app, id);
    for (const button of taps) await app.tap(button);
    await app.see('Run 1');
    await lookAtBell();
    await app.see(shownAgain);
    // Coming back must not repeat the question either.
    expect(await app.popup.count()).toBe(0);
  }

  // A change marks all pages before it as outdated.
  await openOperation(app, 'buy');
  await app.see('Run 2');
  await app.open('USER_PROFILE', { id: app.server.bank.members.get('nora').id });
  await app.tap('Add to contacts');
  await app.seeNotice('has been added');
  await app.back();
  // This is the second opening of "buy", hence Run 2. Though its page is outdated, going back may
  // not buy once more, which would show Run 3.
  await app.see('Run 2');

  define(app, { id: 'give', confirmationText: 'Give 1 euro?' });
  define(app, { id: 'giveByLink' });
  await tapBankLink(app, 'giveByLink');
  await app.seeNotice('Done');
  await lookAtBell();
  expect(runsOf(app, '/operations/giveByLink')).toHaveLength(1);

  await openOperation(app, 'give');
  // The request reaches the server but its answer is thrown away, so the app can't know whether
  // the euro was given. It must keep saying so after the user returns, and must not ask or send
  // again.
  (await holdAnswer(app, '**/give/run-upload')).lose();
  await app.tap('Yes');
  await app.see(UNCLEAR);
  await lookAtBell();
  await app.see(UNCLEAR);
  expect(await app.popup.count()).toBe(0);

  await openOperation(app, 'renew');
  await app.see('Run 3');
  await app.open('NOTIFICATIONS');
  (await holdAnswer(app, '**/renew/run-upload')).lose();
  await app.back();
  await app.seeNotice('no clear answer');
  await app.back();
  await app.see(UNCLEAR);
  await app.button('Submit').waitFor();
  // Two runs in the loop, one on opening it here and the one whose answer was lost. The second
  // Back shows the unclear outcome and doesn't send a fifth request.
  expect(runsOf(app, '/operations/renew')).toHaveLength(4);
});

/** A text that runs at once. Below it, "Let one pass" leads back to it, so that it runs again. */
function defineQueue(app: App, action: Omit<CustomOperation, 'id'> = {}, result: RunOperationResult = {}) {
  // The action's result names the page to return to and asks for it to run again. The fields
  // passed as action override the defaults, for example to add a question or a form.
  const pass = define(app, { id: 'pass', label: 'Let one pass', ...action }, () => ({
    ...notice('One has passed'),
    backTo: { id: 'queue' },
    reRun: true,
  }));
  define(app, { id: 'queue', resultType: 'plainText' }, () => ({
    content: `Run ${runsOf(app, '/operations/queue').length}`,
    actions: [{ action: pass }],
    ...result,
  }));
}

it.each<[string, Omit<CustomOperation, 'id'>, ...string[]]>([
  ['without a page', {}],
  ['after a question', { confirmationText: 'Sure?' }, 'Yes'],
  ['from a form of its own', { showForm: 'always' }, 'Submit'],
])('an action %s leads back to its own page, which shows the new result', async (_, action, ...taps) => {
  const app = await start({ as: 'demo' });
  defineQueue(app, action);
  await openOperation(app, 'queue');
  // Two rounds of the action bring the count from Run 1 to Run 3, as each return runs the queue
  // once more.
  for (const run of ['Run 1', 'Run 2']) {
    await app.see(run);
    await app.tap('Let one pass');
    for (const button of taps) await app.tap(button);
  }
  await app.see('Run 3');
  await app.seeNotice('One has passed');
  // Without a form in between, a second press of Enter would let another one pass.
  expect(await app.button('Let one pass').evaluate((button) => button.matches(':focus'))).toBe(
    action.showForm === 'always',
  );
  // One Back is enough to reach HOME: the returns have not piled up further copies of the queue's
  // page.
  await app.back();
  await app.until('HOME');
});

it('tells that an action has succeeded, in place of its form, if the page to which it leads back fails', async () => {
  const app = await start({ as: 'demo' });
  defineQueue(app, { showForm: 'always' });
  await openOperation(app, 'queue');
  await app.tap('Let one pass');
  // The fault is added after the queue has run for the first time, so it hits only the run that
  // follows the action.
  app.server.faults.add({ path: '/operations/queue/run-upload', status: 500 });
  await app.tap('Submit');
  await app.seeNotice('queue');
  await app.see('One has passed');
  // The action has already been carried out. A Submit button left on the page would invite the
  // user to do it twice.
  expect(await app.button('Submit').count()).toBe(0);
});

it('tells that an action has succeeded if the user may no longer see its page, or if that gives no clear answer', async () => {
  const app = await start({ as: 'demo' });
  defineQueue(app, { resultType: 'plainText' });
  for (const [path, end] of [
    ['/queue/run-upload', /no clear answer/],
    ['/queue/data-for-run', 'Accounts'],
  ] as const) {
    await app.open('HOME');
    await openOperation(app, 'queue');
    await app.see(/^Run/);
    // Added once the queue is on screen. A 500 leaves the result of its next run unclear; a 403 on
    // its data means that the user may no longer open it. Either way the success of the action
    // must be told as well.
    app.server.faults.add({
      path,
      status: end === 'Accounts' ? 403 : 500,
      body: { code: 'permissionDenied' },
    });
    await app.tap('Let one pass');
    await app.seeNotice('One has passed');
    await app.see(end);
  }
});

it.each<[string, RunOperationResult, runs: number, end: string, resultType?: OperationResultTypeEnum]>([
  ['leads back to itself', { backTo: { id: 'queue' }, reRun: true }, 2, 'Run 2'],
  ['starts an action that leads back to it', { autoRunActionId: 'pass' }, 1, 'Accounts'],
  ['starts such an action on a page of its own', { autoRunActionId: 'pass' }, 1, 'Let one pass', 'plainText'],
])("doesn't run for ever what %s", async (_, result, runs, end, resultType = 'notification') => {
  const app = await start({ as: 'demo' });
  defineQueue(app, { resultType }, result);
  await openOperation(app, 'queue');
  // In the first case nothing starts by itself, so the tap causes the second run. In the other two
  // the queue starts the action, whose way back to the queue must not run it again.
  if (runs === 2) await app.tap('Let one pass');
  await app.see(end);
  await app.seeNotice('One has passed');
  // A loop would still be sending requests here, so the runs are counted only when nothing is
  // under way.
  await app.untilQuiet();
  expect(runsOf(app, '/operations/queue')).toHaveLength(runs);
  expect(runsOf(app, '/operations/pass')).toHaveLength(1);
});

it('opens no site for a user who has left the page before its address came', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const answer = await holdAnswer(app, /\/run/);
  // Waiting for the request begins together with the tap, so that a quick request isn't missed.
  // The page is left only after it has been sent, while its answer is held back.
  await Promise.all([app.page.waitForRequest(/\/run/), app.tap('Plan of the market hall')]);
  await app.open('ACCOUNTS');
  answer.deliver();
  await app.untilQuiet();
  expect(await app.phoneCalls('InAppBrowser')).toBe('[]');
});

it('an operation refuses a text that is no whole number, and a link during its scan waits until the user leaves', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const formParameters = [{ internalName: 'copies', name: 'Copies', type: 'integer' as const }];
  for (const id of ['stamp', 'other']) define(app, { id, submitWithQrCodeScan: true, formParameters });
  const run = app.content.getByRole('button', { name: /scan/i });
  await openOperation(app, 'stamp');
  // The comma may be meant as a separator of thousands or of decimals, so the app refuses the text
  // and marks the field. Nothing is sent: only the run with 3 copies is found below.
  await app.fill('Copies', '1,200');
  await app.tap(run);
  await app.seeNotice('Type thousands without a separator');
  expect(await app.markedFields()).toEqual(['Copies']);
  await app.fill('Copies', '3');
  await app.page.clock.install();
  await app.tap(run);
  // The link arrives while the camera is open. The scanned B must still go to "stamp" and not to
  // the operation that the link names.
  await app.openLink('tesmar://runOperation?id=other&scope=INTERNAL');
  await app.scan('B');
  await app.seeNotice('Done');
  expect(runsOf(app, '/operations/stamp')).toMatchObject([
    { formParameters: { copies: '3' }, scannedQrCode: 'B' },
  ]);
  await app.fill('Copies', '4');
  // Without a form on screen, the link would have followed by now.
  await app.page.clock.runFor(5000);
  await app.until();
  expect(await app.field('Copies').inputValue()).toBe('4');
  // Leaving the form releases the waiting link, and its operation opens.
  await app.back();
  await expect.poll(() => app.title.innerText()).toBe('other');
});

it('an export and the next page send the file again, and a pull-up during the export does no harm', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const rows = Array.from({ length: 50 }, (_, n) => ({ n }));
  define(app, { id: 'check', resultType: 'resultPage', hasFileUpload: true, allowExport: true }, (run) =>
    table(run, [{ property: 'n' }], rows),
  );
  await openOperation(app, 'check');
  const file = { name: 'may.txt', mimeType: 'text/plain', buffer: Buffer.from('ben,5') };
  await app.content.locator('input[type=file]').first().setInputFiles(file);
  await app.tap('Search');
  await expect.poll(() => rowsOf(app).count()).toBe(40);
  // Pull the list up before the response to the export can arrive.
  await app.page.evaluate(`document.querySelector('.opAction-downloadCsv').click(); pullUpAction()`);
  await app.seeNotice('File saved');
  await pullUp(app);
  const runs = app.sent('POST /operations/check/run-upload');
  // One request each for the search, the export and the next page, all with the file's content.
  // The pull-up made during the export has sent nothing, or there would be a fourth.
  expect(runs).toEqual(Array(3).fill(expect.stringContaining('ben,5')));
});

it('a point of sale of an old server runs an operation at once when no input is missing', async () => {
  const app = await start({ pointOfSale: 'shop-pos', version: '4.10' });
  await app.tap('Tool library');
  await app.tap('Search');
  await app.tap('Drill no. 1');
  await app.fill('For how many days', '2');
  await app.tap('Borrow');
  await app.seeNotice('Drill no. 1 waits for you.');
  await app.see('No');
  await app.tap('My loans');
  await app.see('Tap a tool to return it.');
  await app.tap('Download CSV');
  await app.seeNotice('not currently supported');
  // This server gets plain JSON at /run, where the other tests read a form at /run-upload. The
  // single entry is the list itself; the refused export has sent nothing here.
  expect(app.sent('POST /operations/90/run')).toMatchObject([{ page: 0 }]);
});

it('a list of an older server loads on after a cancelled scan and a failure, and its cells run no script', async () => {
  const app = await start({ as: 'demo', phone: 'ios', version: '4.13', width: 320 });
  const rows = Array.from({ length: 50 }, (_, n) => ({
    n,
    text: '<i>Box</i><img src="data:," onerror="x()">',
  }));
  // The address already has a query, so the row's parameter must be joined with & and not with a
  // second question mark.
  const rowUrl = `${app.server.address}/market-hall?from=app`;
  define(
    app,
    {
      id: 'stock',
      resultType: 'resultPage',
      searchAutomatically: true,
      submitWithQrCodeScan: true,
      allowPrint: true,
      rowAction: 'url',
      rowUrl,
      rowParameters: ['n'],
    },
    (run) => table(run, [{ property: 'text' }], rows),
  );
  await openOperation(app, 'stock');
  // With no rows loaded yet, a cancelled scan leaves nothing to show, so the app goes back to
  // HOME.
  await app.tapOnPhone('Cancel');
  await app.until('HOME');
  await openOperation(app, 'stock');
  await app.scan('A');
  await app.see('Box');
  expect(await app.content.innerHTML()).not.toContain('onerror');
  expect(await app.button('Print PDF').count()).toBe(0);

  await pull(app);
  // With rows on screen, a cancelled scan only stops the loading. Each further page asks for a
  // code of its own, so the next pull opens the scanner again.
  await app.tapOnPhone('Cancel');
  app.server.faults.add({ path: '/stock/run', status: 403, body: { code: 'permissionDenied' } });
  await pull(app);
  await app.scan('B');
  await app.seeNotice(/permission/);
  await pull(app);
  await app.scan('C');
  // The first 40 rows and the remaining 10. Neither the cancelled scan nor the refusal has skipped
  // a page: the last run still asks for page 1, now with code C.
  await expect.poll(() => rowsOf(app).count()).toBe(50);
  expect(runsOf(app, '/operations/stock').at(-1)).toMatchObject({
    page: 1,
    pageContext: 'page',
    scannedQrCode: 'C',
  });

  const site = await app.goOutside(rowsOf(app).last());
  // The rows are numbered from 0, so the last of the 50 has n=49.
  await site.waitForURL(`${rowUrl}&n=49`);
});
