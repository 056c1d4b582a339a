/*
 * Mounts real authentication forms in the document and checks which credential reaches the submit
 * handler, which errors appear and what the second phone's handler is asked to do. `show` builds,
 * shows and attaches a form, then waits one timer turn. Its default submit handler fills
 * `submitted` and the spy on `showError` fills `errors`; both arrays are replaced before each
 * test. `Configuration`, `Session` and `host` are global and outlive a form, so tests set what
 * they depend on before the form reads it, and several put it back afterwards.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { openShell } from '@/client/ui/testing/openShell';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { DeviceSettings } from '@/client/utils/store/userSettings';
import { host } from '@/host/HostLibrary';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { SendMediumEnum } from '@/rest/model/enums';
import { ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { readBundle } from '../../../../scripts/keys.mjs';
import { fill, inputOf, shownText } from '../../../../tests/fixtures/fieldTests';
import { AuthenticationField } from './AuthenticationField';
import { AuthenticationForm, type AuthenticationFormOptions } from './AuthenticationForm';
import type { DeviceConfirmationHandler } from './device/DeviceConfirmationHandler';
import { PinPadField } from './inputs/PinPadField';

vi.mock('@/rest/fetchBlob');

const passwordType = { id: 't1', name: 'Secret', inputMethod: 'textBox', mode: 'manual' } as const;
const password: PasswordInput = {
  passwordType,
  allowedCredentials: ['password'],
  activeCredentials: ['password'],
};
/**
 * Names no active credentials. The tests of sending add `['password']` where opening the form must
 * not send a code by itself.
 */
const otp: PasswordInput = {
  passwordType: { ...passwordType, mode: 'otp' },
  allowedCredentials: ['password'],
};
const both = ['device', 'password'] as const;

let errors: unknown[];
let submitted: (string | null)[];

/**
 * A timer fires only after the promise callbacks that are already queued, and those that they
 * queue in turn, so work on mocks that resolve at once is done by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => {
  openShell();
  Object.assign(host, { keys: readBundle().texts, refresh() {} });
  Configuration.setMobileData({ tesmarVersion: '4.16' }, 'guestData');
  // The spy and the default submit handler read these variables when they run, so a test may also
  // assign a new array later.
  [errors, submitted] = [[], []];
  const { notices } = shell();
  vi.spyOn(notices, 'showError').mockImplementation((text) => {
    errors.push(text);
    return notices;
  });
});

/**
 * The options are spread last, so a test's own `onSubmit` replaces the default one and `submitted`
 * then stays empty. The form is made visible while still detached, which only selects a way to
 * confirm; its work starts once it is in the document, hence the wait at the end.
 */
async function show(input: PasswordInput, options: AuthenticationFormOptions = {}) {
  const form = new AuthenticationForm(input, { onSubmit: (value) => submitted.push(value), ...options });
  form.setVisible(true);
  document.body.append(form.element);
  await settle();
  return form;
}

/**
 * Digits are found by their text, other keys by their id. A missing key throws with its name.
 */
function key(form: AuthenticationForm, name: string): HTMLButtonElement {
  const found = [...form.element.querySelectorAll('button')].find(
    ({ id, textContent }) => id === name || textContent === name,
  );
  if (!found) throw new Error(`No key ${name}`);
  return found;
}

/**
 * The ids count up from '1' for each handler, so a test can tell a form's first confirmation from
 * the one made after a rebuild. Checks report 'pending', so an approval comes only from a test's
 * call to `processConfirmation`.
 */
function secondPhone() {
  let count = 0;
  return {
    createConfirmation: async () => ({ id: String(++count) }),
    getQrCodeUrl: () => 'code',
    checkConfirmation: vi.fn(async ({ id }) => ({ id, status: 'pending' as const })),
    deleteConfirmation: vi.fn(async () => {}),
  } satisfies DeviceConfirmationHandler;
}

it('submits once for two Enters, again after a failure, and never during another write', async () => {
  const failures: (() => void)[] = [];
  // The promise stays pending until the test calls the stored `end`, which holds the form in its
  // submitting state for as long as the test needs.
  const form = await show(password, { onSubmit: () => new Promise<void>((end) => failures.push(end)) });
  fill(inputOf(form, 1), '1234');
  const enter = () =>
    form.element
      .querySelector('[type=password]')
      ?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  enter();
  enter();
  // No wait is needed here: `confirm` runs synchronously up to the handler's call and sets
  // `isSubmitting` just before it, so the second Enter finds the form busy.
  expect(failures).toHaveLength(1);
  failures[0]?.();
  // The form is free again only when its `finally` block has run, which takes a turn after the
  // promise settles.
  await settle();
  enter();
  expect(failures).toHaveLength(2);
  failures[1]?.();
  await settle();
});

it.each<[string, PasswordInput]>([
  ['Secret', password],
  ['PIN', { allowedCredentials: ['pin'], pinInput: { maxLength: 4 } }],
  ['Mobile phone', { allowedCredentials: ['device'] }],
])(
  'never sends a missing credential, which the server would count as a wrong one: %s',
  async (name, input) => {
    // Matters for the PIN row: without a stored PIN result, the form would complain about a phone
    // without a PIN instead of a missing entry.
    Configuration.setPinResult({ salt: 'salt' });
    const form = await show(input, { deviceHandler: name === 'Mobile phone' ? secondPhone() : null });
    // Opening the form with an inactive phone already reports a problem, so the list is emptied to
    // leave only what `confirm` adds.
    errors = [];
    await form.confirm();
    expect([errors, submitted]).toEqual([[`${name} is required`], []]);
  },
);

it('takes a numeric password of any length with its leading zeros, and clears it when hidden', async () => {
  const form = await show({ ...password, passwordType: { ...passwordType, onlyNumeric: true } });
  // A separator, Arabic-Indic digits and full-width digits must all give the same 13 characters.
  // They are compared as text because a number would lose the two leading zeros.
  for (const typed of ['00123-45678901', '٠٠١٢٣٤٥٦٧٨٩٠١', '００１２３４５６７８９０１']) {
    fill(inputOf(form, 1), typed);
    expect(form.getConfirmationPassword()).toBe('0012345678901');
  }
  form.setVisible(false);
  // Empty text rather than null, because the field still exists and has only been cleared.
  expect(form.getConfirmationPassword()).toBe('');
});

it('takes a one-time code in the digits of any script', async () => {
  const form = await show(otp);
  // Mixes three scripts: 4 and 7 in Arabic-Indic digits, then 1 as an extended Arabic-Indic digit
  // and 1 as a full-width digit.
  fill(inputOf(form, 1), '٤٧۱１');
  expect(form.getConfirmationPassword()).toBe('4711');
});

it("leaves a payer's password as it is typed, also where browsers take it for a code", async () => {
  const form = await show(password, { isOtherUser: true });
  // A code field would turn the same first two digits into 47. In a free-text password that would
  // change the secret, so nothing may be converted.
  fill(inputOf(form, 1), '٤٧ Ｕｈｕ');
  expect(form.getConfirmationPassword()).toBe('٤٧ Ｕｈｕ');
});

it('turns the spell check off for a password that is made visible', async () => {
  const form = await show(password);
  form.element.querySelector<HTMLElement>('.passwordEye')?.click();
  // The type is included to prove that the eye was pressed: the optional call above skips a
  // missing button silently, and the type would then still be 'password'.
  const names = ['type', 'autocorrect', 'spellcheck'];
  expect(names.map((name) => inputOf(form, 1).getAttribute(name))).toEqual(['text', 'off', 'false']);
});

it('fills the cells for a value that was set, and lets the user go on from there', () => {
  const pin = new AuthenticationField(PinPadField.createPinInput(4), { isPlain: true });
  // Two of the four cells are filled. Backspace then has to work on the value that was set, not on
  // a separate record of pressed keys, and leaves '0'.
  pin.setValue('07');
  expect(pin.element.querySelectorAll('.pinCell-filled')).toHaveLength(2);
  pin.element.querySelector<HTMLElement>('.inputButton-backspace')?.click();
  expect(pin.getValue()).toBe('0');
});

it('submits the salted PIN once it is complete, and then enables only the keys that remove digits', async () => {
  Configuration.setPinResult({ salt: 'salt' });
  const form = await show({ allowedCredentials: ['pin'], pinInput: { maxLength: 3 } }, { title: '' });
  // 9 is cleared, 0 and 5 are typed, 5 is taken back, and 1 and 2 complete '012' at the maximum
  // length of 3. The last key, 3, must neither change the PIN nor submit again.
  for (const name of ['9', 'clearAll', '0', '5', 'back', '1', '2', '3']) key(form, name).click();
  await settle();
  expect(submitted).toEqual(['salt012']);
  // The PIN stays complete after submitting, so a further digit has no room, but the user can
  // still correct the entry.
  expect(['3', 'clearAll', 'back'].map((name) => key(form, name).disabled)).toEqual([true, false, false]);
  expect(shownText(form)).toContain('Device PIN required');
});

it.each<[allowed: PasswordInput['allowedCredentials'], offered: readonly string[]]>([
  [['pin'], []],
  [['pin', 'device'], ['qrConfirmation']],
  [['pin', 'password'], ['passwordWithEye']],
  [
    ['pin', 'device', 'password'],
    ['qrConfirmation', 'passwordWithEye'],
  ],
])(
  'asks nobody for the PIN of another phone, where the server takes %s',
  async (allowedCredentials, offered) => {
    // This phone does have a PIN, but the credential belongs to another user, so its cells must
    // not appear even where the server accepts a PIN.
    Configuration.setPinResult({ salt: 'of the owner of this phone' });
    const input: PasswordInput = { ...password, allowedCredentials, pinInput: { maxLength: 4 } };
    const { element } = await show(input, { deviceHandler: secondPhone(), isOtherUser: true });
    const inputs = ['pinCell', 'qrConfirmation', 'passwordWithEye'];
    // Filtering keeps the order of `inputs`, so the expected lists follow that order. `pinCell` is
    // searched for so that its appearance would fail the test.
    expect(inputs.filter((name) => element.querySelector(`.${name}`))).toEqual(offered);
    // Only the row that accepts nothing but the PIN leaves no way to confirm, and only then does
    // the form explain why.
    expect(errors.join().includes('PIN, which works only on')).toBe(offered.length === 0);
  },
);

// Null in the last column means that no error may appear. In the last row the phone is allowed but
// not active, so the form preselects the password instead of complaining about the phone.
it.each<[string, PasswordInput, boolean, string | null]>([
  [
    'a password never chosen',
    { ...password, activeCredentials: [] },
    false,
    'Secret must be supplied but it has not',
  ],
  ['a code without a medium', otp, false, 'it cannot be requested'],
  ['another kind of code', { allowedCredentials: ['totp'] }, false, 'TOTP'],
  [
    'only a phone, where the page offers none',
    { allowedCredentials: ['device'] },
    false,
    'need a trusted device',
  ],
  ['only a phone, of which the user has none', { allowedCredentials: ['device'] }, true, 'must be active.'],
  ['no phone, but the password', { ...password, allowedCredentials: both }, true, null],
])('shows an error for what is missing: %s', async (_, input, hasHandler, expected) => {
  await show(input, { deviceHandler: hasHandler ? secondPhone() : null });
  // Repeats of one text are merged, but a second, different error would still fail the comparison.
  expect([...new Set(errors)]).toEqual(expected ? [expect.stringContaining(expected)] : []);
});

describe('for a user with only one way to confirm', () => {
  const pinOrPassword: PasswordInput = {
    passwordType,
    pinInput: { maxLength: 3 },
    allowedCredentials: ['password', 'pin'],
    activeCredentials: ['pin'],
  };
  const deviceOrPassword: PasswordInput = { ...password, allowedCredentials: both, activeCredentials: [] };
  // The form counts the phone as trusted whenever the activation is not null.
  const trusted = { device: { id: '7' }, key: 'key' };

  beforeEach(() => {
    Object.assign(Session, { data: { user: { id: '7' }, pinInput: { maxLength: 4 } } });
    Configuration.setData({ tesmarVersion: '4.16' });
    // Vitest runs the returned function after each test. Without it, later tests would find this
    // user still in the session.
    return () => Object.assign(Session, { data: null });
  });

  it.each<[string, PasswordInput, Partial<DeviceSettings>, string | null]>([
    ['the PIN of this phone', pinOrPassword, { pinResult: { salt: 'salt' } }, 'Device PIN required'],
    [
      'a PIN or a trusted phone',
      { allowedCredentials: ['pin', 'device'] },
      {},
      'Set device PIN Activate as trusted device',
    ],
    ['a trusted phone', { allowedCredentials: ['device'] }, {}, 'Activate as trusted device'],
    ['a phone or a password that they never chose', deviceOrPassword, {}, 'Activate as trusted device'],
    [
      'this phone, which the session does not know',
      { allowedCredentials: ['device'] },
      { deviceActivation: trusted },
      'Login with trusted device',
    ],
  ])('shows the way: %s', async (_, input, { pinResult = null, deviceActivation = null }, expected) => {
    // Both settings are written for every row, as null by default, so that no row inherits them
    // from the one before. They must precede `show`, because the form notes at construction
    // whether the phone is trusted; if it was, the form asks for a login.
    Configuration.setPinResult(pinResult);
    Configuration.setDeviceActivation(deviceActivation);
    const form = await show(input);
    // The way may be named in the form itself or in an error, so both texts are searched together.
    expect(`${shownText(form)} ${errors}`).toContain(expected);
  });

  it.each<[string, boolean, string[]]>([
    ['leads a member on', false, ['setPin']],
    ['only says why at a till', true, []],
  ])('%s, if this phone lacks the PIN, and sends nothing', async (_, isTill, buttons) => {
    Configuration.setPinResult(null);
    Configuration.setPosMode(isTill);
    const form = await show({ allowedCredentials: ['pin'], pinInput: { maxLength: 4 } });
    // With no way to confirm, `confirm` repeats the error and returns before it reaches the submit
    // handler.
    await form.confirm();
    // Reset ahead of the assertions, so that a failing one does not leave the mode on for later
    // tests.
    Configuration.setPosMode(false);
    // Buttons may sit inside a hidden part, so their ancestors are checked as well.
    const shown = [...form.element.querySelectorAll('button')].filter((one) => !one.closest('[hidden]'));
    expect(shown.map(({ id }) => id)).toEqual(buttons);
    expect(errors.join()).toContain('you need a PIN for this device');
    expect(submitted).toEqual([]);
  });

  it('sends nothing a second time if the server still asks once the phone is trusted', async () => {
    Configuration.setDeviceActivation(null);
    const refusal = new ServerMobileRestException(403, { code: 'invalidPassword' });
    const onSubmit = vi.fn().mockRejectedValue(refusal);
    // Built while the phone is not yet trusted, so the form does not ask for a login at first.
    const form = await show({ allowedCredentials: ['device'] }, { onSubmit });
    form.setVisible(false);
    Configuration.setDeviceActivation(trusted);
    // The form showed a set-up panel, so showing it again rebuilds it. The phone is trusted by
    // now, so the form expects that nothing more is needed and submits null.
    form.setVisible(true);
    await expect(form.confirm()).rejects.toBe(refusal);
    expect(shownText(form)).toBe('Login with trusted device');
    // The refusal has made the form ask for a login, which leaves no way to confirm here, so this
    // call only shows the error and the handler's count stays at one.
    await form.confirm();
    expect(onSubmit.mock.calls).toEqual([[null]]);
  });

  it('never stores the PIN as the password for the fingerprint', async () => {
    const save = vi.fn();
    Object.assign(host, { saveBiometricSecret: save });
    Configuration.setBiometricType('FINGERPRINT');
    Configuration.setPinResult({ salt: 'salt' });
    const form = await show(pinOrPassword);
    for (const name of '012') key(form, name).click();
    // Returns early because the PIN is among the ways to confirm. The wait that follows would give
    // a save time to reach the spy.
    void form.offerToStorePassword();
    await settle();
    expect(save).not.toHaveBeenCalled();
    Configuration.setBiometricType(null);
  });
});

it('sends the code once without a tap when there is only one medium', async () => {
  const unnamedRecipient = '';
  const sendOtpHandler = vi.fn(async () => unnamedRecipient);
  const form = await show(
    { ...otp, otpSendMediums: ['sms'] },
    { sendOtpHandler, sendMediumLabel: () => 'Send' },
  );
  // None of the next steps may add a call: showing the same form again, offering two mediums to
  // choose from, or a user with an active password.
  form.setVisible(false);
  form.setVisible(true);
  await show({ ...otp, otpSendMediums: ['sms', 'email'] }, { sendOtpHandler });
  await show({ ...otp, otpSendMediums: ['sms'], activeCredentials: ['password'] }, { sendOtpHandler });
  expect(sendOtpHandler.mock.calls).toEqual([['sms', null]]);
  expect(key(form, 'sms').textContent).toContain('Resend by phone (SMS) to payer');
});

it.each([
  [['whatsApp', 'email'], ['email']],
  [['whatsApp'], []],
])('offers only the known ones of the mediums %j', async (mediums, offered) => {
  // The cast admits a medium that the type does not contain, as data received at run time could.
  const form = await show({
    ...otp,
    otpSendMediums: mediums as SendMediumEnum[],
    activeCredentials: ['password'],
  });
  const buttons = [...form.element.querySelectorAll('button')].map(({ id }) => id);
  // Filtering by the given mediums ignores other buttons, such as the eye, yet would reveal one
  // for the unknown medium.
  expect(buttons.filter((id) => mediums.includes(id))).toEqual(offered);
});

describe('a second phone', () => {
  const input: PasswordInput = { passwordType, allowedCredentials: both, activeCredentials: both };

  it('has its answer checked after a return from the background, and needs no fingerprint', async () => {
    Configuration.setBiometricType('FINGERPRINT');
    // Matches the id of `passwordType`, so a stored password would be available by fingerprint.
    // The approval must go through without asking for it.
    Configuration.setStoredConfirmationPasswordType('t1');
    Session.data = { user: { id: '1' } };
    const deviceHandler = secondPhone();
    const form = await show(input, { deviceHandler });
    document.dispatchEvent(new Event('resume'));
    // The channel for events never opens here, so the form asks after the longest time for that.
    await expect
      .poll(() => vi.mocked(deviceHandler.checkConfirmation).mock.calls)
      .toContainEqual([{ id: '1' }]);
    // The first id belongs to no confirmation of this form and is ignored. The first '1' submits,
    // and the repeated one must not submit again.
    for (const id of ['other', '1', '1']) form.processConfirmation({ id, status: 'approved' });
    await settle();
    expect(submitted).toEqual(['confirmation:1']);
    Configuration.setBiometricType(null);
  });

  it.each<[string, (form: AuthenticationForm) => void]>([
    ['the page is left', (form) => form.element.remove()],
    ['the form is hidden', (form) => form.setVisible(false)],
    ['the form is built anew', (form) => form.refresh()],
  ])('ignores an approval once %s', async (_, abandon) => {
    const deviceHandler = secondPhone();
    const form = await show(input, { deviceHandler });
    abandon(form);
    await settle();
    // This approval comes too late: the confirmation belongs to a part that was stopped. After a
    // rebuild, the live confirmation is '2'.
    form.processConfirmation({ id: '1', status: 'approved' });
    document.dispatchEvent(new Event('resume'));
    await settle();
    expect(submitted).toEqual([]);
    expect(deviceHandler.deleteConfirmation.mock.calls).toEqual([[{ id: '1' }]]);
    // Names the id because the rebuilt form may rightly check its own confirmation '2' on the same
    // event.
    expect(deviceHandler.checkConfirmation).not.toHaveBeenCalledWith({ id: '1' });
  });

  it('deletes a confirmation that is created only after the form was left', async () => {
    const deviceHandler = secondPhone();
    const form = await show(input, { deviceHandler });
    // The form is hidden before the request for confirmation '2' can return, as nothing is awaited
    // in between. Its id is known only later, and it must still be deleted then.
    form.refresh();
    form.setVisible(false);
    await settle();
    expect(deviceHandler.deleteConfirmation.mock.calls).toEqual([[{ id: '1' }], [{ id: '2' }]]);
  });
});
