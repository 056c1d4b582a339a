/*
 * Checks what happens to login passwords and agreements from the first login to recovery, by
 * driving the real application against a demo bank. A test first changes the bank's state
 * (members, agreements, faults), then starts the application, acts on its pages, and compares
 * notices, sent requests and the bank's own records. The bank object is live, so values such as a
 * generated code are read after the server has made them. Several tests hold or drop a response to
 * place a failure between two steps, which makes the order of their lines essential.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { Agreements } from '../demo/server/features/access/agreements';
import { Passwords } from '../demo/server/features/access/passwords';
import { Captchas } from '../demo/server/features/confirmation/captchas';
import { type App, journey } from './journey';
import { copyCaptcha } from './journey/confirming';
import { findPasswordBoxes } from './journey/inspect';
import { holdAnswer } from './journey/paying';

/**
 * The import above brings types alone and is gone at run time. The value exists as a global of the
 * page, so it may be used just inside callbacks given to page.evaluate, which run in the browser.
 */
declare const core: typeof Core;

const { start, demonstrate } = journey();

const AGREE = 'I have read and agreed to the terms and conditions';

/**
 * Submits with Enter in the second box instead of a button, so the same helper serves pages whose
 * buttons differ. Leaving out the confirmation repeats the password; passing another one provokes
 * the mismatch notice. It doesn't wait for an outcome, which is left to the caller.
 */
async function choose(app: App, password: string, confirmation = password): Promise<void> {
  await app.fill('New password', password);
  await app.fill('Confirm new password', confirmation);
  await app.field('Confirm new password').press('Enter');
}

// The second value is the number of boxes to tick for the same two agreements: servers 4.17 and
// 4.13 lead to one box per agreement, 4.10 to a single box for both.
it.each([
  ['4.17', 2],
  ['4.13', 2],
  ['4.10', 1],
])('leads through agreements and an expired password on a %s server', async (version, boxes) => {
  const server = await demonstrate({ version });
  const member = server.bank.members.get('zoe');
  // Set before the login, because the expired password has to be met right after the agreements,
  // without a further login.
  member.expiredPassword = true;
  const privacy = { id: '2', name: 'Privacy', required: true, version: 1, content: '<p>We keep quiet.</p>' };
  // Joins the terms of use as a second required agreement. The empty map means that nobody has
  // accepted it yet, so it is pending for this member too.
  server.bank.use(Agreements).all.push({ ...privacy, accepted: new Map() });
  const app = await start({ server, as: 'zoe', phone: 'android' });
  // Going back must not get round the agreements: they are still on screen in the next line.
  await app.back();
  await app.see('Terms of use', 'We keep quiet.');
  // Nothing is ticked yet, so this tap must be refused. The pattern in the next line admits both
  // wordings of the refusal.
  await app.tap('Accept');
  await app.seeNotice(/You (must|have to) accept/);
  const ticks = await app.page.getByText(AGREE).all();
  expect(ticks).toHaveLength(boxes);
  expect(await app.content.locator('.required:visible').count()).toBe(boxes);
  for (const tick of ticks) await app.tap(tick);
  await app.screenshot(`agreements${boxes}`);
  await app.tap('Accept');

  await app.see('Change expired Password');
  // Back is tried here as well, and the boxes filled next must still be there, since nothing opens
  // the page again.
  await app.back();
  await choose(app, 'secret', 'sercet');
  await app.seeNotice('do not match');
  await app.screenshot('expired');
  await choose(app, 'secret');
  await app.seeNotice('Password has been changed');
  // One entry in the list also proves that the mistyped pair, 'secret' and 'sercet', was stopped
  // before it reached the server. The old password is null because this page doesn't ask for it.
  expect(app.sent('POST /self/passwords/1/change')).toEqual([{ oldPassword: null, newPassword: 'secret' }]);
});

it('marks the agreements that must be accepted, and lets a member go on without the others', async () => {
  const server = await demonstrate();
  const { bank, seen } = server;
  const [terms] = bank.use(Agreements).all;
  // Makes the terms pending again for a member who had accepted them. The survey is the optional
  // agreement beside them.
  terms?.accepted.delete(bank.members.get('demo'));
  // A function and not a list, because the requests seen by the server grow during the test and
  // must be counted afresh on each call.
  const accepting = () => seen.filter(({ url }) => url.includes('/agreements/accept'));
  // Keeps agreements pending until two accepting requests have come in. After the first the count
  // is 1, so the member stays on the page with the survey; after the second it is 2, and the home
  // page may follow.
  bank.views.auth.add(() => ({ pendingAgreements: accepting().length < 2 }));
  const app = await start({ server, as: 'demo' });
  const titles = app.content.getByRole('heading', { level: 2 });
  // Narrows the forms down to those with a visible mark for required input, so the titles found
  // within them are the agreements that must be accepted.
  const marked = app.content.locator('.form').filter({ has: app.page.locator('.required:visible') });
  expect(await titles.allInnerTexts()).toEqual(['Terms of use', 'Yearly survey']);
  await app.screenshot('agreements-optional');
  expect(await marked.getByRole('heading', { level: 2 }).allInnerTexts()).toEqual(['Terms of use']);
  expect(await app.content.locator('[aria-required=true]').count()).toBe(1);
  await app.tap(app.page.getByText(AGREE).first());
  await app.tap('Accept');

  await expect.poll(() => titles.allInnerTexts()).toEqual(['Yearly survey']);
  expect(await marked.count()).toBe(0);
  await app.tap('Accept');
  await app.until('HOME');
  // Keeps what follows "agreements=" in each address. The first request names agreement 1, the
  // second names none, which is how a member goes on without accepting the survey.
  expect(accepting().map(({ url }) => url.replace(/.*agreements=/, ''))).toEqual(['1', '']);
});

it('lets a member accept an agreement whose text does not load, and loads it again on a tap', async () => {
  const server = await demonstrate();
  // Two drops cover the first loading and the first tap on the reload text. The second tap is then
  // the one that brings the content.
  server.faults.add({ path: '/agreements/1/content', drop: true, times: 2 });
  const app = await start({ server, as: 'zoe' });
  await app.see('Terms of use');
  await app.tap('Tap to reload');
  await app.seeNotice('Could not connect');
  await app.screenshot('agreement-missing');
  await app.tap('Tap to reload');
  await app.see(/^Members pay each other fairly/);
  // With the text loaded, Accept is the sole button left, so the offer to reload must have gone.
  expect(await app.buttons()).toEqual(['Accept']);
  await app.tap(AGREE);
  await app.tap('Accept');
  await app.until('HOME');
});

it('keeps a generated password on screen, even if the next request fails', async () => {
  const server = await demonstrate();
  server.bank.use(Passwords).isLoginGenerated = true;
  const app = await start({ server, as: 'tomas' });
  await app.see(/has expired, and a new one must be generated/);
  // The password contains characters that mean something in HTML. Shown as "a<b>&c" in the notice,
  // it proves that they are treated as text and not as markup.
  server.faults.add({ path: '/generate', status: 200, contentType: 'text/plain', body: 'a<b>&c' });
  // Makes the request after the generation fail, so that the connection error and the new password
  // have to be on screen together. The password can't be fetched a second time, so the error must
  // not displace it.
  server.faults.add({ path: '/data-for-user', drop: true, times: 0 });
  await app.tap('Generate');
  await app.seeNotice('Could not connect');
  await app.seeNotice("it's value is a<b>&c");
  await app.screenshot('generated');
  await app.tap(app.page.locator('.pageNotificationIconClose:visible').last());
  // The serialized page writes "<" as "&lt;", hence the escaped form here. Once its notice is
  // closed, the password must not linger in the document, not even hidden.
  expect(await app.page.content()).not.toContain('a&lt;b&gt;');
});

it('shows a generated password on the login page to a member who needs it there, and to nobody else', async () => {
  const server = await demonstrate();
  server.bank.use(Passwords).isLoginGenerated = true;
  // Ben logs in first so that the login page later knows two users between whom the test can
  // switch.
  const app = await start({ server, as: 'ben' });
  const { members, sessions } = server.bank;
  const tomas = members.get('tomas');
  await app.logIn('tomas');
  // Holds back the response while the request itself reaches the bank. That leaves a gap in which
  // the password has changed but the application doesn't know it yet.
  const answer = await holdAnswer(app, /\/generate$/);
  await app.tap('Generate');
  // Waits until the bank has replaced the initial password '1234'. Ending the session earlier
  // could make the generation itself fail.
  await expect.poll(() => tomas.password).not.toBe('1234');
  sessions.expire(tomas);
  answer.deliver();
  await app.until('LOGIN');
  await app.seeNotice(`value is ${tomas.password}`);
  // The check comes before the choice, so it runs once before Tomas is selected and once after.
  // The password therefore survives the choice of its owner, and disappears after the loop's last
  // step, the choice of Ben.
  for (const name of [/^Tom/, 'Ben Okafor']) {
    expect((await app.notice.allInnerTexts()).join()).toContain(tomas.password);
    await app.tap('Select or remove user');
    await app.tap(name);
  }
  await app.notice.waitFor({ state: 'hidden' });
});

it.each(['4.15', '4.13', '4.10'])('changes and generates passwords on a %s server', async (version) => {
  const app = await start({ as: 'demo', version, phone: 'android' });
  const { bank } = app.server;
  await app.tap('Settings');
  await app.tap(/^Security & passwords/);
  await app.tap(/^Change Password/);
  await app.fill('Old password', '1234');
  await choose(app, 'secret');
  await app.seeNotice('Password has been changed');

  await app.tap(/Telephone code/);
  await app.tap('Activate');
  await app.until('SECURITY_SETTINGS');
  // The template in the next line reads the code from the bank before its own waiting begins.
  // Waiting here first makes sure that a code has been generated by then.
  await app.seeNotice('value is');
  await app.seeNotice(`value is ${bank.use(Passwords).telephoneCodes.get(bank.members.get('demo'))}`);
  // The login is the real proof that the bank took over the new password, beyond the notice.
  await app.logIn('demo', 'secret');
  await app.until('HOME');
});

it('changes passwords from the settings, also the one that is stored on the phone', async () => {
  const app = await start({ phone: 'android' });
  const member = app.server.bank.members.get('demo');
  await app.openLogin();
  await app.submitLogin('demo');
  // Answers the prompt of the phone, which stores the login for the fingerprint. The end of the
  // test depends on this stored login.
  await app.tapOnPhone('Accept');
  await app.untilLoggedIn();
  await app.open('SECURITY_SETTINGS');

  await app.tap(/^Change Password/);
  await app.until('CHANGE_PASSWORD');
  await app.open('HELP');
  // The page for changing a password can't be entered from the help page: the application stays on
  // HELP. The step back after it leads to the settings, so the attempt has left no entry in the
  // history either.
  await app.beginToOpen('CHANGE_PASSWORD');
  await app.until('HELP');
  await app.page.evaluate('handleBack()');
  await app.until('SECURITY_SETTINGS');

  await app.tap(/^Change Password/);
  await app.fill('Old password', 'wrong');
  await choose(app, 'secret');
  await expect.poll(() => app.field('Old password').getAttribute('aria-invalid')).toBe('true');
  await app.screenshot('change');
  await app.fill('Old password', '1234');
  await choose(app, 'secret');
  // The changed password has to be stored on the phone anew, which needs consent again. The login
  // by fingerprint at the end would fail with the old one.
  await app.tapOnPhone('Accept');
  await app.seeNotice('Password has been changed');

  // A reference to the bank's own map, not a copy, so that it yields the first code below and,
  // after the change, the second.
  const codes = app.server.bank.use(Passwords).telephoneCodes;
  await app.tap(/Telephone code/);
  await app.tap('Activate');
  await app.until('SECURITY_SETTINGS');
  await app.seeNotice(`value is ${codes.get(member)}`);
  await app.tap(/^Change Telephone code/);
  await app.tap('Change');
  await app.fill('Password', 'secret');
  await app.screenshot('regenerate');
  await app.tap('Confirm');
  await app.until('SECURITY_SETTINGS');
  await app.seeNotice(`value is ${codes.get(member)}`);

  await app.openLogin();
  // The code in the last notice belongs to the member who has just left, so it must not remain on
  // the login page.
  expect(await app.notice.count()).toBe(0);
  await app.tap('Login with fingerprint');
  await app.tapOnPhone('Accept');
  await app.untilLoggedIn();
});

it('lets members who confirm with their PIN change a generated password', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  const demo = bank.members.get('demo');
  demo.confirmation = 'pin';
  const codes = bank.use(Passwords).telephoneCodes.set(demo, '4711');
  // Application and bank have to agree on the PIN: with the salt 'salt' and the typed digits 2580,
  // the bank holds 'salt2580' for this device. If either line is changed alone, the PIN is
  // refused.
  await app.page.evaluate(() => core.Configuration.setPinResult({ salt: 'salt' }));
  demo.devicePins.set('this', 'salt2580');
  await app.open('SECURITY_SETTINGS');
  const change = async () => {
    await app.tap(/^Change Telephone code/);
    // The spread turns '2580' into four single key presses after the one on Change.
    await app.press('Change', ...'2580');
    await app.until('SECURITY_SETTINGS');
    await app.seeNotice(`value is ${codes.get(demo)}`);
  };
  await change();
  await change();
  // The first code isn't valid any more.
  expect((await app.notice.allInnerTexts()).join().match(/value is/g)).toHaveLength(1);
});

it('recovers a password by a code and the security question', async () => {
  const app = await start();
  const { bank } = app.server;
  const request = async (user: string) => {
    await copyCaptcha(app);
    await app.fill('User', user);
    await app.tap('Submit');
  };
  await app.openLogin();
  await app.tap('Forgot password?');
  await app.tap('SMS');
  await app.screenshot('forgot');
  await app.untilQuiet();
  // Remembers the keys of the pictures issued so far, then forgets their texts, so that no answer
  // can be right. The wait before this line keeps a late picture from slipping in between.
  const expired = [...bank.use(Captchas).texts.keys()];
  bank.use(Captchas).texts.clear();
  await app.page.getByPlaceholder('Enter the code from the image').fill('ABCDE');
  await app.fill('User', 'demo');
  await app.tap('Submit');
  await app.seeNotice("doesn't match the picture");
  await expect.poll(() => bank.use(Captchas).texts.size).toBe(1);
  // After the refusal exactly one picture is known, under another key than before: a used picture
  // must be replaced, or the user could not try again.
  expect([...bank.use(Captchas).texts.keys()]).not.toEqual(expired);
  await request('nobody');
  await app.seeNotice('The specified user was not found');
  await request('demo');
  await app.seeNotice(`was sent to [${bank.members.get('demo').phones[0]?.number}]`);
  await app.screenshot('code');
  await app.fill('Verification code', '000000');
  await app.tap('Validate code');
  await app.seeNotice('The verification code is invalid');
  // Read at this point, after the notice that a code was sent. The invalid attempt before has not
  // used the code up.
  await app.fill('Verification code', bank.outbox.lastCode());
  await app.tap('Validate code');
  await expect
    .poll(() => findPasswordBoxes(app))
    .toEqual(['New password: new-password of "demo"', 'Confirm new password: new-password of "demo"']);
  // With a second login name, Chromium would save the password under the answer.
  expect(await app.content.locator('[autocomplete=username]').count()).toBe(1);
  await app.fill('Answer', 'Rex');
  await choose(app, 'secret');
  await app.seeNotice('The answer for the security question is invalid');
  await app.screenshot('question');
  await app.fill('Answer', 'Pepper');
  await app.tap('Submit');
  await app.until('LOGIN');
  await app.seeNotice('successfully changed');
  await app.logIn('demo', 'secret');
});

it('recovers a generated password by the link of an old server', async () => {
  // On this version the recovery goes through a link in an e-mail, where the test above types a
  // code into the page.
  const server = await demonstrate({ version: '4.12' });
  const { bank } = server;
  bank.use(Captchas).provider = 'recaptchaV2';
  bank.use(Passwords).isLoginGenerated = true;
  const app = await start({ server, phone: 'android' });
  await app.open('FORGOT_PASSWORD_REQUEST');
  await app.tap('Submit');
  await app.seeNotice('User is required');
  await app.fill('User', 'ben');
  await app.tap('Submit');
  await app.page.frameLocator('.recaptcha iframe').getByText('I am a person').click();
  await app.seeNotice('You will receive shortly an e-mail');

  await app.openLink('tesmar://forgotPassword?key=old');
  await app.seeNotice('not valid anymore');
  await app.until('LOGIN');
  // The outbox gives its latest code, so this one is the key for the link. The same call in the
  // last line of the test gives the generated password, which is sent later.
  const key = bank.outbox.lastCode();
  // Takes the requests made so far out of the way, so that the first entry in the list below is
  // the one caused by the link.
  await app.requests();
  await app.openLink(`tesmar://forgotPassword?key=${key}`);
  await app.tap('Submit');
  await app.seeNotice('e-mail with your new password');
  expect((await app.requests({ withQuery: true }))[0]).toBe(
    `GET /auth/forgotten-password/data-for-change?key=${key}`,
  );
  await app.logIn('ben', bank.outbox.lastCode());
});
