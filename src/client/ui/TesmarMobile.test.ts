/*
 * Checks where the start leads and when counts reach the badges. A test first stores the state of
 * the device, such as a server address, a waiting link or the card mode, then calls
 * `openFirstPage` and reads the anchor that navigation has reached. The counter test instead
 * changes the logged-in user while the requests are under way. Each test gets a new shell, fake
 * timers and a reset configuration, so the settings must be written inside the test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { Configuration } from '@/client/utils/store/Configuration';
import { MessagesApi } from '@/rest/api/messaging/MessagesApi';
import { NotificationsApi } from '@/rest/api/messaging/NotificationsApi';
import { NotificationHelper } from './notices/NotificationHelper';
import { TesmarMobile } from './TesmarMobile';
import { type OpenShell, openShell } from './testing/openShell';

let shell: OpenShell;

beforeEach(() => {
  vi.useFakeTimers();
  shell = openShell();
  Configuration.resetAll();
});

function setLink(url: string, user?: string): void {
  // The link is followed only if guests may confirm operations. Without this flag, the case that
  // expects CONFIRM_OPERATION would end at LOAD_GENERAL_DATA.
  Configuration.setMobileData({ dataForDeviceConfirmationApproval: { allowGuest: true } }, 'guestData');
  Configuration.setItem('customUrlScheme', url);
  Configuration.setItem('customUrlUser', user);
}

it.each([
  ['GUEST_CONFIGURATION', 'without a server', () => {}],
  ['LOAD_GENERAL_DATA', 'with a server', () => Configuration.setAppUrl('a', 'https://a')],
  [
    'CONFIRM_OPERATION',
    'with a link to a confirmation',
    () => {
      Configuration.setAppUrl('a', 'https://a');
      setLink('tesmar://confirm?id=7');
    },
  ],
  [
    'GUEST_CONFIGURATION',
    'with a link to a confirmation, but no server',
    () => setLink('tesmar://confirm?id=7'),
  ],
])('first opens %s %s', (anchor, _, prepare) => {
  prepare();
  TesmarMobile.openFirstPage();
  expect(shell.navigation.getCurrentAnchor()).toBe(anchor);
});

it('starts without following a link for another user, and shows a notice', () => {
  Configuration.setAppUrl('a', 'https://a');
  setLink('tesmar://confirm?id=7', '8');
  TesmarMobile.openFirstPage();
  expect(shell.navigation.getCurrentAnchor()).toBe('LOAD_GENERAL_DATA');
  vi.runAllTimers();
  const notice = document.querySelector('.pageNotificationContainer:not([hidden])');
  expect(notice?.textContent).toContain('GENERAL.error.navigation.invalidUser');
});

it('reads the card that started a point of sale before it opens the first page', () => {
  Configuration.setPosMode(true);
  Configuration.setAppUrl('a', 'https://a');
  Object.assign(window, { cardStart: true });
  const token = { challenge: 'c', tokenTypeId: 'card', tokenValue: '04' };
  // The mock never calls back, which holds the start at the point where the card is being read. It
  // takes effect because `openFirstPage` calls the method through the `TesmarMobile` object.
  const readStartCard = vi.spyOn(TesmarMobile, 'readStartCard').mockImplementation(() => {});
  TesmarMobile.openFirstPage();
  expect(shell.navigation.getCurrentAnchor()).toBeNull();
  // Answers in place of the card reader, using the callback that the start handed over. Only this
  // answer lets the first page open.
  readStartCard.mock.lastCall?.[0](token);
  expect(Configuration.cardStartData).toBe(token);
  expect(shell.navigation.getCurrentAnchor()).toBe('LOAD_GENERAL_DATA');
  Configuration.setPosMode(false);
});

it.each([
  ['shows', 'Dana', '12'],
  ["doesn't show", 'Ben', null],
])('%s %s the counts of new messages and notifications that Dana asked for', async (_, reader, badge) => {
  vi.spyOn(MessagesApi, 'messagesStatus').mockResolvedValue({ newMessages: 12 });
  vi.spyOn(NotificationsApi, 'notificationsStatus').mockResolvedValue({ newNotifications: 12 });
  const logIn = (id: string) => {
    const permissions = { notifications: { enable: true }, messages: { my: { view: true } } };
    Session.data = { user: { id }, permissions };
  };
  logIn('Dana');
  shell.navigation.open('HELP');
  vi.runAllTimers();
  // A count is requested only if the top panel shows its button on the current page, so
  // permissions, page and panel must be ready before the call.
  shell.layout.topPanel.online = true;
  TesmarMobile.refreshCounters();
  // Changes the user between request and answer. For Dana, a new session object with the same id
  // still counts as the asker, and the badge shows 12. For Ben, both answers are ignored.
  logIn(reader);
  // Moves the clock by nothing, but lets the resolved promises deliver their counts.
  await vi.advanceTimersByTimeAsync(0);
  expect(NotificationHelper.getBadge('MESSAGES')).toBe(badge);
  expect(NotificationHelper.getBadge('NOTIFICATIONS')).toBe(badge);
  // Ben's case expects no badge at all, so the 12 from Dana's case must not remain.
  NotificationHelper.setMessageCount(0);
  NotificationHelper.setNotificationCount(0);
});
