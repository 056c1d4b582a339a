/*
 * Drives the confirmation page for received payments through its buttons and password field, with
 * the server call replaced by a mock. Each test sets up the answer of `receivePayment`, opens the
 * page with `receive`, taps Next, and then submits the password with `confirm`. The assertions
 * compare the requests that reached the mock and what the user sees. The shell in `app` and the
 * mock are shared, so both are renewed before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Parameters } from '@/client/model/Parameters';
import { registerPage } from '@/client/ui/pageFactory';
import { type OpenShell, openShell } from '@/client/ui/testing/openShell';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import type { TokenData } from '@/client/utils/device/cardSteps';
import { Configuration } from '@/client/utils/store/Configuration';
import { NfcHelper } from '@/client/widgets/cards/NfcHelper';
import { host } from '@/host/HostLibrary';
import { PosApi } from '@/rest/api/banking/PosApi';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import { ServerMobileRestException } from '@/rest/model/errors/exceptions';
import { readBundle } from '../../../../../scripts/keys.mjs';
import { paymentToConfirm } from '../paymentToConfirm';
import { ConfirmPaymentPage } from './ConfirmPaymentPage';

// Vitest moves this call above the imports, so the page gets the fake too. The fake has only
// `receivePayment`: a test that needs another call of this API must add it here.
vi.mock('@/rest/api/banking/PosApi', () => ({ PosApi: { receivePayment: vi.fn() } }));
const receivePayment = vi.mocked(PosApi.receivePayment);

const preview: PaymentPreview = {
  payment: { subject: 'previewed', amount: '5.00' },
  totalAmount: '5.00',
  fromAccount: { user: { display: 'Ben' } },
  toAccount: { kind: 'system', type: { name: 'Fund' } },
  confirmationPasswordInput: {
    passwordType: { id: '1', name: 'Secret', inputMethod: 'textBox', mode: 'manual' },
    allowedCredentials: ['password'],
    activeCredentials: ['password'],
  },
};

let app: OpenShell;

beforeEach(() => {
  vi.restoreAllMocks();
  // Tests count the calls, so neither calls nor answers may carry over from the test before.
  receivePayment.mockReset();
  app = openShell();
  // The real texts are needed, because the tests find buttons and messages by their wording.
  Object.assign(host, { keys: readBundle().texts, refresh() {} });
  Configuration.setMobileData({ tesmarVersion: '4.16' }, 'guestData');
  // The page derives from this anchor that a payment is received, so the tests must open it under
  // this name.
  registerPage(() => ConfirmPaymentPage, 'CONFIRM_RECEIVE_PAYMENT');
});

/**
 * A timer fires after the pending promise callbacks have run, so the page has reacted to a
 * resolved mock by then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const shownText = () => document.body.textContent;

/**
 * The text must match exactly. If no button has it, nothing is clicked and no error is thrown: the
 * test fails only at a later assertion.
 */
function tap(text: string): void {
  [...document.querySelectorAll('button')].find((button) => button.textContent === text)?.click();
}

async function receive(shown: PaymentPreview, parameters: Parameters | null = null): Promise<void> {
  // Must come before the page opens, as the page takes the payment over while it builds its
  // widget.
  paymentToConfirm.give({ preview: shown, currency: { decimalDigits: 2 }, payer: { id: '7' } });
  app.navigation.open('CONFIRM_RECEIVE_PAYMENT', parameters);
  await expect.poll(() => app.navigation.switching).toBe(false);
}

async function confirm(): Promise<void> {
  const input = document.querySelector<HTMLInputElement>('input[type=password]');
  if (input) input.value = '1234';
  // After a submit, the form accepts another one only once it has been touched.
  input?.dispatchEvent(new Event('pointerdown', { bubbles: true }));
  tap('Confirm');
  await settle();
}

test('receives a payment, and never stores the credential of the payer', async () => {
  const store = vi.spyOn(FingerprintHelper, 'storePassword');
  vi.spyOn(Configuration, 'getUserPrintSettings').mockReturnValue({ autoPrintOnReceive: true });
  receivePayment.mockResolvedValue({ id: '9' });
  await receive(preview);
  expect(document.querySelector('.detailsHead')?.textContent).toMatch(/Receive 5.00 from:.*Ben/);
  tap('Next');
  await confirm();
  expect(receivePayment.mock.calls.map(([request]) => request)).toEqual([
    { performPayment: { subject: '7', amount: '5.00', nfcChallence: null }, confirmationPassword: '1234' },
  ]);
  // The password was typed by the payer on somebody else's device.
  expect(store).not.toHaveBeenCalled();
  expect(app.navigation.getCurrentPage()?.parameters.toQueryString()).toBe(
    'id=9&paymentMode=RECEIVE&print=true',
  );
});

test('reads the card again if its challenge has expired, and pays once however often the user confirms', async () => {
  // The executor of the promise below runs at once and puts the real resolver here, so the test
  // decides when the card is held to the device.
  let holdCard: (token: TokenData) => void = () => {};
  vi.spyOn(NfcHelper, 'isExpired').mockReturnValueOnce(true);
  const read = vi.spyOn(NfcHelper.prototype, 'startExternalAuthentication').mockReturnValue(
    new Promise((resolve) => {
      holdCard = resolve;
    }),
  );
  receivePayment.mockRejectedValue(new ServerMobileRestException(403, { code: 'invalidPassword' }));
  await receive(preview, Parameters.of({ nfcChallenge: 'old' }));
  tap('Next');
  await confirm();
  await confirm();
  expect(shownText()).toContain('tap the NFC card again');
  // The first confirmation found the challenge expired and waits for the card. The second one
  // returns early because of that wait, hence one reading and no payment so far.
  expect([read.mock.calls.length, receivePayment.mock.calls.length]).toEqual([1, 0]);
  holdCard({ challenge: 'new', tokenTypeId: '1', tokenValue: 'card' });
  await settle();
  expect(receivePayment.mock.calls.map(([request]) => request.performPayment.nfcChallence)).toEqual(['new']);
  expect(shownText()).toContain('Invalid credentials. Please restart the payment.');
});
