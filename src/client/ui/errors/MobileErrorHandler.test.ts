/*
 * Checks what the user sees and what else happens when an error reaches `MobileErrorHandler`.
 * Large tables pass server answers and client failures through `read`, which handles the error and
 * returns the text of the visible notice. The later groups look at side effects: cleared password
 * fields, dropped biometric secrets, marked input fields, retry buttons, logout and pages that are
 * still loading. The tests share the `shell`, `logout` and `reloadApp` variables; the shell is
 * rebuilt before each test, while the two mocks only lose their recorded calls.
 */
import { beforeEach, describe, expect, it, test, vi } from 'vitest';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Session } from '@/client/model/Session';
import { registerPage } from '@/client/ui/pageFactory';
import { type OpenShell, openShell } from '@/client/ui/testing/openShell';
import { PlainPage } from '@/client/ui/testing/PlainPage';
import { AuthenticationHandler } from '@/client/utils/access/AuthenticationHandler';
import { failedCardReads } from '@/client/utils/device/failedCardReads';
import { Configuration } from '@/client/utils/store/Configuration';
import { LabelField } from '@/client/widgets/fields/text/LabelField';
import { clearAuthentication, setSessionToken } from '@/rest/authentication';
import type { ContextAction } from '@/rest/model/errors/ContextAction';
import { ErrorCode } from '@/rest/model/errors/ErrorCode';
import * as failures from '@/rest/model/errors/exceptions';
import type { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { toServerException } from '@/rest/RestRequest';
import { neverSettles } from '@/utils/neverSettles';
import { readBundle } from '../../../../scripts/keys.mjs';
import { MobileErrorHandler } from './MobileErrorHandler';

/**
 * Has a field for the property `amount` but none for `name`, so a validation error that names both
 * has just one field to mark.
 */
class AmountPage extends PlainPage {
  readonly amount = this.inputs.registerField(new LabelField(), 'amount');
}

let shell: OpenShell;
const reloadApp = vi.fn();
const logout = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  // The real texts are loaded, so the tables can compare whole sentences as users read them
  // instead of translation keys.
  Object.assign(globalThis, { keys: readBundle().texts, log: vi.fn(), reloadApp });
  shell = openShell({ logout });
  // The count is kept outside the shell, so a new shell doesn't reset it. Left above zero, it
  // would change the text for a lost card.
  failedCardReads.count = 0;
  // Forgets the recorded calls but keeps implementations, so a test that gives `logout` a
  // behaviour passes it on to the tests after it.
  vi.clearAllMocks();
});

/**
 * Runs the timers too, so that a page whose widget is ready is on screen afterwards. A page whose
 * widget is still awaited stays pending.
 */
function open(anchor: MobilePageAnchor): void {
  shell.navigation.open(anchor);
  vi.runAllTimers();
}

/**
 * Makes the exception directly from a status and a parsed body. Tests that depend on raw text or
 * request headers go through `toServerException` instead.
 */
const answer = (status: ResponseHttpStatus, body: JsonObject | null) =>
  new failures.ServerMobileRestException(status, body);

/** Handles the error, and returns the text of the notice that the user sees. */
function read(error: unknown, context: ContextAction | null = null): string {
  MobileErrorHandler.handle(error, context);
  // Finds only a notice that isn't hidden, and the result is an empty string if there is none. The
  // markup is read rather than the plain text, so that a missing escape shows: a name sent as bold
  // markup must come back with `&lt;` and `&gt;`.
  const notice = document.querySelector('.pageNotificationContainer:not([hidden]) .pageNotificationText');
  // The elements around amounts only keep them together.
  return notice?.innerHTML.replace(/<\/?span[^>]*>/g, '') ?? '';
}

/**
 * With two decimal digits, the number 100 reads "$ 100,00" and the string '7.5' reads "$ 7,50".
 */
const currency = { prefix: '$ ', decimalDigits: 2 };
/**
 * Used in two places: as the body of a payment error, and nested as the `paymentError` of a
 * voucher error. Both must give the same sentence.
 */
const daily = { code: 'dailyAmountExceeded', maxAmount: 100, currency };
/**
 * Expected wherever the handler has no text of its own for the answer, including codes that are
 * unknown or marked as unexpected.
 */
const UNHANDLED = 'Internal error: ServerMobileRestException (Unknown server error)';
const CONNECTION =
  'Could not connect to the server, please check the configuration and make sure that you have Internet access.';

type Case = [status: ResponseHttpStatus, body: JsonObject | null, text: string, context?: ContextAction];

// A few rows show rules that are easy to break. A 404 without a body reads as a lost connection,
// but with an entity type it says what wasn't found. A size of 5242880 bytes is 5 × 1024 × 1024,
// hence 5 MB, while -1 falls back to a general text. The code `toString` is also the name of an
// inherited object member, and must not be taken for a known code. Lists that are null count as
// empty. The optional last element is the action during which the error arose, and it can change
// the text.
test.each<Case>([
  [0, null, CONNECTION],
  [1, null, CONNECTION],
  [400, { code: 'emailSending' }, UNHANDLED],
  [401, null, UNHANDLED],
  [401, { code: 'invalidAccessToken' }, UNHANDLED],
  [401, { code: 'unauthorizedAddress' }, 'Access not authorized from your location'],
  [401, { code: '<new>' }, 'Unknown data received from server for property: code (&lt;new&gt;)'],
  [403, { code: 'illegalAction' }, 'The action you attempted to perform is invalid.'],
  [403, { code: 'otpInvalidated' }, 'Can not verify the given code. Please generate new one.'],
  [
    403,
    { code: 'permissionDenied' },
    'The card was already initialized but you do not have sufficient permissions to view the data.',
    'READ_CARD',
  ],
  [403, { code: 'invalidDeviceConfirmation', invalidDeviceConfirmation: 'unheardOf' }, UNHANDLED],
  [404, null, CONNECTION],
  [404, { entityType: 'user' }, 'The user was not found.'],
  [404, { entityType: 'ad' }, 'The required information was not found.'],
  [409, { code: 'constraintViolatedOnRemove' }, 'The item is in use and can not be removed.'],
  [422, { code: 'fileUploadSize', maxFileSize: 5242880 }, 'The maximum file size is 5 MB'],
  [422, { code: 'missingParameter' }, UNHANDLED],
  [500, { kind: 'nested' }, UNHANDLED],
  [500, { kind: 'payment', ...daily }, 'The maximum amount per day ($ 100,00) was exceeded'],
  [500, { kind: 'redeemVoucher', code: 'payment', paymentError: { code: 'unexpected' } }, UNHANDLED],
  [
    500,
    { kind: 'topUpVoucher', code: 'payment', paymentError: daily },
    'The maximum amount per day ($ 100,00) was exceeded',
  ],
  [
    500,
    { kind: 'redeemVoucher', code: 'insufficientBalance', balance: '7.5', currency },
    "This voucher's balance of $ 7,50 is not enough to perform this redeem.",
  ],
  [
    500,
    { kind: 'redeemVoucher', code: 'notAllowedToday', allowedDays: ['mon', 'fri'] },
    'This voucher cannot be redeemed today. The days allowed for redeeming are: Monday, Friday.',
  ],
  [
    500,
    { kind: 'initializeNfc', code: 'tokenInUse', token: { user: { display: '<b>Ann</b>' } } },
    'The card is already assigned to the user &lt;b&gt;Ann&lt;/b&gt;.',
  ],
  [
    500,
    { kind: 'nfcAuth', code: 'pos', posError: { code: 'payerNotInChannel' } },
    'The given user does not participate in the POS channel',
  ],
  [
    500,
    { kind: 'general', exceptionType: 'a.B' },
    'Some values are missing or they are invalid to perform the payment',
    'TICKET',
  ],
  [
    500,
    { kind: 'general', exceptionType: 'org.tesmar.model.banking.InsufficientBalanceException' },
    'Insufficient balance to perform this operation',
  ],
  [
    500,
    { kind: 'otp', code: 'errorSendingSms', smsStatus: 'maxMessagesReached' },
    'The monthly limit for SMS messages has been reached',
  ],
  [500, { kind: 'otp', code: 'unexpected' }, UNHANDLED],
  [500, { kind: 'otp', code: 'whatever' }, UNHANDLED],
  [500, { kind: 'otp', code: 'toString' }, UNHANDLED],
  [
    422,
    { code: 'validation', generalErrors: null, properties: null },
    "The action couldn't be processed, as there were validation errors",
  ],
  [
    500,
    { kind: 'redeemVoucher', code: 'notAllowedToday', allowedDays: null },
    'This voucher cannot be redeemed today. The days allowed for redeeming are: .',
  ],
  [
    422,
    { code: 'fileUploadSize', maxFileSize: -1 },
    'There was an error with the input data. Please, verify and try again.',
  ],
  [503, { code: 'unheardOf' }, CONNECTION],
  [
    503,
    { code: 'emailSending' },
    'The E-mail could not be sent. Please try again or contact an administrator.',
  ],
])('a response %i with %j shows: %s', (status, body, text, context) => {
  // Rows without a context pass undefined, which `read` turns into null by its default.
  expect(read(answer(status, body), context)).toBe(text);
});

test.each([
  [403, /not have sufficient permissions/],
  [409, /verify and try again/],
  [413, /too large/],
  [415, /verify and try again/],
  [429, /try again later/],
  [522, CONNECTION],
])('a response of a proxy with the status %i tells the user what to do', (status, text) => {
  // The body is HTML and not JSON, so the status alone has to decide the text.
  expect(read(toServerException({ status, text: '<html>', getHeader: () => null }))).toMatch(text);
});

// Browsers word this failure differently and throw a plain TypeError, so only the message tells it
// from a programming error.
test.each([
  'Failed to fetch dynamically imported module: https://bank.example.org/mobile/part.js',
  'error loading dynamically imported module: https://bank.example.org/mobile/part.js',
  'Importing a module script failed.',
  "'text/html' is not a valid JavaScript MIME type.",
])('a missing script counts as a missing connection, also if the browser says: %s', (words) => {
  // Runs the callback at once, so the notice is already there when `read` looks for it.
  Object.assign(window, { reloadIfReplaced: (tell: () => void) => tell() });
  expect(read(new TypeError(words))).toBe(CONNECTION);
});

// Failures that come without a server answer. Text from the failure is escaped before it is shown,
// and a thrown value that isn't an error object, such as 'words', serves as the message itself.
// The context matters here too: an application not found while reading a card means that the card
// is empty.
test.each<[failure: unknown, text: string]>([
  [new failures.InvalidAmountException(), 'The amount is invalid'],
  [new failures.PaymentException('No <b>payment</b>'), 'No &lt;b&gt;payment&lt;/b&gt;'],
  [new failures.PageNotAvailableException('LOGIN'), 'The page you are trying to access is not available.'],
  [new failures.PageNotFoundInHistoryException('None'), 'Internal error: None (Unknown client error)'],
  [new failures.PlatformException(ErrorCode.UNKNOWN_GENERAL_ERROR), 'An unknown error has occurred (1).'],
  [
    new failures.PlatformException(ErrorCode.UNSUPPORTED_SHARE, null, '<i>'),
    'An error has occurred: &lt;i&gt;',
  ],
  [new failures.PlatformException(ErrorCode.APPLICATION_NOT_FOUND, 'READ_CARD'), 'The card is empty'],
  [new TypeError('x is <undefined>'), 'Internal error: x is &lt;undefined&gt; (Unknown general error)'],
  ['words', 'Internal error: words (Unknown general error)'],
])('%s shows: %s', (failure, text) => {
  expect(read(failure)).toBe(text);
});

it('shortens internal errors on a phone to what users need to report them', () => {
  Object.assign(window, { isMobile: true });
  // The text has 20 × 5 + 3 = 103 characters. The pattern demands a cut after a complete word
  // followed by three dots, so the closing "end" must be gone.
  const long = `${'word '.repeat(20)}end`;
  expect(read(new Error(long))).toMatch(/^Internal error: (word )+word\.\.\. \(Unknown general error\)$/);
  // With nothing to quote, the kind of error takes the place of the message instead of following
  // it in brackets.
  expect(read(new Error(''))).toBe('Internal error: Unknown general error');
  expect(read(answer(500, null))).toBe('Internal error: Unknown server error');
});

it('asks for another try only the first time that a payment loses the card', () => {
  // The same exception is handled twice. Only the count of failed reads differs between the two
  // calls, so it alone turns the short request into the full explanation.
  const lost = new failures.PlatformException(ErrorCode.TAG_LOST, 'PAYMENT');
  expect(read(lost)).toBe('Please try again!.');
  expect(read(lost)).toContain("The card couldn't be read");
});

describe('a refused secret', () => {
  const clear = vi.fn();
  const removeRejectedSecret = vi.fn();

  // The two effects are independent. A temporarily blocked password clears the field but keeps the
  // stored secret, while a 403 for an expired password does the reverse. A login error without any
  // status does both, but with only a user status it keeps the secret.
  test.each<[status: 401 | 403, body: JsonObject, clears: boolean, drops: boolean]>([
    [401, { code: 'login', passwordStatus: 'temporarilyBlocked' }, true, false],
    [401, { code: 'login', passwordStatus: 'indefinitelyBlocked' }, true, false],
    [401, { code: 'login', passwordStatus: 'expired' }, true, true],
    [401, { code: 'login', passwordStatus: 'disabled' }, true, true],
    [401, { code: 'login', passwordStatus: 'reset' }, true, true],
    [401, { code: 'login', passwordStatus: 'active' }, true, true],
    [401, { code: 'login', passwordStatus: 'active', userStatus: 'blocked' }, true, true],
    [401, { code: 'login', passwordStatus: 'unheardOf', userStatus: 'disabled' }, true, false],
    [401, { code: 'login', userStatus: 'active' }, true, false],
    [401, { code: 'login' }, true, true],
    [401, { code: 'remoteAddressBlocked' }, false, false],
    [403, { code: 'expiredPassword' }, false, true],
    [403, { code: 'invalidPassword' }, true, true],
    [403, { code: 'indefinitelyBlocked' }, false, false],
    [403, { code: 'temporarilyBlocked' }, false, false],
    [403, { code: 'resetPassword' }, false, false],
  ])('%i %j: clears the password field: %s, drops the stored secret: %s', (status, body, clears, drops) => {
    AuthenticationHandler.installStore({ removeRejectedSecret });
    AuthenticationHandler.setField({ passwordInput: null, clear, focus: () => {} });
    // Marks a stored secret as the one just used. Without this, no row could drop a secret, and
    // the rows that expect none to be dropped would prove nothing.
    AuthenticationHandler.setBiometricState('LOGIN');
    MobileErrorHandler.handle(answer(status, body));
    // The plus signs turn the booleans into 0 or 1, so a second call would fail the test as well.
    expect([clear.mock.calls.length, removeRejectedSecret.mock.calls.length]).toEqual([+clears, +drops]);
  });

  it('is dropped from the store only if it was the last one used on this page', () => {
    const onRemoved = vi.fn();
    AuthenticationHandler.installStore({ removeRejectedSecret });
    AuthenticationHandler.setBiometricState('CONFIRMATION', onRemoved);
    AuthenticationHandler.dropRejectedBiometricSecret();
    // Takes the first and third arguments: the use whose secret was refused, and the callback
    // through which the store reports the outcome.
    const [use, , finish] = removeRejectedSecret.mock.lastCall ?? [];
    expect(use).toBe('CONFIRMATION');
    finish(true);
    expect(onRemoved).toHaveBeenCalledExactlyOnceWith(true);
    // The first drop has used up the state, so this one must not reach the store.
    AuthenticationHandler.dropRejectedBiometricSecret();
    expect(removeRejectedSecret).toHaveBeenCalledOnce();

    AuthenticationHandler.setBiometricState('LOGIN', onRemoved);
    // Opening another page forgets which secret was used. A later refusal then can't remove a
    // secret that had nothing to do with it, and the count of calls stays at one.
    open('HOME');
    AuthenticationHandler.dropRejectedBiometricSecret();
    expect(removeRejectedSecret).toHaveBeenCalledOnce();
  });
});

describe('wrong input', () => {
  // The messages are given in another order than `properties`, with `amount` before `name`. The
  // expected list has B before C and D, so the order of `properties` decides. General errors come
  // first and custom fields last.
  const error = {
    code: 'validation',
    generalErrors: ['A<'],
    properties: ['name', 'amount'],
    propertyErrors: { amount: ['C', 'D'], name: ['B'] },
    customFieldErrors: { hobby: ['E'] },
  };

  it('lists every message and marks the fields of the page', () => {
    registerPage(() => AmountPage, 'HOME');
    open('HOME');
    const page = shell.navigation.getCurrentPage() as AmountPage;
    const mark = vi.spyOn(page.amount, 'markAsError');
    expect(read(answer(422, error))).toContain(
      'validation errors:<ul><li>A&lt;</li><li>B</li><li>C</li><li>D</li><li>E</li></ul>',
    );
    // Two messages, C and D, belong to the field, yet it is marked once.
    expect(mark).toHaveBeenCalledOnce();
    // Without messages there is no list, and the sentence ends early, but the named field is still
    // marked.
    expect(read(answer(422, { code: 'validation', properties: ['amount'] }))).toMatch(/validation errors$/);
    expect(read(new failures.NumberMustBePositiveException('amount'))).toBe('The amount must be positive');
    // One mark from each of the three errors. The last one arose in the client, which shows that
    // fields are marked without a server answer too.
    expect(mark).toHaveBeenCalledTimes(3);
  });
});

describe('without a connection', () => {
  // Returns the labels of the visible buttons in document order, and an empty list if the bar of
  // actions is hidden.
  const getButtons = () =>
    [...document.querySelectorAll('.pageActions:not([hidden]) button:not([hidden]) .inputButtonText')].map(
      (text) => text.textContent,
    );
  const offline = answer(0, null);

  it('offers to start again before any page is shown', () => {
    MobileErrorHandler.handle(offline);
    expect(getButtons()).toEqual(['Retry']);
    // There is no page yet that could be built again, so the retry reloads the whole application.
    document.querySelector<HTMLElement>('.pageActions button')?.click();
    expect(reloadApp).toHaveBeenCalledOnce();
  });

  it('rebuilds the start-up page on a retry, and offers Wi-Fi settings on Android', () => {
    Object.assign(window, { isMobile: true });
    open('LOAD_GENERAL_DATA');
    // Kept for comparison: after the retry the current page must have another widget, which proves
    // that it was rebuilt and not just shown again.
    const { widget } = shell.navigation.getCurrentPage() ?? {};
    MobileErrorHandler.handle(offline);
    expect(getButtons()).toEqual(['Retry', 'Wifi settings']);
    document.querySelector<HTMLElement>('.pageActions button')?.click();
    expect(shell.navigation.getCurrentPage()?.widget).not.toBe(widget);
    expect(getButtons()).toEqual([]);
  });

  it('also offers a retry after a refusal before any page is shown', () => {
    MobileErrorHandler.handle(answer(403, { code: 'illegalAction' }));
    expect(getButtons()).toEqual(['Retry']);
  });

  it('shows only a notice on any other page', () => {
    open('HOME');
    expect(read(offline)).toBe(CONNECTION);
    expect(getButtons()).toEqual([]);
  });
});

it('logs out only once, however many responses say that the session has ended', () => {
  open('HOME');
  Session.data = {};
  class LoadingPage extends PlainPage {
    /**
     * Keeps the loading page pending for good, so the second answer arrives while the switch that
     * the logout began is still going on.
     */
    override createWidget = () => neverSettles() as never;
  }
  registerPage(() => LoadingPage, 'LOAD_GENERAL_DATA');
  // Does the two things that the handler can observe: it ends the session and begins to open the
  // loading page.
  logout.mockImplementation(() => {
    Session.data = null;
    shell.navigation.open('LOAD_GENERAL_DATA');
  });
  const expired = answer(401, { code: 'loggedOut' });
  // No notice appears at this point. The reason is stored in `sessionExpiredNotice` instead.
  expect(read(expired)).toBe('');
  const loading = shell.layout.pageSwitch.getPendingPage();
  expect(loading?.anchor).toBe('LOAD_GENERAL_DATA');
  expect(Configuration.sessionExpiredNotice).toBe(true);

  expect(read(expired)).toBe('');
  // Compares the page object itself, since a second switch to the same anchor would create another
  // page and start the loading over.
  expect(shell.layout.pageSwitch.getPendingPage()).toBe(loading);
  expect(logout).toHaveBeenCalledOnce();
});

it.each([
  [401, 'loggedOut', 'old'],
  [401, 'loggedOut', null],
  [403, 'devicePinRemoved', 'old'],
])('a %i %s ends only the session in which its request was sent (token: %s)', (status, code, token) => {
  // The headers with which the request was sent. For a null token the map is empty, as for a
  // request sent without a session.
  const sentHeaders = new Map(token ? [['Session-Token', token]] : []);
  const text = JSON.stringify({ code });
  // Makes a new exception on each call, so each stage below handles one that was created under the
  // session token of that moment.
  const ended = () => toServerException({ status, text, getHeader: () => null, sentHeaders });
  // Removes the behaviour that the test before gave to `logout`, which clearing the mocks leaves
  // in place.
  logout.mockReset();
  open('LOGIN');
  Session.data = null;
  clearAuthentication();
  if (token) {
    // With nobody logged in, a late answer from the old session must change nothing: the notice
    // already on screen stays, and no page switch begins.
    const shown = read(new failures.PaymentException('Expired'));
    expect(read(ended())).toBe(shown);
    expect(shell.navigation.switching).toBe(false);
  }

  Session.data = {};
  // The current token now differs from the one sent, be it 'old' or none, so the answer belongs to
  // another session and must not end this one.
  setSessionToken('new');
  read(ended());
  expect(logout).not.toHaveBeenCalled();
  // Now both tokens agree, also when both are absent, and the same answer does log out.
  setSessionToken(token);
  read(ended());
  expect(logout).toHaveBeenCalledOnce();
});

it('shows the loading page with a notice when an unrelated operation fails', async () => {
  // Replaced once the page asks for its widget, so the test decides when the page arrives.
  let arrive = () => {};
  class SlowPage extends PlainPage {
    override createWidget = () =>
      new Promise<HTMLElement>((resolve) => {
        arrive = () => resolve(document.createElement('p'));
      }) as never;
  }
  registerPage(() => SlowPage, 'ACCOUNTS');
  open('HOME');
  open('ACCOUNTS');
  // The failure comes while the new page is still loading. It must neither cancel the switch nor
  // get lost when the page replaces the old one.
  MobileErrorHandler.handleUncaught('refused');
  arrive();
  // The widget comes from a promise, so the timers have to run asynchronously for it to be put in
  // place.
  await vi.runAllTimersAsync();
  expect(shell.navigation.getCurrentAnchor()).toBe('ACCOUNTS');
  const notice = document.querySelector('.pageNotificationContainer:not([hidden])');
  expect(notice?.textContent).toContain('refused');
});

it('drops a page that fails to lead on', () => {
  class StuckPage extends PlainPage {
    /**
     * Gives an object whose `leadOn` does nothing, in place of a widget, so the switch would stay
     * open forever.
     */
    override createWidget = () => ({ leadOn() {} }) as never;
  }
  registerPage(() => StuckPage, 'ACCOUNTS');
  open('HOME');
  open('ACCOUNTS');
  MobileErrorHandler.handleUncaught(new TypeError('x is undefined'));
  // The page before it stays current and the switch has ended, so the user can navigate again.
  expect([shell.navigation.getCurrentAnchor(), shell.navigation.switching]).toEqual(['HOME', false]);
});
