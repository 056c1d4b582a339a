/*
 * Checks which page opens first after a login, using the real layout and navigation from
 * `openShell`. Each test stores the server's data, calls `routeAfterLogin` and reads the outcome
 * from the main panel or the navigation. Session and configuration are shared by the whole module,
 * so they are reset before each test. The fake timers must run before the panel shows the opened
 * page.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Session } from '@/client/model/Session';
import { Configuration } from '@/client/utils/store/Configuration';
import type { UserData } from '@/rest/model/common/MobileData';
import { DeviceActivationModeEnum as Mode } from '@/rest/model/enums';
import { routeAfterLogin } from './routeAfterLogin';
import { type OpenShell, openShell } from './testing/openShell';

let shell: OpenShell;

beforeEach(() => {
  vi.useFakeTimers();
  shell = openShell();
  Configuration.resetAll();
});

interface Start {
  readonly data?: UserData;
  readonly isPos?: boolean;
  readonly toHome?: boolean;
  readonly isActivated?: boolean;
}

/**
 * Agreements are checked before the password, so with both flags the agreements page must win.
 */
const both = { pendingAgreements: true, expiredPassword: true };
const pin = { pinInput: { maxLength: 4 } };

/**
 * `toHome` skips offers but not demands: with `both` it still opens the agreements, while a PIN
 * prompt of 5 then gives the home page. Mode REQUIRED holds the agreements back, so the activation
 * page comes first, or the home page with `toHome`.
 */
const CASES: [anchor: MobilePageAnchor, start: Start][] = [
  ['HOME', {}],
  ['PENDING_AGREEMENTS', { data: { auth: both } }],
  ['CHANGE_EXPIRED_PASSWORD', { data: { auth: { expiredPassword: true } } }],
  ['PENDING_AGREEMENTS', { data: { auth: both }, toHome: true }],
  ['PIN_CONFIGURATION', { data: { auth: pin, pinPrompt: 5 } }],
  ['HOME', { data: { auth: pin, pinPrompt: 5 }, toHome: true }],
  ['HOME', { data: { auth: pin, pinPrompt: 0 } }],
  ['TRUSTED_DEVICE_ACTIVATION', { data: { trustedDevicePrompt: 5 } }],
  ['HOME', { data: { trustedDevicePrompt: 5 }, isActivated: true }],
  ['HOME', { data: { trustedDevicePrompt: 5, deviceActivationMode: Mode.DISABLED } }],
  ['TRUSTED_DEVICE_ACTIVATION', { data: { auth: both, deviceActivationMode: Mode.REQUIRED } }],
  ['HOME', { data: { auth: both, deviceActivationMode: Mode.REQUIRED }, toHome: true }],
  ['HOME', { data: { auth: pin, pinPrompt: 5, trustedDevicePrompt: 5 }, isPos: true }],
  ['INFORMATION', { data: { auth: { expiredPassword: true } }, isPos: true }],
];

it.each(CASES)('first opens %s for %j', (anchor, { data, isPos = false, toHome = false, isActivated }) => {
  const user = { id: '7' };
  if (isPos) Configuration.setPosMode(true);
  else Session.data = { user, ...data?.auth };
  // `data` may override the default mode. Its `auth` would replace the whole object, so `auth` is
  // merged last to keep the user in it.
  Configuration.setData({
    tesmarVersion: '4.17',
    deviceActivationMode: Mode.OPTIONAL,
    ...data,
    auth: { user, ...data?.auth },
  });
  if (isActivated) Configuration.setDeviceActivation({ key: 'k' });
  routeAfterLogin(toHome);
  vi.runAllTimers();
  const page = shell.layout.mainPanel.currentPage;
  expect(page?.anchor).toBe(anchor);
  expect(page?.parameters.getBoolean('wizard')).toBe(true);
  const notice = document.querySelector('.pageNotificationContainer:not([hidden])')?.textContent ?? '';
  // Checked in both directions: the notice must accompany the information page and be absent from
  // the others.
  expect(notice.includes('LOGIN.error.expiredPassword.POS')).toBe(anchor === 'INFORMATION');
});

it('shows the welcome page to guests while the device knows no user', () => {
  Configuration.setMobileData({ welcomePage: {} }, 'guestData');
  routeAfterLogin(false);
  expect(shell.navigation.getCurrentAnchor()).toBe('WELCOME');
  // The welcome page is still in the guest data, but a stored user now outweighs it.
  Configuration.setCurrentUser('7');
  Configuration.setPrincipal('ann', null);
  routeAfterLogin(false);
  expect(shell.navigation.getCurrentAnchor()).toBe('LOGIN');
});

it("shows the notice that was held until the server's data were loaded", () => {
  const { notificationPanel } = shell.layout.mainPanel;
  notificationPanel.held = true;
  notificationPanel.setContent('Partly compatible', 'info');
  notificationPanel.held = false;
  routeAfterLogin(false);
  vi.runAllTimers();
  expect(notificationPanel.isVisible()).toBe(true);
});
