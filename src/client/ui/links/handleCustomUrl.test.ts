/*
 * Stores links the way the phone would, lets handleCustomUrl() process them, and checks which page
 * opens, which notice shows and whether the link still waits. The helper follow() does this in one
 * step and returns the result as text, with an empty string for a link that opens nothing. A user
 * has a session only if logIn() runs before the link is handled. The last tests call
 * parseParameters() directly.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { registerPage } from '../pageFactory';
import { type OpenShell, openShell } from '../testing/openShell';
import { PlainPage } from '../testing/PlainPage';
import { handleCustomUrl } from './handleCustomUrl';
import { parseParameters } from './parseParameters';

let shell: OpenShell;
const opened = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  shell = openShell();
  Configuration.setPosMode(false);
  // Without this, isTooEarly() would keep a guest's link to a page such as the registration
  // waiting for the server's data.
  Configuration.isReadyForGuests = true;
  opened.mockClear();
  Object.assign(window, { openURL: opened });
});

/** Follows a link, and returns the anchor and the parameters of the page that it opens, as text. */
function follow(link: string, { isInside = false, user = '' } = {}): string {
  shell.navigation.open(Actor.current.kind !== 'guest' ? 'HOME' : 'LOGIN');
  // This page marks that nothing has happened: if it is still on screen after the link, the result
  // is empty.
  shell.navigation.open('INFORMATION');
  host.setWaitingLink({ url: link, userId: user, isInside });
  handleCustomUrl();
  const page = shell.layout.mainPanel.currentPage;
  if (page?.anchor === 'INFORMATION') return '';
  const query = page?.parameters.toQueryString();
  // Decoding makes the expected texts readable but ambiguous: in "a=2&b=x&y=z 1", the second "&"
  // belongs to the value of b.
  return `${page?.anchor}${query ? ` ${decodeURIComponent(query)}` : ''}`;
}

const getNotice = () => document.querySelector('.pageNotificationContainer:not([hidden])')?.textContent ?? '';
const logIn = () => Object.assign(Session, { data: { user: { id: '7' } } });

// "pay/ABC" is a payment by its path, but has neither "?" nor "pay/#/", so no parameters are read.
// "https:/" with one slash is no scheme for splitLink(), so that row isn't opened as a web link. A
// payment with "to" but no ticket gets the whole link as "url".
it.each([
  ['tesmar://accounts', 'ACCOUNTS'],
  ['tesmar://ACCOUNT_DETAILS?id=3', 'ACCOUNT_DETAILS id=3'],
  ['tesmar://accounts?a', 'ACCOUNTS'],
  ['tesmar://accounts?a=1&a=2&b=x%26y%3Dz+1&c=100%', 'ACCOUNTS a=2&b=x&y=z 1&c=100%'],
  ['tesmar://pay?ticket=ABC=', 'MAKE_PAYMENT ticket=ABC='],
  ['tesmar://pay/#/ticket=ABC', 'MAKE_PAYMENT ticket=ABC'],
  ['tesmar://pay/ABC', 'MAKE_PAYMENT'],
  ['tesmar://pay?to=shop&amount=10', 'MAKE_PAYMENT url=tesmar://pay?to=shop&amount=10'],
  ['https://bank.example/pay?ticket=ABC', 'MAKE_PAYMENT ticket=ABC'],
  ['tesmar://confirm?id=7&to=ticket', 'CONFIRM_OPERATION url=tesmar://confirm?id=7&to=ticket'],
  ['tesmar://runOperation?id=5&amount=3', 'RUN_CUSTOM_OPERATION id=5&_mobileOpParam_amount=3'],
  ['pay?x=://messages', 'MAKE_PAYMENT x=://messages'],
  ['https:/evil.example/pay?x=://y', 'MAKE_PAYMENT x=://y'],
  ['tesmar://notifications?entityType=transfer&entityId=42', 'NOTIFICATIONS entityType=transfer&entityId=42'],
  ['tesmar://nowhere?a=1', ''],
  // Several pages handle this command, and none of them is on screen.
  ['tesmar://identityProviderLogin?result=1', ''],
])('%s opens %j', (link, page) => {
  logIn();
  expect(follow(link)).toBe(page);
  expect(Configuration.getItem('customUrlScheme')).toBeNull();
  expect(getNotice()).toBe('');
  expect(opened).not.toHaveBeenCalled();
});

it('opens web links outside the application', () => {
  expect(follow('https://bank.example/help?a=1')).toBe('');
  expect(opened).toHaveBeenCalledWith('https://bank.example/help?a=1');
  expect(Configuration.getItem('customUrlScheme')).toBeNull();
});

it('opens pages that act at once only by links from inside the application', () => {
  logIn();
  for (const anchor of ['CONFIRM_PAYMENT', 'NFC_FORMAT', 'LOAD_GENERAL_DATA', 'DISABLE_TRUSTED_DEVICE']) {
    expect(follow(`tesmar://${anchor}`)).toBe('');
    expect(getNotice()).toContain('GENERAL.error.navigation.invalidPage');
    expect(follow(`tesmar://${anchor}`, { isInside: true })).toBe(anchor);
  }
  // A link can't claim to come from inside: handleCustomUrl() overwrites this parameter after
  // parsing.
  follow('tesmar://accounts?isFromOutside=false');
  expect(shell.layout.mainPanel.currentPage?.parameters.isFromOutside).toBe(true);
});

it('refuses links for another user or another mode', () => {
  logIn();
  expect(follow('tesmar://accounts', { user: '8' })).toBe('');
  expect(getNotice()).toContain('invalidUser');
  expect(follow('tesmar://accounts', { user: '7' })).toBe('ACCOUNTS');
  expect(follow('tesmar://transactions')).toBe('');
  expect(getNotice()).toContain('invalidAppMode');
});

it("keeps a guest's link until the login, unless guests may open its page", () => {
  expect(follow('tesmar://register?group=1')).toBe('PUBLIC_INITIAL_GROUP_SELECT group=1');
  expect(follow('tesmar://confirm?id=7')).toBe('CONFIRM_OPERATION url=tesmar://confirm?id=7');
  // The page needs a session that the guest lacks, so no branch of handleCustomUrl() applies and
  // the link stays stored without a notice.
  expect(follow('tesmar://accounts')).toBe('');
  expect(Configuration.getItem('customUrlScheme')).toBe('tesmar://accounts');
  logIn();
  shell.navigation.open('HOME');
  handleCustomUrl();
  expect(shell.navigation.getCurrentAnchor()).toBe('ACCOUNTS');
});

// Payments wait at most 3,600,000 ms: 59 minutes are 3,540,000 ms, so the link is followed, but 61
// are 3,660,000 ms, so it is dropped and HOME stays. The last row shows that other links outlive
// 30 days.
it.each([
  ['tesmar://pay?to=shop&amount=10', 59, 'MAKE_PAYMENT'],
  ['tesmar://pay?to=shop&amount=10', 61, 'HOME'],
  ['tesmar://accounts', 30 * 24 * 60, 'ACCOUNTS'],
])('after a login, follows %s, on which a guest tapped %i minutes ago, to %s', (link, minutes, page) => {
  expect(follow(link)).toBe('');
  // A login at an identity provider comes between.
  host.setWaitingLink({ url: 'tesmar://identityProviderLogin?result=1', userId: null, isInside: false });
  vi.setSystemTime(Date.now() + minutes * 60_000);
  // The first link must come back with its original time, or the row with 61 minutes would open
  // the payment.
  host.restoreCustomURLBackup();
  logIn();
  shell.navigation.open('HOME');
  handleCustomUrl();
  expect(shell.navigation.getCurrentAnchor()).toBe(page);
  expect(host.getWaitingLink()).toBeNull();
});

it('opens the entity of a notification at a point of sale, and asks before it logs out', () => {
  Configuration.setPosMode(true);
  expect(follow('tesmar://notifications?entityType=transfer&entityId=42')).toBe('TRANSFER_DETAILS id=42');
  expect(follow('tesmar://confirm?id=7')).toContain('CONFIRM_OPERATION');
  expect(follow('tesmar://receive')).toBe('RECEIVE_PAYMENT');

  const link = 'tesmar://quickPayment?id=7';
  const answer = (index: number) =>
    document.querySelectorAll<HTMLElement>('.popupContent button')[index]?.click();
  // Both ways of declining leave no link behind, because handleCustomUrl() clears it before it
  // asks.
  for (const decline of [() => answer(1), () => shell.navigation.runBackAction()]) {
    expect(follow(link)).toBe('');
    decline();
    expect(Configuration.isPosMode()).toBe(true);
    expect(Configuration.getItem('customUrlScheme')).toBeNull();
  }
  follow(link);
  answer(0);
  expect(Configuration.isPosMode()).toBe(false);
  expect(Configuration.getItem('customUrlScheme')).toBe(link);
});

// Several pages share this command, and findAnchor() chooses LOGIN because it is on screen. The
// action that handleUrl() returns then runs instead of a navigation, so the page object stays the
// same.
it('lets the page on screen handle a link', () => {
  const action = vi.fn();
  class LoginPage extends PlainPage {
    override handleUrl = (command: string) => (command === 'identityProviderLogin' ? action : null);
  }
  registerPage(() => LoginPage, 'LOGIN');
  shell.navigation.open('LOGIN');
  const page = shell.navigation.getCurrentPage();
  Configuration.setItem('customUrlScheme', 'tesmar://identityProviderLogin?result=1');
  handleCustomUrl();
  expect(action).toHaveBeenCalledOnce();
  expect(shell.navigation.getCurrentPage()).toBe(page);
});

it('reads the parameters of scanned addresses', () => {
  const read = (link: string) => Object.fromEntries(parseParameters(link));
  expect(read('https://bank.example/pay/confirm?id=7&b=c?d')).toEqual({ id: '7', b: 'c?d' });
  expect(read('https://bank.example/pay/to=shop&amount=1')).toEqual({ to: 'shop', amount: '1' });
  // An "=" comes after "pay/#/" and before the "?", so the parameters start there and the "?"
  // belongs to the value.
  expect(read('https://bank.example/pay/#/to=shop?amount=1')).toEqual({ to: 'shop?amount=1' });
  expect(read('a=%C3%A4-%ff&b=')).toEqual({ a: 'ä-%ff', b: '' });
});

// The path repeats "pay/" 50,000 times, so a search that starts over at each of them would exceed
// the timeout.
it('reads a long link without delay', { timeout: 2000 }, () => {
  const link = `tesmar://pay/#/${'pay/'.repeat(50_000)}`;
  expect([...parseParameters(`${link}?to=shop`)]).toEqual([['to', 'shop']]);
  // Without "?" and "=", the whole link counts as one name with an empty value.
  expect(parseParameters(link).size).toBe(1);
});
