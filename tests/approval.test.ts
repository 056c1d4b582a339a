/*
 * Approves and rejects operations on trusted phones, by scanning a code, opening a link or logging
 * in. `askFor` creates a waiting operation on the server, and the `getStatus` it returns reads the
 * outcome there, so a test learns what the server has decided and not only what the screen says.
 * The server's settings decide whether a login is needed: where `guestsMayApprove` is false, a
 * phone must be trusted and its user must log in before anything is approved.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { LoginSettings } from '../demo/server/features/access/login';
import { DeviceConfirmations } from '../demo/server/features/confirmation/deviceConfirmations';
import { DevicePolicies } from '../demo/server/features/devices/DevicePolicies';
import { type App, journey } from './journey';
import { holdAnswer } from './journey/paying';
import { assignTill } from './journey/trusting';
import { untilQrCode } from './readQrCode';

/**
 * This object exists only in the page. The declaration gives types to the functions that
 * `evaluate` runs there, and the type import leaves nothing behind at run time.
 */
declare const core: typeof Core;

const { start, demonstrate } = journey();

/** Asks the member to approve an operation on a trusted device, as the web site does. */
function askFor({ server: { bank } }: App, username = 'demo') {
  const member = bank.members.get(username);
  const confirmations = bank.use(DeviceConfirmations);
  // The markup, the letters outside ASCII, the line break and the percent sign must survive the
  // way through code and link, and appear as plain text.
  const id = confirmations.create(member, {
    operation: 'Pay <b>Ben</b>',
    details: { amount: '12.50', at: '10:30', for: 'Żurek & Öl,\n100 %' },
  });
  return {
    id,
    member,
    text: confirmations.view(id, member).qrContent,
    // A function, because the status changes later and `expect.poll` has to read it anew each
    // time.
    getStatus: () => confirmations.view(id, member).status,
  };
}

it('lets one phone reject and approve what another asks for', async () => {
  const trusted = await start({ as: 'demo', phone: 'android' });
  const { server } = trusted;
  await trusted.trustDevice('demo');
  await trusted.openLogin();
  // Set after the first phone is trusted, so that only the second one needs another device for its
  // activation.
  server.bank.use(DevicePolicies).of(server.bank.members.get('demo')).activationMode = 'requiredWithDevice';
  const asking = await start({ server, as: 'demo', phone: 'ios' });
  await asking.until('TRUSTED_DEVICE_ACTIVATION');
  await asking.screenshot('asking');
  // After a reload, `former` is the text scanned before, as the old code may still be on the
  // screen for a moment.
  const scan = async (former?: string) => {
    const text = await untilQrCode(asking.page.locator('.qrConfirmationImg'), former);
    await trusted.tap('Scan QR');
    await trusted.scan(text);
    await trusted.see('Trust another phone');
    return text;
  };

  const first = await scan();
  await trusted.tap('Reject');
  await trusted.see('The operation was rejected');
  await trusted.screenshot('rejected');
  await trusted.tap('Close');
  await asking.tap('Tap to reload');
  await scan(first);
  await expect.poll(() => server.push.isListening(null)).toBe(true);
  // The server carries out the approval, but its answer gets lost. The phone must still learn the
  // outcome and show no error. The push connection, open here without a user (`null`), ends when
  // the page is closed.
  const answer = await holdAnswer(trusted, /\/approve$/);
  answer.lose();
  await trusted.tap('Approve');
  await trusted.see('The operation was approved');
  expect(await trusted.notice.allInnerTexts()).toEqual([]);
  await trusted.screenshot('approved');
  expect(server.bank.members.get('demo').trustedDevices.size).toBe(2);
  await trusted.tap('Close');
  await expect.poll(() => server.push.isListening(null)).toBe(false);
});

it('approves without a question only the operation for which the user has just logged in', async () => {
  const server = await demonstrate();
  server.bank.use(LoginSettings).guestsMayApprove = false;
  const app = await start({ server, as: 'demo', phone: 'android' });
  const { id, member, text, getStatus } = askFor(app);
  await app.open('CONFIRM_OPERATION');
  await app.screenshot('scan');
  await app.tap('Scan QR');
  await app.scan(text);
  await app.seeNotice('this is not a trusted device');
  await app.button('Activate as trusted device').waitFor();

  await app.trustDevice('demo');
  // Alters only the amount, 12.50, and leaves the rest of the text as the server issued it. The
  // app must refuse the whole text.
  const forged = text.replace('12.50', '1\u{332}.50');
  await app.openLink(`tesmar://confirmOperation?url=${encodeURIComponent(forged)}`);
  await app.seeNotice('because it is invalid');
  // A link can't approve by itself: in spite of the added parameter, the question appears and the
  // operation stays pending.
  await app.openLink(`tesmar://confirmOperation?url=${encodeURIComponent(`${text}&approve=true`)}`);
  await app.see('Pay <b>Ben</b>', 'At', '10:30', 'For', 'Żurek & Öl,\n100 %', 'Approve');
  await app.screenshot('question');
  expect(getStatus()).toBe('pending');

  await app.openLogin();
  await app.tap('Scan QR');
  await app.scan(text);
  await app.see('Login to approve operation');
  await app.screenshot('loginToApprove');
  await app.submitLogin('demo');
  // The login is what approves the operation, so refusing the phone's own question changes
  // nothing.
  await app.tapOnPhone('Refuse');
  await app.see(/^Please wait while the operation/);
  await expect.poll(getStatus).toBe('approved');
  // The feedback goes out only once, so the app must be listening before it is sent. It reports a
  // failure although the status is 'approved', since approving an operation doesn't mean that it
  // succeeds.
  await app.untilListening('demo');
  server.push.send(member, 'deviceConfirmationFeedback', { deviceConfirmation: { id }, successful: false });
  await app.see('Operation failed');

  // The same text a second time: its operation is no longer pending, so the approval fails and
  // only 'Close' remains.
  await app.openLink(`tesmar://confirmOperation?url=${encodeURIComponent(`${text}&approve=true`)}`);
  await app.tap('Approve');
  await app.seeNotice('because it is invalid');
  expect(await app.buttons()).toEqual(['Close']);
});

it('requests no fingerprint by itself where the login approves the operation', async () => {
  const server = await demonstrate();
  server.bank.use(LoginSettings).guestsMayApprove = false;
  const app = await start({ server, phone: 'android' });
  const { text, getStatus } = askFor(app);
  await app.openLogin();
  await app.submitLogin('demo');
  await app.tapOnPhone('Accept');
  await app.until('HOME');
  await app.trustDevice('demo');
  await app.page.evaluate(() => core.Configuration.setQuickLogin(true));
  await app.restart();
  await app.tapOnPhone('Refuse');
  // Installed before the link is opened, so that timers started from there on follow `runFor`. One
  // second passes before the check, or a request that comes with a delay would be missed.
  await app.page.clock.install();
  await app.openLink(`tesmar://confirmOperation?url=${encodeURIComponent(text)}`);
  await app.see('Login to approve operation');
  await app.page.clock.runFor(1000);
  expect(await app.page.locator('#pretendPhone').getByRole('button', { name: 'Accept' }).count()).toBe(0);
  await app.tap('Login with fingerprint');
  await app.tapOnPhone('Accept');
  // Each attempt moves the page's clock on by a second, as the approval may wait for a timer.
  await expect.poll(() => app.page.clock.runFor(1000).then(getStatus)).toBe('approved');
});

it("gives nobody who holds a till the use of its owner's trusted phone", async () => {
  const server = await demonstrate();
  const shop = server.bank.members.get('shop');
  server.bank.use(LoginSettings).guestsMayApprove = false;
  server.bank.use(DevicePolicies).of(shop).activatesAtOnce = true;
  const app = await start({ server, as: 'shop', phone: 'android' });
  await assignTill(app);
  await app.beginToOpen('TRUSTED_DEVICE_ACTIVATION');
  await app.seeNotice('now activated as trusted');
  await app.restart();
  await app.until('LOGIN');
  // The phone may have logged its owner in automatically before it became a till.
  await app.page.evaluate(() => {
    core.Configuration.setAutoLoginWithTrustedDevice(true);
    core.Configuration.setLoginWithTrustedDeviceMode(true);
  });
  await app.restart();
  await app.until('LOGIN');
  expect(await app.buttons()).not.toContain('Login with trusted device');

  await app.tap('Launch POS');
  await app.until('HOME');
  await app.restart();
  // The operation is meant for the shop, which owns the phone. Whoever holds the till sees the
  // question, but the operation stays pending until the owner logs in with the password.
  const { text, getStatus } = askFor(app, 'shop');
  await app.openLink(`tesmar://confirmOperation?url=${encodeURIComponent(text)}`);
  await app.see('Pay <b>Ben</b>', 'Login to approve operation');
  await app.screenshot('till');
  await app.tap('Close');
  await app.until('HOME');
  await app.openLink(`tesmar://confirmOperation?url=${encodeURIComponent(text)}`);
  await app.tap('Login');
  await app.see('Pay <b>Ben</b>');
  expect(await app.buttons()).not.toContain('Login with trusted device');
  expect(getStatus()).toBe('pending');
  await app.submitLogin('shop');
  await app.tapOnPhone('Refuse');
  await expect.poll(getStatus).toBe('approved');
});

it("starts in the language of the approval link, and takes an old server's response for the outcome", async () => {
  const app = await start({ as: 'demo', version: '4.12' });
  await app.trustDevice('demo');
  app.server.settings.locale = 'de';
  const link = `tesmar://confirmOperation?url=${encodeURIComponent(askFor(app).text)}&from=confirm?`;
  await app.page.evaluate((waiting) => localStorage.setItem('customUrlScheme', waiting), link);
  // The link was made while the server's language was German. Switching back to English before the
  // restart means that 'de' can only come from the link.
  app.server.settings.locale = 'en';
  await app.restart();
  expect(await app.page.locator('html').getAttribute('lang')).toBe('de');
  expect(await app.title.innerText()).not.toBe('Confirm operation');
  // Found by its id, because the labels are in German here.
  await app.tap(app.page.locator('#approve'));
  await app.page.locator('.acceptedCircle').waitFor();
  await app.tap(app.content.locator('#close'));
  await app.see('Login');
});
