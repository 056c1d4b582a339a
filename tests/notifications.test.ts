/*
 * Drives the app's pages against a demo server and compares what is on screen with the server's
 * own records. The first tests keep apart two states of a notification: read, which a tap or a
 * link sets for one, and new, which showing the list ends for all at once. Faults added to the
 * server drop or refuse requests, and a `resume` event plays the phone that wakes up. The later
 * tests change notification settings and check the body that was sent, since a form can look right
 * and still send too much or too little.
 */
import { expect, it } from 'vitest';
import { SavedNotificationSettings } from '../demo/server/features/messaging/notificationSettings';
import type { NotificationSettings } from '../src/rest/model/messaging/NotificationSettings';
import { type App, journey } from './journey';
import { accountOf } from './journey/paying';
import { pullUp, rowsOf } from './journey/rows';

const { start, demonstrate } = journey();

const SAVE = 'POST /self/notification-settings';

/**
 * Names such as "SMS" recur in the group of each notification type, so the button is looked up
 * within its group. `exact` keeps a name from matching a longer one that contains it.
 */
const channel = (app: App, type: RegExp, name: string) =>
  app.content.getByRole('group', { name: type }).getByRole('button', { name, exact: true });

/**
 * Leaves out the one type that the settings test changes, so that the rest can be compared before
 * and after.
 */
const othersThanPayments = (settings: NotificationSettings) =>
  settings.notifications?.filter(({ type }) => type !== 'paymentReceived');

/**
 * Taps Save and returns the body of that very request. The count from before the tap tells it from
 * earlier saves: a notice that still stands from a previous save would not prove that anything new
 * was sent.
 */
async function save(app: App): Promise<NotificationSettings> {
  const before = app.sent(SAVE).length;
  await app.tap('Save');
  await expect.poll(() => app.sent(SAVE).length).toBe(before + 1);
  await app.seeNotice('Notification settings saved successfully');
  return Object(app.sent(SAVE).pop());
}

it('marks notifications as read and leads to what they are about, by tap and by link', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { notifications, members } = app.server.bank;
  const demo = members.get('demo');
  // A demo transfer provides a notification with a page to go to. The one sent next has no entity,
  // so tapping it can only mark it as read.
  const received = notifications.of(demo).find(({ entityType }) => entityType === 'transfer');
  const plain = notifications.send(demo, {
    type: 'limitChange',
    subject: '<b>Limit</b>',
    message: 'It is 500 now.',
  });
  // The argument replaces only the transfer. `link('404404')` still names an existing
  // notification, but one that leads to a transfer that isn't there.
  const link = (id = received?.entityId) =>
    `tesmar://notifications?notificationId=${received?.id}&entityType=transfer&entityId=${id}`;
  await app.open('NOTIFICATIONS');
  await app.screenshot('notifications');
  // The row is looked up by the subject with its tags, so these must appear as plain text and not
  // turn the word bold.
  await app.tap('<b>Limit</b>');
  await app.content.locator('.rowContent-normal', { hasText: 'Limit' }).waitFor();
  // One tap makes one notification read, while the count of new ones falls to 0 because the list
  // has shown them all. Both are polled, as the server hears of them after the screen has changed.
  await expect.poll(() => [plain.read, notifications.countNew(demo)]).toEqual([true, 0]);
  await app.tap('Payment received');
  await app.until('TRANSFER_DETAILS');
  await app.back();

  // Counted before anything else arrives. The reload must add exactly one row to this, so it may
  // neither repeat the old rows nor lose them.
  const before = await rowsOf(app).count();
  // The user reads on another device.
  for (const notification of notifications.of(demo)) notification.read = true;
  notifications.send(demo, { type: 'newToken', subject: 'While away', message: 'A card is ready.' });
  // The phone wakes before its line.
  app.server.faults.add({ path: '/notifications', drop: true, times: 2 });
  // The first two requests are dropped, so the list gets its new row only if the app tries again
  // by itself.
  await app.page.evaluate(() => document.dispatchEvent(new Event('resume')));
  await app.see('While away');
  await expect.poll(() => rowsOf(app).count()).toBe(before + 1);
  // Every old notification was set to read on the server, so the row that came meanwhile is the
  // only one without the class of read rows. Two or more would mean that old rows kept their
  // former state.
  expect(await rowsOf(app).and(app.page.locator(':not(.rowContent-normal)')).count()).toBe(1);
  // The dropped requests were made up for, so the user isn't told of them.
  expect(await app.notice.count()).toBe(0);
  await expect.poll(() => notifications.countNew(demo)).toBe(0);

  // The result is ignored on purpose: the next call should report only what the link causes.
  await app.requests();
  await app.openLink(link());
  await app.until('TRANSFER_DETAILS');
  const asked = await app.requests({ withQuery: true });
  expect(asked).toContain(`POST /notifications/mark-as-read?ids=${received?.id}`);
  // The link marks its notification as read and goes straight to the transfer. The list is loaded
  // only on the way back, where it lies between the transfer and the home page.
  expect(asked.join()).not.toContain('GET /notifications?');
  await app.back();
  await app.see('While away');
  await app.back();
  await app.until('HOME');

  // The payment that this notification is about doesn't exist: the list of notifications is shown with an error.
  await app.openLink(link('404404'));
  await app.seeNotice(/not found|could not/i);
  await app.see('While away');

  // Here the link comes while nobody is logged in. It has to be kept until the login, which then
  // ends at the transfer.
  await app.openLogin();
  await app.openLink(link());
  await app.logIn('demo');
  await app.until('TRANSFER_DETAILS');
});

it('goes on counting the unseen notifications after a tapped push message, until the list shows them', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { notifications, members } = app.server.bank;
  const [demo, ben] = [members.get('demo'), members.get('ben')];
  const about = { type: 'userAlert', message: '', entityType: 'user', entityId: ben.id } as const;
  // The app must be listening before the two are sent, or it could miss their push messages.
  await app.untilListening('demo');
  notifications.send(demo, { ...about, subject: 'Unseen' });
  const { id } = notifications.send(demo, { ...about, subject: 'Tapped' });
  // Taken after both were sent and before the link is opened. The button on the home page must
  // still show this number: reading one notification from a push message doesn't mean that the
  // list was seen.
  const count = notifications.countNew(demo);
  await app.openLink(`tesmar://notifications?notificationId=${id}&entityType=user&entityId=${ben.id}`);
  await app.until('USER_PROFILE');
  await app.tap('Back to home');
  await app.until('HOME');
  await app.tap(`Notifications (${count})`);
  await app.see('Unseen');
  await app.tap('Back to home');
  await app.until('HOME');
  // With nothing new, the button has no number in brackets, so the pattern finds none.
  expect(await app.page.getByRole('button', { name: /^Notifications \(/ }).count()).toBe(0);
});

it('fills a list that was opened without a connection when the phone wakes, also before its line', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { faults } = app.server;
  const wake = () => app.page.evaluate(() => document.dispatchEvent(new Event('resume')));
  // The question mark limits the fault to loading the list, as `/notifications/mark-as-read?`
  // doesn't contain this path. Opening the page uses up one drop, which leaves the other for the
  // first attempt after waking.
  faults.add({ path: '/notifications?', drop: true, times: 2 });
  await app.open('NOTIFICATIONS');
  await app.seeNotice('Could not connect to the server');
  await wake();
  await app.see('Payment received');
  // Once the list is filled, the notice about the connection is no longer true and has to go.
  await expect.poll(() => app.notice.count()).toBe(0);

  // Another notice still says something.
  faults.add({ path: '/notifications?', status: 403, body: { code: 'permissionDenied' } });
  await app.open('NOTIFICATIONS');
  await app.seeNotice(/permission/);
  // Waking fills the list here too, but the refusal was no matter of connection, so its notice has
  // to stay.
  await wake();
  await app.see('Payment received');
  await app.seeNotice(/permission/);
});

it('comes back to its place in a long list, with what has come meanwhile on top', async () => {
  // The server is created before the app starts, so that all notes are there when the list is
  // first opened.
  const server = await demonstrate();
  const { notifications, members } = server.bank;
  const [demo, ben] = [members.get('demo'), members.get('ben')];
  const send = (subject: string) =>
    notifications.send(demo, {
      type: 'userAlert',
      subject,
      message: '',
      entityType: 'user',
      entityId: ben.id,
    });
  // The newest is on top, so "Note 5." lies below 55 others. The full stop is part of the text to
  // look for: without it, "Note 5" would also match "Note 50." to "Note 59.".
  for (let note = 1; note <= 60; note++) send(`Note ${note}.`);
  const app = await start({ server, as: 'demo' });
  await app.open('NOTIFICATIONS');
  await pullUp(app);
  const row = rowsOf(app).filter({ hasText: 'Note 5.' });
  await row.scrollIntoViewIfNeeded();
  await app.untilQuiet();
  // Measured from the top of the window and not of the list. The row that is added on top would
  // push this one down by its height if only the old scroll offset were restored. Rounding evens
  // out fractions of a pixel.
  const getTop = () => row.evaluate((element) => Math.round(element.getBoundingClientRect().top));
  const [top, count] = [await getTop(), await rowsOf(app).count()];

  await app.tap(row);
  await app.until('USER_PROFILE');
  send('While away');
  await app.back();
  await expect.poll(() => rowsOf(app).count()).toBe(count + 1);
  expect(await rowsOf(app).first().innerText()).toContain('While away');
  await expect.poll(getTop).toBe(top);
  expect(await row.getAttribute('class')).toContain('rowContent-normal');
  await expect.poll(() => notifications.countNew(demo)).toBe(0);

  // The row is read by now, so the second tap must open the profile without marking it again.
  await app.requests();
  await app.tap(row);
  await app.until('USER_PROFILE');
  expect((await app.requests()).join()).not.toContain('mark-as-read');
});

it("saves a member's settings as they are shown", async () => {
  const app = await start({ as: 'demo' });
  await app.open('NOTIFICATION_SETTINGS');
  await app.screenshot('settings');
  // The switch of a section shows that its rows are on. Showing this must not enable SMS or e-mail for them.
  const first = await save(app);
  expect(JSON.stringify(first)).not.toMatch(/"(sms|email)":true|userAccounts/);

  await app.tap('Accounts');
  await app.tap(channel(app, /^Payment received/, 'SMS'));
  await app.screenshot('settings-accounts');
  await app.tap('Mailings');
  // Opening another section takes the channels of the previous one off the screen.
  expect(await channel(app, /^Payment received/, 'SMS').count()).toBe(0);
  await app.tap(
    app.content.locator('.settingsSection', { hasText: 'Mailings' }).locator('.customCheck').first(),
  );
  await app.screenshot('settings-mailings');
  await app.tap('Payments');
  await app.screenshot('settings-payments');
  await app.content.locator('.amountField input').first().fill('25');
  const saved = await save(app);
  expect(saved).toMatchObject({ forwardMessages: true, smsMailings: true });
  // The tap on one channel must leave all other types as the first save sent them.
  expect(othersThanPayments(saved)).toEqual(othersThanPayments(first));
  expect(saved).toHaveProperty('userAccounts', { main: { paymentAmount: { min: '25.00' } } });
  // Compared as text, this pins all four channels of the entry, and the closing bracket makes it
  // the last in the list.
  expect(JSON.stringify(saved)).toContain(
    '{"type":"paymentReceived","internal":true,"email":false,"sms":true,"app":true}]',
  );

  await app.open('NOTIFICATION_SETTINGS');
  await app.tap('Payments');
  // Emptied limits are left out of `paymentAmount`, rather than sent as empty text or zero.
  for (const index of [0, 1]) await app.content.locator('.amountField input').nth(index).fill('');
  expect(await save(app)).toHaveProperty('userAccounts', { main: { paymentAmount: {} } });

  // The amount fields can show neither the decimals of `min` nor a number as large as `max`. Saving must keep them.
  const userAccounts = { time: { paymentAmount: { min: '10.50', max: '5000000000' } } };
  const { members } = app.server.bank;
  app.server.bank.use(SavedNotificationSettings).byMember.set(members.get('demo'), { userAccounts });
  // Without decimals, the field can't show the 50 of '10.50'. The save below must still return
  // both limits as they were stored, and add no other settings.
  Object.assign(accountOf(app, 'demo', 'time').currency, { decimalDigits: 0 });
  await app.open('NOTIFICATION_SETTINGS');
  expect(await save(app)).toEqual({ userAccounts });
});

it("saves an administrator's choices, also the channels of types without options", async () => {
  const app = await start({ as: 'admin' });
  await app.open('NOTIFICATION_SETTINGS');
  await app.tap('Mailings');
  await app.choose(/^Forward internal messages/, 'News');
  await app.tap('General');
  await app.choose(/System alert/i, "An e-mail couldn't be sent");
  await app.choose(/vouchers about/i, 'Gift vouchers');
  // The single choice appears in two fields, yet the body below has just one entry for it.
  expect(await app.content.locator('.selectionfield', { hasText: 'Gift vouchers' }).count()).toBe(2);
  await app.tap(channel(app, /payment request/i, 'E-mail'));
  await app.screenshot('settings-admin');
  // Only the e-mail alert was chosen above. The restart alert was on before, so a choice must add
  // to the list and not replace it. The entry of the payment request has no `sms` at all.
  expect(await save(app)).toMatchObject({
    systemAlerts: ['applicationRestarted', 'emailSendingFailed'],
    voucherConfigurations: ['gifts'],
    forwardMessageCategories: ['news'],
    notifications: expect.arrayContaining([
      { type: 'systemPaymentRequest', internal: true, email: true, app: true },
    ]),
  });
});

it('enables, disables and adds a phone for text messages', async () => {
  const app = await start({ as: 'shop' });
  const shop = app.server.bank.members.get('shop');
  // The section is opened anew for each link, also after the previous link has changed the phone.
  const tapInSmsSection = async (link: string | RegExp) => {
    await app.tap('SMS');
    await app.tap(link);
  };
  Object.assign(shop.phones[0] ?? {}, { verified: true, enabledForSms: false });
  await app.open('NOTIFICATION_SETTINGS');
  await tapInSmsSection('Enable phone for SMS');
  await app.seeNotice(`${shop.phones[0]?.number} is now enabled for SMS`);
  await tapInSmsSection(/^Disable .* for SMS$/);
  await app.seeNotice('The phone was disabled for receiving SMS');

  // With no phone left, the section offers to add one instead of enabling one.
  shop.phones = [];
  await app.open('NOTIFICATION_SETTINGS');
  await tapInSmsSection('Add mobile phone for SMS');
  await app.fill('Name', 'Counter');
  await app.fill('Mobile phone', '687654321');
  await app.tap('Save');
  await app.until('ENABLE_PHONE_FOR_SMS');
  await app.tap('Send verification code');
  await app.seeNotice('has been sent');
  // The code is read from the server's outbox, which is why the notice that it was sent has to
  // come first.
  await app.fill('Verification code', app.server.bank.outbox.lastCode());
  await app.tap('Confirm');
  await app.seeNotice('verified and is now enabled for SMS');
  await app.open('NOTIFICATION_SETTINGS');
  await app.tap('SMS');
  await app.see('Disable Counter for SMS');
});
