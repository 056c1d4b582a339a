/*
 * Leads a small trial form through the ways of confirming an action: password, fingerprint, screen
 * keyboard, PIN, code by SMS and a second phone, followed by captchas and agreements. The server
 * side of the form counts its saves, so "Saved: 2" proves that two confirmations were accepted and
 * that refused ones did not get through. The tests set a member's mode and credentials directly in
 * the bank, and this has to happen before the page that asks for them is opened.
 */
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import type { ConfirmationMode } from '../demo/server/bank/Credentials';
import { Agreements } from '../demo/server/features/access/agreements';
import { Captchas } from '../demo/server/features/confirmation/captchas';
import { NotesApi } from './fixtures/NotesApi';
import { journey, type StartOptions } from './journey';
import { answerAsDevice, confirmationCode, copyCaptcha } from './journey/confirming';

/**
 * Exists only as a type here. The functions passed to page.evaluate run in the browser, where the
 * app provides the real object.
 */
declare const core: typeof Core;

const { start } = journey();

/**
 * The given options come last and can therefore replace the default member or fixture.
 */
async function startTrial(options: StartOptions = {}) {
  const app = await start({ as: 'demo', fixture: 'confirmationTrial', ...options });
  const { bank, routes } = app.server;
  let saved = 0;
  // Evaluated at each request, so a mode that was changed between two visits takes effect at the
  // next one.
  routes.on(NotesApi.getData, (_, { member, confirmationInput }) => ({
    confirmationPasswordInput: confirmationInput(),
    phones: member.phones.filter(({ kind }) => kind === 'mobile'),
  }));
  routes.on(NotesApi.save, () => String(++saved));
  routes.on(NotesApi.sign, ({ answer }) => bank.use(Captchas).check(answer));
  const member = bank.members.get('demo');
  const askFor = async (mode: ConfirmationMode) => {
    // Must precede the opening of the page, which loads the way of confirming together with its
    // data.
    member.confirmation = mode;
    await app.openTrial('Note');
    await app.tap('Next');
  };
  return { app, bank, member, askFor };
}

test('confirms by password, then by the fingerprint that replaces it', async () => {
  const { app, member, askFor } = await startTrial({ phone: 'android' });
  await askFor('password');
  await app.fill('Password', 'wrong');
  await app.screenshot('password');
  await app.field('Password').press('Enter');
  await app.seeNotice('Invalid');
  expect(await app.field('Password').inputValue()).toBe('');

  await app.back();
  await app.see('Note');
  await app.tap('Next');
  await app.fill('Password', '1234');
  await app.tap('Confirm');
  // Accepts the phone's offer after a correct password. Without this, the next confirmation would
  // not offer the fingerprint.
  await app.tapOnPhone('Accept');
  await app.seeNotice('Saved: 1');

  await askFor('password');
  await app.screenshot('finger');
  await app.tap('Confirm with fingerprint');
  // Refusing the phone's prompt must leave the button usable for another attempt.
  await app.tapOnPhone('Refuse');
  await app.tap('Confirm with fingerprint');
  await app.tapOnPhone('Accept');
  await app.seeNotice('Saved: 2');

  // The fingerprint stands for the former password, so it has to fail now, and the app must fall
  // back to asking for the password.
  member.password = 'changed elsewhere';
  await app.tap('Next');
  await app.tap('Confirm with fingerprint');
  await app.tapOnPhone('Accept');
  await app.seeNotice('is not valid anymore');
  await app.see('Password required', 'Confirm');
});

test.each(['4.17', '4.15', '4.13', '4.10'])(
  'confirms by screen keyboard, PIN and code on a %s server',
  async (version) => {
    const { app, bank, member, askFor } = await startTrial({
      version,
      width: version === '4.10' ? 320 : undefined,
    });
    await askFor('keyboard');
    // Each key carries two digits and stands for either of them. The password 1234 is entered as 1
    // from "1 7", 2 from "2 9", 3 from "6 3" and 4 from "4 0"; the key "8 5" is a slip that is
    // taken back.
    await app.press('1 7', '2 9', '8 5', 'Remove ⌫', '6 3');
    await app.screenshot(`keyboard${version}`);
    await app.press('4 0', 'Confirm');
    await app.seeNotice('Saved: 1');

    // The stored value is the salt followed by the PIN, so the app must be given the same salt on
    // the next line for 0420 to match.
    member.devicePins.set('pin', 'salt0420');
    await app.page.evaluate(() => core.Configuration.setPinResult({ salt: 'salt' }));
    await askFor('pin');
    // Spreading the text gives one press for each digit. There is no "Confirm", as the fourth
    // digit sends the PIN.
    await app.press(...'1111');
    await app.seeNotice('Invalid');
    await app.press(...'04');
    await app.screenshot(`pin${version}`);
    await app.press(...'20');
    await app.seeNotice('Saved: 2');

    member.phones.push({ id: '9', kind: 'mobile', name: 'Work', number: '+49170555', verified: true });
    await askFor('otp');
    // Typed before a code has been sent. Asking for one must empty the field again, which is
    // checked below.
    await app.fill('Confirmation code', '12');
    await app.press('Send to phone (SMS)', '+49170555', 'Send OTP');
    await app.seeNotice('was sent to +49170555.');
    await app.see('Resend to phone (SMS)');
    expect(await app.requests({ withQuery: true })).toContain('POST /auth/otp?medium=sms&mobilePhones=9');
    expect(await app.field('Confirmation code').inputValue()).toBe('');
    await app.fill('Confirmation code', bank.outbox.lastCode('+49170555'));
    await app.screenshot(`code${version}`);
    await app.tap('Confirm');
    await app.seeNotice('Saved: 3');
  },
);

test('confirms by a second phone that signs the code on the screen', async () => {
  const { app, bank, member, askFor } = await startTrial();
  member.trustedDevices.set('other', 'its key');
  const scan = (former?: string) => confirmationCode(app, former);
  const answer = (text: string, action: 'approve' | 'reject', key = 'its key') =>
    answerAsDevice(app, text, action, { id: 'other', key });

  await askFor('deviceOrPassword');
  const first = await scan();
  await app.screenshot('secondPhone');
  // An answer signed with the wrong key is refused and doesn't use up the code: the same one can
  // still be rejected on the next line.
  expect(await answer(first, 'approve', 'a guess')).toBe(403);
  await answer(first, 'reject');
  await app.see(/has been rejected/);
  await app.screenshot('rejected');
  await app.tap('Tap to reload');
  const second = await scan(first);

  // The approval comes while the application is in the background, where it receives no events.
  await app.page.evaluate(() => document.dispatchEvent(new Event('pause')));
  // The approval must not be sent before the server has noticed that the app is gone, or it would
  // still arrive as an event.
  await expect.poll(() => bank.push.isListening(member)).toBe(false);
  // A listener of the test's own proves that the event was sent while the app was away, so the app
  // must have learned of the approval when it came back.
  const feedback = bank.push.subscribe(null, ['deviceConfirmationFeedback']);
  feedback.read(); // ": connected"
  await answer(second, 'approve');
  await app.page.evaluate(() => document.dispatchEvent(new Event('resume')));
  await app.seeNotice('Saved: 1');
  expect(String(feedback.read())).toContain('"successful":true');

  await app.tap('Next');
  await answer(await scan(second), 'approve');
  await app.seeNotice('Saved: 2');

  await askFor('device');
  const abandoned = await scan();
  await app.openTrial('Agreements');
  // The code is withdrawn shortly after the page has been left, so the count is awaited before the
  // answer is tried.
  await expect.poll(() => bank.credentials.deviceConfirmations.size).toBe(1);
  expect(await answer(abandoned, 'approve')).toBe(403);

  // The form of the page "Alone" shows a notice while the page is still opening. Showing the page must not remove it.
  member.trustedDevices.clear();
  await app.openTrial('Alone');
  await scan();
  await app.seeNotice('a trusted mobile phone must be active');
});

test('answers both kinds of captcha, and ticks agreements', async () => {
  const { app, bank } = await startTrial();
  const captchas = bank.use(Captchas);
  await app.openTrial('Captcha');
  await app.page.locator('.captcha img').waitFor();
  await app.openTrial('Agreements');
  // Leaving the page gives the unused captcha back to the server. The requests are joined into one
  // text because the id at the end of the path is not known.
  await expect.poll(async () => (await app.requests()).join()).toContain('DELETE /captcha/');
  await app.openTrial('Captcha');
  await app.page.locator('.captcha img').waitFor();
  const [first] = captchas.texts.keys();
  await app.screenshot('captcha');
  await app.tap('New code');
  // Waits for a picture other than the first. Otherwise the text could be copied from the one that
  // has just been replaced.
  await app.page.locator(`.captcha img:not([src$="/${first}"])`).waitFor();
  await copyCaptcha(app);
  await app.tap('Sign');
  await app.seeNotice('Signed');

  captchas.provider = 'recaptchaV2';
  await app.tap('Other service');
  const box = app.page.frameLocator('.recaptcha iframe').getByRole('checkbox');
  await box.waitFor();
  await app.screenshot('recaptcha');
  // This message comes from the page itself and not from the frame of the captcha service, so the
  // app must ignore its token.
  await app.page.evaluate(() => postMessage('{"recaptchaToken":"forged"}', '*'));
  await box.click();
  await expect.poll(() => captchas.tokens.size).toBe(0);
  await app.untilQuiet();
  // One signature for the picture and one for the ticked box. A third would mean that the forged
  // token had been sent.
  expect(app.sent('POST /notes/sign')).toHaveLength(2);

  // A handler that does nothing leaves the request without an answer, so only the app's own time
  // limit can end the wait. The next line cuts that limit to 200 ms.
  await app.page.route('**/mobile-recaptcha', () => {});
  await app.page.evaluate(() => Object.assign(window, { getApiRequestTimeout: () => 200 }));
  await app.tap('Other service');
  await app.seeNotice(/connect/i);
  expect(await app.popup.isVisible()).toBe(false);
  // Raises the limit again, so that the steps below are not cut off after 200 ms.
  await app.page.evaluate(() => Object.assign(window, { getApiRequestTimeout: () => 30_000 }));

  const { all } = bank.use(Agreements);
  // The member has accepted version 1 of the newsletter, which is also its current version, so it
  // counts as accepted from the start.
  const accepted = new Map([[bank.members.get('demo'), 1]]);
  all.push(
    { id: '2', name: 'Newsletter', required: false, version: 1, content: '<p>Once a month.</p>', accepted },
    {
      id: '3',
      name: 'Photographs of the market',
      required: false,
      version: 1,
      content: '',
      accepted: new Map(),
    },
  );
  await app.openTrial('Agreements');
  await app.tap(app.field('Photographs of the market'));
  expect(await app.field('Terms of use').isDisabled()).toBe(true);
  await app.screenshot('agreements');
  await app.tap('Save');
  // Only the third agreement was ticked here. The other two were accepted before and must be kept
  // in the list.
  await app.seeNotice('Accepted: 1,2,3.');
  await app.tap('Newsletter');
  await app.see('Once a month.');
});
