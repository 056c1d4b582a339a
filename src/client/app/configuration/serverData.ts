/*
 * Loads what the application needs from the server for guests, members and points of sale, and
 * puts it into `Configuration`. The main answer comes first, is completed from the kept data and
 * stored; theme, language, countries and other extras then load side by side, because they depend
 * on it. Waits on the server go through the caller's `step`, which decides whether an answer is
 * still wanted. Failures of dispensable data are turned into null, while a failure of the main
 * answer reaches the caller.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import { NotificationHelper } from '@/client/ui/NotificationHelper';
import { getLocale, getPinIdQuery } from '@/client/utils/compatibility/login';
import { MobileModelHelper } from '@/client/utils/entities/MobileModelHelper';
import { PushMessaging } from '@/client/utils/push/PushMessaging';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import type { MobileDataKind } from '@/client/utils/store/mobileData';
import { ThemeHelper } from '@/client/utils/ThemeHelper';
import { applyLanguage } from '@/client/utils/text/TranslationHelper';
import { host } from '@/host/HostLibrary';
import { AccountsApi } from '@/rest/api/AccountsApi';
import { AddressesApi } from '@/rest/api/AddressesApi';
import { AuthApi } from '@/rest/api/AuthApi';
import { MobileApi } from '@/rest/api/MobileApi';
import { ask } from '@/rest/ask';
import { ContentHelper } from '@/rest/ContentHelper';
import type { Auth } from '@/rest/model/access/Auth';
import type { Account } from '@/rest/model/banking/Account';
import type { GuestData, Theme, UserData } from '@/rest/model/common/MobileData';
import { DateTime } from '@/rest/model/json/DateTime';
import type { Country } from '@/rest/model/users/Country';
import { isBlank } from '@/utils/MobileUtils';
import { fillFromKept } from './fillFromKept';
import { listenToServer } from './listenToServer';

/** Waits for an answer as long as somebody still wants it: a late one changes nothing. */
export type Step = <T>(answer: Promise<T>) => Promise<T>;

/** The first page doesn't wait any longer for the picture of the login page, in ms. */
const PICTURE_WAIT = 3000;

export async function loadGuestData(step: Step): Promise<void> {
  PushMessaging.initialize();
  const kept = Configuration.getGuestData() ?? {};
  // The kept theme is applied before the server is asked, so the page needn't wait for the answer
  // to get its look.
  if (kept.theme) ThemeHelper.applyTheme(kept.theme);
  const parameters = MobileModelHelper.getDataForGuestParams(kept);
  const query = getPinIdQuery(parameters);
  const answer = await step(
    ask<GuestData | null>((callback) => MobileApi.getMobileDataForGuest(parameters, query, callback)),
  );
  // From here on `data` is the completed and stored form, not the bare answer, so parts that come
  // from the kept data count as well.
  const data = keep(answer ?? {}, 'guestData', kept);
  for (const item of [data.header, data.footer]) {
    if (item?.content) host.preloadContent(item.content);
  }
  // Another server's theme may still stand.
  if (!data.theme) host.writeCss('', host.STYLE_ID, true);
  // The themes are compared by reference: if the kept object itself was taken over, it isn't
  // applied a second time. One rejected part rejects the whole, but a failing guest authentication
  // or country list can't do so, as both requests go through `orNull`.
  await Promise.all([
    step(data.theme && data.theme !== kept.theme ? ThemeHelper.applyTheme(data.theme) : Promise.resolve()),
    step(loadLoginPicture(data.theme)),
    loadGuestAuth(step),
    loadLanguage(true, data, step),
    loadCountries(step),
  ]);
}

export async function loadMemberData(step: Step): Promise<void> {
  const data = await loadUserData('userData', Configuration.getUserData(), step);
  // The session data is set before the accounts and the look are loaded below.
  if (data.auth) LoggedUser.setSessionData(data.auth);
  NotificationHelper.setMessageCount(data.messagesStatus?.newMessages ?? 0);
  NotificationHelper.setNotificationCount(data.notificationsStatus?.newNotifications ?? 0);
  NotificationHelper.setShoppingCartCount(data.shoppingCartWebShopCount ?? 0);
  const time = DateTime.parse(data.currentClientTime);
  if (time) Configuration.recordLogin(time);
  listenToServer();
  await Promise.all([loadAccounts(data, step), showUserData(data, step)]);
}

export async function loadPointOfSaleData(step: Step): Promise<void> {
  const data = await loadUserData('posData', Configuration.getPosData(), step);
  if (data.auth) Configuration.fillRememberedUserId(data.auth);
  // An answer without a user clears the current user instead of leaving the former one in place.
  Configuration.setCurrentUser(data.auth?.user?.id ?? null);
  await showUserData(data, step);
}

async function loadUserData(
  kind: 'userData' | 'posData',
  kept: UserData | null,
  step: Step,
): Promise<UserData> {
  // The request is derived from the kept data of the same kind, and `keep` later completes the
  // answer from that same data.
  const parameters = MobileModelHelper.getDataForUserParams(kept ?? {});
  const answer = await step(
    ask<UserData | null>((callback) => MobileApi.getMobileDataForUser(parameters, callback)),
  );
  return keep(answer ?? {}, kind, kept);
}

async function showUserData(data: UserData, step: Step): Promise<void> {
  await Promise.all([
    step(data.theme ? ThemeHelper.applyTheme(data.theme) : Promise.resolve()),
    loadLanguage(false, data, step),
    loadCountries(step),
  ]);
}

function keep<T extends UserData | GuestData>(answer: T, kind: MobileDataKind, kept: T | null): T {
  return Configuration.setMobileData(fillFromKept(answer, kind, kept), kind);
}

/** Fetched ahead, so that the login page doesn't come up without it. */
function loadLoginPicture(theme: Theme | undefined): Promise<void> {
  const hasPicture =
    !Configuration.isPropertyOn(Property.USE_BUILTIN_IMAGE) &&
    isBlank(theme?.content) &&
    theme?.definitions?.includes('@show-login-image: true;');
  const address = hasPicture ? ContentHelper.getLoginBackgroundUrl() : null;
  Configuration.loginImageUrl = address;
  // Whichever comes first settles the promise, and the later call has no effect. A picture that is
  // there after 800 ms ends the wait then; one that never arrives ends it after 3000 ms. The
  // promise has no way to reject on a failed picture.
  return new Promise((resolve) => {
    if (!address) return resolve();
    ThemeHelper.preloadImage(address, () => resolve());
    setTimeout(resolve, PICTURE_WAIT);
  });
}

async function loadGuestAuth(step: Step): Promise<void> {
  const auth = await step(orNull(ask<Auth | null>((callback) => AuthApi.getAuth({}, callback))));
  // After a failed request the guest authentication stored before stays as it is.
  if (auth) Configuration.setGuestAuth(auth);
}

async function loadLanguage(isGuest: boolean, data: UserData | GuestData, step: Step): Promise<void> {
  // `getLocale` and `applyLanguage` report through callbacks, so each is wrapped in a promise.
  // Without a locale the current language stays.
  const locale = await step(new Promise<string | null>((resolve) => getLocale(isGuest, data, resolve)));
  if (locale) await step(new Promise<void>((resolve) => applyLanguage(locale, resolve)));
}

async function loadCountries(step: Step): Promise<void> {
  // A filled list is never fetched again here, so loading member data after guest data costs no
  // second request.
  if (Configuration.getCountries().length > 0) return;
  const countries = await step(
    orNull(ask<Country[]>((callback) => AddressesApi.getAddressesCountries(callback))),
  );
  if (countries) Configuration.storeCountries(countries);
}

async function loadAccounts({ auth }: UserData, step: Step): Promise<void> {
  const accounts = auth?.permissions?.banking?.accounts;
  // With an expired password, pending agreements or no accounts in the permissions, the request is
  // left out and `Configuration.accounts` stays untouched.
  if (auth?.expiredPassword || auth?.pendingAgreements || !Array.isArray(accounts) || !accounts.length)
    return;
  const own = await step(
    orNull(ask<Account[]>((callback) => AccountsApi.listAccountsByOwner({ owner: 'self' }, callback))),
  );
  if (own) Configuration.accounts = own;
}

/** For what the application can do without. */
function orNull<T>(answer: Promise<T>): Promise<T | null> {
  // Callers put this inside `step`, so only a failed request becomes null. If `step` itself
  // rejects, that still gets through.
  return answer.catch(() => null);
}
