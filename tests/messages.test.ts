/*
 * Drives the messaging and invitation pages the way members use them, and compares what they show
 * with what reached the server. Each test gets its own demo server, either through `start` or,
 * where two apps share it or data must exist beforehand, through `demonstrate`. Messages are
 * written on the page or put straight into `Mailboxes`, and `faults` replaces chosen answers.
 * Steps wait for a page or a text before the next one acts, because lists, counts and notices
 * change some time after a tap.
 */
import { expect, it } from 'vitest';
import { Mailboxes } from '../demo/server/features/messaging/Mailboxes';
import { type App, journey } from './journey';
import { pullUp, rowsOf, search, titlesOf } from './journey/rows';

const { start, demonstrate } = journey();

/**
 * Takes the first row in document order, where the first test expects the message that has just
 * arrived.
 */
const topRow = (app: App) => app.content.locator('.mailRow').first();
const editor = (app: App) => app.content.locator('.editor');

/**
 * Expects the message page to be open with its receiver, and its category where one is needed,
 * already chosen. Waiting for the page of the sent message comes before the notice, so a form that
 * stays open fails here and not in a later step.
 */
async function send(app: App, subject: string, text: string): Promise<void> {
  await app.fill('Subject', subject);
  await editor(app).fill(text);
  await app.tap('Send');
  await app.until('VIEW_MESSAGE');
  await app.seeNotice('The message was successfully sent');
}

/**
 * Runs `fill` while the filter panel is open and starts the search afterwards, so `fill` can also
 * check the state of the panel itself.
 */
async function filter(app: App, fill: () => Promise<void>): Promise<void> {
  await app.tap(app.content.locator('.filterButton').first());
  await fill();
  await search(app);
}

it('carries a message to its receiver, who reads it, replies and throws it away', async () => {
  const server = await demonstrate();
  // Both apps talk to the same server, so what Dana sends turns up in Ben's app without any
  // further setup.
  const [demo, ben] = await Promise.all([start({ server, as: 'demo' }), start({ server, as: 'ben' })]);
  const receiver = server.bank.members.get('ben');
  await demo.open('MESSAGES');
  await demo.screenshot('inbox');
  await demo.tap('New message');
  await demo.until('EDIT_MESSAGE');
  // Spaces and a line break have to count as an empty text: the notice below still demands a
  // message.
  await editor(demo).fill(' \n ');
  await demo.tap('Send');
  // One notice must list the three complaints in this order, with nothing but white space between
  // them.
  await demo.seeNotice(/Send to is required\s*Subject is required\s*Message is required/);
  await demo.tap(demo.content.locator('.inputWrapper-noSpace button').first());
  // The text goes to whichever element has the focus, without key presses, so the tap before it
  // must have opened and focused the search for a user.
  await demo.page.keyboard.insertText('Okafor');
  await demo.tap('Ben Okafor');
  await demo.screenshot('compose');
  await send(demo, 'Boards', 'Twelve are here.');
  // Send was tapped twice, yet one entry is expected: the incomplete form must not add another.
  expect(demo.sent('POST /messages')).toEqual([
    {
      body: 'Twelve are here.',
      subject: 'Boards',
      destination: 'user',
      category: null,
      toUsers: [receiver.id],
    },
  ]);
  await demo.back();
  await demo.until('MESSAGES');

  await ben.tap(ben.button('Messages (1)').first());
  await ben.until('MESSAGES');
  // Opening the list clears the count, while the row checked next is still unread. Having seen the
  // list and having read a message are separate states.
  await expect.poll(() => ben.button('Messages (1)').count()).toBe(0);
  expect(await topRow(ben).getAttribute('class')).not.toContain('rowContent-normal');
  await ben.tap('Boards');
  await ben.see('Twelve are here.', 'Dana Demmer');
  await ben.back();
  // The class `rowContent-normal` marks a row as read, so this waits until the list reflects that
  // the message was opened.
  await ben.content.locator('.mailRow.rowContent-normal', { hasText: 'Boards' }).waitFor();
  await ben.tap('Boards');
  await ben.tap('Reply');
  await ben.until('EDIT_MESSAGE');
  await ben.screenshot('reply');
  await ben.tap('Send');
  await ben.see('Re: Boards', 'Sent to');
  // The reply was sent without typing, so its body is the quotation alone. Requests to the same
  // path without a body are skipped. The body is compared as JSON text, which is why the pattern
  // expects a backslash before each quotation mark.
  expect(server.seen.find(({ url, body }) => url.endsWith('/reply') && body)?.body).toMatch(
    /<br><br><br>On .+, Dana Demmer wrote:.*<div style=\\"border-left:1px solid silver;margin-left: 5px;padding-left:5px;\\">Twelve are here.<\/div>/,
  );
  await ben.tap('Previous conversation');
  await ben.see('Boards', 'Next conversation');
  // The first message of the conversation has a next one, the reply, but nothing before it.
  expect(await ben.button('Previous conversation').count()).toBe(0);
  await ben.screenshot('message');
  await ben.back();
  await ben.tap('Mark as unread');
  await ben.content.locator('.mailRow:not(.rowContent-normal):has(.rowInfoIcon)').waitFor();

  await ben.tap('Boards');
  await ben.tap('Move to trash');
  await ben.seeNotice('The message has been moved to trash');
  await ben.tap('Restore');
  await ben.seeNotice('The message has been restored from trash');
  await ben.tap('Move to trash');
  // Waits until the page shows the message as trashed before leaving it; the first move was
  // confirmed by its notice, this one by its button.
  await ben.see('Restore');
  await ben.back();
  // Titles are the names of the other party, so the missing entry is Dana's.
  await expect.poll(() => titlesOf(ben)).toEqual(['Administration', 'Corner Bakery']);
  await filter(ben, () => ben.tap('Trash'));
  await ben.tap('Boards');
  await ben.tap('Remove');
  await ben.tap(ben.popup.getByRole('button', { name: /Confirm|Yes/ }));
  await ben.seeNotice('The message has been removed');
  // The list must still show the trash after the removal; an empty inbox would otherwise satisfy
  // the next line as well.
  await ben.see('Trash');
  await expect.poll(() => titlesOf(ben)).toEqual([]);
});

it('comes back to its place in a long list, and shows as read what was read of the conversation', async () => {
  const server = await demonstrate();
  const { members } = server.bank;
  const [demo, ben] = [members.get('demo'), members.get('ben')];
  // The same object goes with each letter, which ties them into one conversation and lets
  // "Previous conversation" lead from letter 5 to letter 4.
  const conversation = {};
  const write = (subject: string) =>
    server.bank
      .use(Mailboxes)
      .send({ author: ben, subject, body: subject, destination: 'user', toUsers: [demo], conversation });
  // The full stop keeps the later text filters exact: "Letter 5." is not part of "Letter 50.",
  // whereas "Letter 5" would be.
  for (let letter = 1; letter <= 60; letter++) write(`Letter ${letter}.`);
  const app = await start({ server, as: 'demo' });
  await app.open('MESSAGES');
  await pullUp(app);
  const row = (letter: number) => rowsOf(app).filter({ hasText: `Letter ${letter}.` });
  await row(5).scrollIntoViewIfNeeded();
  await app.untilQuiet();
  // Measures against the visible area, so both a changed scroll position and rows inserted above
  // would show. Rounding removes fractions of a pixel that would make the exact comparison fail.
  const getTop = () => row(5).evaluate((element) => Math.round(element.getBoundingClientRect().top));
  const [top, count] = [await getTop(), await rowsOf(app).count()];

  await app.tap(row(5));
  await app.until('VIEW_MESSAGE');
  await app.tap('Previous conversation');
  await app.see('Letter 4.');
  // Arrives while the list is out of sight. On return the list must hold one more row, and row 5
  // must still stand at the same height.
  write('While away');
  await app.back();
  // The new row is awaited first, since the position could match by chance while the list still
  // shows its former rows.
  await expect.poll(() => rowsOf(app).count()).toBe(count + 1);
  await expect.poll(getTop).toBe(top);
  const isRead = async (letter: number) =>
    (await row(letter).getAttribute('class'))?.includes('rowContent-normal');
  // Letter 5 was opened from the list and letter 4 from within letter 5. Their neighbours 3 and 6
  // were not opened and must stay unread.
  expect(await Promise.all([3, 4, 5, 6].map(isRead))).toEqual([false, true, true, false]);

  // A tap on a row that still slides in would scroll the list.
  await row(4).scrollIntoViewIfNeeded();
  await app.tap(row(4));
  await app.tap('Mark as unread');
  await app.until('MESSAGES');
  await expect.poll(getTop).toBe(top);
  expect([await rowsOf(app).count(), await isRead(4)]).toEqual([count + 1, false]);
});

it.each(['4.10', '4.13', '4.15'])(
  'on %s writes to a member and rates them from their profile',
  async (version) => {
    const app = await start({ as: 'demo', version });
    await app.open('USER_PROFILE', { id: app.server.bank.members.get('ben').id });
    await app.tap('Send message');
    await send(app, 'Boards', 'Twelve are here.');
    await app.back();
    await app.tap('Set reference');
    await app.fill('Comments', 'Careful work');
    await app.tap('Save');
    await app.seeNotice('Reference saved successfully');

    // The same app changes to the receiver, and so keeps the server that holds the message and the
    // reference.
    await app.logIn('ben');
    await app.tap(app.button(/^Notifications/).first());
    await app.tap('New reference');
    await app.see('Reference details', 'Careful work');
    await app.tap(app.button('Messages (1)').first());
    await app.tap('Boards');
    await app.see('Twelve are here.');
  },
);

it('writes to the administration, and filters the boxes', async () => {
  const app = await start({ as: 'demo', width: 320 });
  app.server.faults.add({ path: '/messages/viewed', status: 403, body: { code: 'permissionDenied' } });
  await app.open('MESSAGES');
  await app.seeNotice(/permission/);
  // Marking the messages as viewed was refused, so the count must stay at 2 instead of vanishing
  // as it does when the list opens normally.
  expect(await app.button('Messages (2)').count()).toBe(1);
  await app.tap('New message');
  await app.choose('Destination', 'Administration');
  await app.choose('Category', 'Problem with a payment');
  await send(app, 'A wrong fee', 'Please look.');
  await app.see('Problem with a payment', 'Administration');
  await app.back();

  await filter(app, async () => {
    await app.tap('Sent');
    // Choosing a box alone gives nothing to clear, so the button has to stay disabled at this
    // point.
    expect(await app.button('Clear selection').isEnabled()).toBe(false);
    await app.tap(app.content.locator('.selectionfield').first());
    expect(await app.popup.locator('.optionLabel').allInnerTexts()).toEqual(['Administration', 'User']);
    await app.tap('Administration');
    await app.tap('Confirm');
    await app.fill('Keywords', 'wrong');
    await app.screenshot('filters');
  });
  await expect.poll(() => titlesOf(app)).toEqual(['Administration']);
  await app.screenshot('sent');
  await filter(app, () => app.tap('Clear selection'));
  await expect.poll(() => titlesOf(app)).toEqual(['Administration', 'Grace Mensah', 'Administration']);
  // Leaving for the home page and coming back has to drop the chosen box: the list shows the inbox
  // again.
  await app.open('HOME');
  await app.open('MESSAGES');
  await app.see('Inbox', 'Plums');
});

it('sends to groups only when they are chosen, never in place of one user', async () => {
  const app = await start({ as: 'admin' });
  const { members } = app.server.bank;
  await app.open('EDIT_MESSAGE', { userId: members.get('ben').id });
  await app.see('Ben Okafor');
  expect(await app.content.innerText()).not.toMatch(/Group|Destination/);
  await app.choose('Category', 'News');
  await send(app, 'For Ben', 'Private');
  app.server.faults.add({
    path: '/messages/data-for-send',
    status: 200,
    body: { destinations: ['brokered', 'system'] },
  });
  // The prepared answer offers no destination for a single user. The page must then refuse to open
  // rather than fall back on another destination, hence `beginToOpen`, followed by a notice and
  // not by the page.
  await app.beginToOpen('EDIT_MESSAGE', { userId: members.get('ben').id });
  await app.seeNotice('not available');
  await app.open('EDIT_MESSAGE');
  await app.choose('Category', 'News');
  await app.choose('Group(s)', 'Shops');
  await send(app, 'For shops', 'Public');
  await app.see('Shops', 'Sent by');
  // The number of entries has to match as well, so the refused opening has sent nothing. In each
  // entry the list that was not chosen is empty.
  expect(app.sent('POST /messages')).toMatchObject([
    { destination: 'user', toUsers: [members.get('ben').id], toGroups: [] },
    { destination: 'group', toUsers: [], toGroups: [members.group('shops').id], category: 'news' },
  ]);
});

it('leaves a hostile message its formatting and nothing else', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  const attack = '<img src="data:," onerror="window.hacked=1">';
  bank.use(Mailboxes).send({
    author: bank.members.get('markup'),
    destination: 'user',
    toUsers: [bank.members.get('demo')],
    subject: attack,
    body: `</div><b>Bold</b>${attack}<script>window.hacked=1</script><style>body{display:none}</style>
      <form action="https://evil.example"><input name="password"></form><a href="javascript:window.hacked=1">Run</a>
      <div style="position:fixed;inset:0;color:red">Cover</div><a href="https://shop.example/">Outside</a>`,
  });
  // Looks for leftovers in two ways: forbidden elements and attributes in the content, and a trace
  // of a script that has run. It is repeated for the list, the message and the editor, which each
  // display the text anew.
  const expectHarmless = async () => {
    const dangers = '[onerror], script, style, form, [name=password], [href^=javascript], [style*=position]';
    expect(await app.content.locator(dangers).count()).toBe(0);
    expect(await app.page.evaluate('window.hacked')).toBeUndefined();
  };
  await app.open('MESSAGES');
  await expectHarmless();
  // The tap finds the subject by its visible characters, so the tag must appear as plain text.
  await app.tap(attack);
  await app.until('VIEW_MESSAGE');
  await expectHarmless();
  // Filtering works on single declarations: the colour stays while `position` and `inset` are
  // gone.
  expect(await app.text('Cover').getAttribute('style')).toBe('color:red');
  // Replaced before the tap, so that the address is recorded and no window opens.
  await app.page.evaluate('window.open = (address) => { window.opened = address; }');
  await app.tap('Outside');
  expect(await app.page.evaluate('window.opened')).toBe('https://shop.example/');
  await app.tap('Reply');
  await app.until('EDIT_MESSAGE');
  await expectHarmless();
  // The body begins with a stray closing tag. Were it kept, it would end the bordered quotation
  // early, and "Bold" would no longer be its direct child.
  expect(await editor(app).locator('[style^=border-left] > b').innerText()).toBe('Bold');
});

it('invites by mail, and lets only a broker claim the newcomer', async () => {
  const app = await start({ as: 'broker' });
  await app.tap('Invite external user');
  await app.until('SEND_INVITE');
  await app.tap('Send');
  await app.seeNotice('E-mail is required');
  const box = app.content.locator('input[type=email]');
  // The repeated address must be taken once: the request below lists two addresses for three
  // entries.
  for (const address of ['kim@example.org', 'kim@example.org', 'lee@example.org']) {
    await box.fill(address);
    await box.press('Enter');
  }
  await app.screenshot('invite');
  await app.tap('Send');
  await app.until('HOME');
  await app.seeNotice('The message was successfully sent');

  await app.logIn('ben');
  const body = '<b>Join</b><img src="data:," onerror="alert(1)">';
  app.server.faults.add({ path: '/invite/data-for-send', method: 'GET', status: 200, body: { body } });
  await app.open('SEND_INVITE');
  // The image may stay, with or without its source, but its `onerror` must be gone.
  expect(await editor(app).innerHTML()).toMatch(/^<b>Join<\/b><img( src="data:,")?>$/);
  // This address isn't confirmed with Enter, and still has to be part of the request.
  await box.fill('max@example.org');
  await app.tap('Send');
  await app.until('HOME');
  // The first entry, left out here, comes from the attempt without an address. The broker's
  // request carries `assignBroker`, Ben's doesn't.
  expect(app.sent('POST /invite').slice(1)).toEqual([
    { assignBroker: false, toEmails: ['kim@example.org', 'lee@example.org'] },
    { toEmails: ['max@example.org'] },
  ]);
});
