/*
 * Checks which buttons the top bar offers, by user, page and connection, and that badges follow
 * the counts in `NotificationHelper`. A function in `USERS` puts the configuration and the session
 * in the state of one user, and a row of `CASES` names that user. The shell is opened anew before
 * each test, and the configuration and the cart count are reset before the user is set up.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Session } from '@/client/model/Session';
import { TopBarButtonType } from '@/client/model/TopBarButtonType';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { DeviceActivationModeEnum } from '@/rest/model/enums';
import { type OpenShell, openShell } from '../testing/openShell';

let shell: OpenShell;

beforeEach(() => {
  vi.useFakeTimers();
  shell = openShell();
  Configuration.resetAll();
  // One of the users sets this count to 2, and the cart button depends on it being above 0.
  NotificationHelper.setShoppingCartCount(0);
});

const USERS = {
  guest: () => Configuration.setMobileData({ tesmarVersion: '4.17' }, 'guestData'),
  'guest of one bank'() {
    USERS.guest();
    // With a host URL in the options, the guest loses `CONFIGURATION`, whose rule wants that
    // property to be null.
    Object.assign(window, { options: { hostUrl: 'https://bank.example' } });
  },
  member() {
    const marketplace = { userWebshop: { purchase: true } };
    const permissions = {
      notifications: { enable: true },
      messages: { system: { view: true } },
      marketplace,
    };
    Session.data = { user: { id: '7' }, permissions };
    // The required activation makes `TRUSTED_DEVICE_ACTIVATION` a restricted page for the member,
    // which leaves only `LOGOUT` there.
    Configuration.setData({ tesmarVersion: '4.17', deviceActivationMode: DeviceActivationModeEnum.REQUIRED });
  },
  'member with a cart'() {
    USERS.member();
    NotificationHelper.setShoppingCartCount(2);
  },
  'point of sale': () => Configuration.setPosMode(true),
  'guest who may pay': () =>
    Configuration.setMobileData({ tesmarVersion: '4.17', allowQuickPayment: true }, 'guestData'),
  'guest who typed an address': () => Configuration.setAppUrl('a.example', 'https://a.example'),
};

/**
 * Buttons are named in the order of `TopBarButtonType`, not in that of the bar; an empty string
 * means none. A member on `ACCOUNTS` has only `BACK` when offline, since `LOGOUT` works offline
 * just for a till or on `LOAD_GENERAL_DATA`.
 */
const CASES: [user: keyof typeof USERS, anchor: MobilePageAnchor, online: boolean, buttons: string][] = [
  ['guest', 'LOGIN', false, 'CONFIGURATION'],
  ['guest', 'LOGIN', true, 'CONFIGURATION'],
  ['guest of one bank', 'LOGIN', true, ''],
  ['guest who may pay', 'LOGIN', true, 'CONFIGURATION SCAN_QR'],
  ['guest who may pay', 'LOGIN', false, 'CONFIGURATION'],
  ['guest', 'FORGOT_PASSWORD_REQUEST', true, 'BACK'],
  ['guest', 'CONFIRM_OPERATION', false, 'BACK'],
  ['guest', 'GUEST_CONFIGURATION', true, ''],
  ['guest who typed an address', 'GUEST_CONFIGURATION', true, 'LOGIN'],
  ['guest who typed an address', 'GUEST_CONFIGURATION', false, 'LOGIN'],
  ['member', 'HOME', true, 'LOGOUT CONFIGURATION NOTIFICATIONS MESSAGES'],
  ['member with a cart', 'HOME', true, 'LOGOUT CONFIGURATION SHOPPING_CART NOTIFICATIONS MESSAGES'],
  ['member with a cart', 'ACCOUNTS', true, 'BACK HOME LOGOUT NOTIFICATIONS MESSAGES'],
  ['member', 'ACCOUNTS', false, 'BACK'],
  ['member', 'PENDING_AGREEMENTS', true, 'LOGOUT'],
  ['member', 'CHANGE_EXPIRED_PASSWORD', true, 'LOGOUT'],
  ['member', 'TRUSTED_DEVICE_ACTIVATION', true, 'LOGOUT'],
  ['point of sale', 'LOAD_GENERAL_DATA', false, 'LOGOUT'],
  ['point of sale', 'RECEIVE_PAYMENT', true, 'BACK HOME LOGOUT'],
];

it.each(CASES)('a %s on %s (online: %s) has the buttons "%s"', (user, anchor, online, buttons) => {
  USERS[user]();
  const { topPanel } = shell.layout;
  topPanel.online = online;
  // Asks the rules and not the DOM, so that `SCAN_QR` is covered although the bar has no button
  // for it.
  const visible = Object.values(TopBarButtonType).filter((type) => topPanel.isButtonVisible(anchor, type));
  expect(visible.join(' ')).toBe(buttons);
});

it('shows counts as badges at once, and on the next page', () => {
  const button = shell.layout.topPanel.getButton('MESSAGES');
  NotificationHelper.setMessageCount(12);
  expect(button?.info).toBe('12');
  shell.navigation.open('ACCOUNTS');
  vi.runAllTimers();
  expect(button?.info).toBe('12');
  NotificationHelper.setMessageCount(0);
  expect(button?.info).toBe('');
});
