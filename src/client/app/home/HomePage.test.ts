/*
 * Opens the real home page in a test shell and checks its content reloads, its one-time warning
 * and the ways a card leads to a payment. Requests are recorded but not answered, so a test that
 * needs a response calls the recorded callback itself. Each test prepares session, configuration
 * and host first, because the page reads them while it is being created and shown. Then openHome
 * stores the user's data, opens the page and lets fake time pass.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { registerPage } from '@/client/ui/pageFactory';
import { type OpenShell, openShell } from '@/client/ui/testing/openShell';
import { PushNotifications } from '@/client/utils/push/PushNotifications';
import { Configuration } from '@/client/utils/store/Configuration';
import { NfcHelper } from '@/client/widgets/cards/NfcHelper';
import { host } from '@/host/HostLibrary';
import type { ApiCallback } from '@/rest/ApiCallback';
import { ApiClient } from '@/rest/ApiClient';
import type { UserData } from '@/rest/model/common/MobileData';
import { HomePage } from './HomePage';

/**
 * With no answer, a reload stays pending and the page keeps showing its indicator. That is why
 * 'Kept' is absent in the row that reloads.
 */
const send = vi.spyOn(ApiClient, 'sendRequest').mockImplementation(() => {});
// CustomHomePanel takes removeHandler from each registration, so the stub has to return an object
// that has one.
vi.spyOn(PushNotifications, 'addHandler').mockReturnValue({ removeHandler() {} });
let shell: OpenShell;

beforeEach(() => {
  vi.useFakeTimers();
  send.mockClear();
  shell = openShell();
  Configuration.resetAll();
  registerPage(() => HomePage, 'HOME');
  Session.data = { user: { id: '7' }, permissions: { banking: { payments: { pos: true } } } };
});

/**
 * The async variant also lets promise callbacks run between timers, which the page's chained
 * loading needs.
 */
const settle = () => vi.advanceTimersByTimeAsync(1000);

function openHome(data: UserData) {
  Configuration.setData({ tesmarVersion: '4.17', ...data });
  shell.navigation.open('HOME');
  return settle();
}

it.each<[UserData, reloads: boolean]>([
  [{ reloadHomePage: true }, false],
  [{ homePage: { content: 'Kept' }, updateHomeOnEvents: [] }, false],
  [{ homePage: { content: 'Kept' }, updateHomeOnEvents: ['newMessage'] }, true],
])('with the data %o reloads the content of the home page: %s', async (data, reloads) => {
  await openHome(data);
  expect(send.mock.calls.length > 0).toBe(reloads);
  expect(shell.navigation.getCurrentPage()?.getRefreshCommand() !== null).toBe(reloads);
  expect(document.body.textContent?.includes('Kept')).toBe(data.homePage !== undefined && !reloads);
});

it('drops a late response when the data of another user have been loaded meanwhile', async () => {
  await openHome({ homePage: { content: 'Kept' }, reloadHomePage: true });
  // The panel compares the data object from before the request with the current one by identity.
  // Storing new data replaces that object, so the late answer must be ignored.
  const others = Configuration.setData({ nameOfUser: 'Ben' });
  const callback: ApiCallback<unknown> | undefined = send.mock.lastCall?.[0].callback;
  callback?.onSuccess({ homePage: { content: 'Secret' } });
  await settle();
  expect(Configuration.getDataForUser()).toBe(others);
  expect(document.body.textContent).not.toContain('Secret');
});

it('warns once that the account was not linked, but not while a link opens another page', async () => {
  const getWarning = () =>
    document.querySelector('.pageNotificationContainer:not([hidden]) .warningNotification');
  // The reason is cleared only when the page gets as far as warning. The first opening follows the
  // link and keeps it, the second shows and clears it, and the third finds null.
  Session.identityProviderNotLinkReason = 'userDisabled';
  localStorage.setItem('customUrlScheme', 'tesmar://help');
  await openHome({});
  expect([shell.navigation.getCurrentAnchor(), getWarning()]).toEqual(['HELP', null]);
  await openHome({});
  expect(getWarning()).not.toBeNull();
  await openHome({});
  expect(getWarning()).toBeNull();
});

it("starts a payment when a customer's card is read", async () => {
  Object.assign(host, { isMobile: true, cardStart: false });
  const token = { challenge: 'c', tokenTypeId: '1', tokenValue: 'ab' };
  vi.spyOn(NfcHelper.prototype, 'startExternalAuthentication').mockResolvedValue(token);
  await openHome({ canReceiveFromNfcTag: true });
  await expect.poll(() => shell.navigation.getCurrentAnchor()).toBe('RECEIVE_PAYMENT');
  expect([Configuration.cardStartData, host.cardStart]).toEqual([token, true]);
});

// These data lack canReceiveFromNfcTag, so waiting for a card would end at once. Only the direct
// path, which needs both cardStart and the point of sale mode, can open the payment here.
it('opens the payment for the card that started a point of sale, also after its data have loaded', async () => {
  const auth = Session.data ?? {};
  Session.data = null;
  Configuration.setPosMode(true);
  Object.assign(host, { isMobile: true, cardStart: true });
  Configuration.setPosMode(true);
  await openHome({ auth });
  expect([shell.navigation.getPreviousAnchor(), shell.navigation.getCurrentAnchor()]).toEqual([
    'HOME',
    'RECEIVE_PAYMENT',
  ]);
});
