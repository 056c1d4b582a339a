/*
 * Fetches the server's data for a guest, a member or a till and spreads them over the stored
 * configuration, the theme, the language and the counters. Each loader passes its answer through
 * keep, which completes it with stored parts, and works with the merged result from then on.
 * Requests go through the waiter of the caller, which decides whether an answer still counts. The
 * accounts, the countries and the guest's auth data are optional: if their requests fail, loading
 * goes on without them.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { noteLoginQuestion } from '@/client/utils/access/loginAnswer';
import { getLocale, getPinIdQuery } from '@/client/utils/compatibility/login';
import { MobileModelHelper } from '@/client/utils/entities/MobileModelHelper';
import { FirebaseHandlerImpl } from '@/client/utils/push/FirebaseHandlerImpl';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import type { MobileDataKind } from '@/client/utils/store/mobileData';
import { ThemeHelper } from '@/client/utils/ThemeHelper';
import type { Turn } from '@/client/utils/Turn';
import { applyLanguage } from '@/client/utils/text/TranslationHelper';
import { host } from '@/host/HostLibrary';
import { AuthApi } from '@/rest/api/access/AuthApi';
import { AccountsApi } from '@/rest/api/banking/AccountsApi';
import { MobileApi } from '@/rest/api/common/MobileApi';
import { requireOwn } from '@/rest/api/operations';
import { AddressesApi } from '@/rest/api/users/AddressesApi';
import { getLoginBackgroundUrl } from '@/rest/files/themeImages';
import type { GuestData, Theme, UserData } from '@/rest/model/common/MobileData';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import { isBlank } from '@/utils/MobileUtils';
import { neverSettles } from '@/utils/neverSettles';
import { fillFromKept } from './fillFromKept';
import { followServerClock } from './followServerClock';
import { listenToServer } from './listenToServer';
import { tellPresence } from './tellPresence';

/** How long the first page waits for the picture of the login page, in ms. */
const PICTURE_WAIT = 3000;

/** The server's data have at least one of these properties. */
const OWN_MEMBERS: readonly (keyof (GuestData & UserData))[] = ['tesmarVersion', 'dataForLogin', 'auth'];

/** The turn of the page that loads the data, or a till in the background. */
type Waiter = Pick<Turn, 'load' | 'wait'>;

export async function loadGuestData(turn: Turn): Promise<void> {
  // Stays false if a step before the last line throws.
  Configuration.isReadyForGuests = false;
  FirebaseHandlerImpl.initialize();
  const kept = Configuration.getGuestData() ?? {};
  const parameters = MobileModelHelper.getDataForGuestParams(kept);
  const question = turn.load(MobileApi.getMobileDataForGuest, {
    ...parameters,
    extraQuery: getPinIdQuery(parameters),
  });
  if (kept.theme) ThemeHelper.applyTheme(kept.theme);
  // Both requests run at the same time, and an error is shown only after both have ended.
  await Promise.allSettled([question, loadGuestAuth(turn)]);
  // The promise has settled by now, but allSettled hides its error: this await throws it, before
  // any of the answer is stored.
  const answer = await question;
  const data = keep(answer, 'guestData', kept);
  noteLoginQuestion(data.dataForLogin, parameters);
  for (const item of [data.header, data.footer]) {
    if (item?.content) ScriptBridge.preloadContent(item.content);
  }
  // If this server has no theme, remove that of a server which the application used before.
  if (!data.theme) ScriptBridge.writeCss('', host.STYLE_ID, true);
  // The themes are compared by reference: if the answer has none, fillFromKept takes over the kept
  // object, which was applied above already.
  await Promise.all([
    turn.wait(
      data.theme && data.theme !== kept.theme ? ThemeHelper.applyTheme(data.theme) : Promise.resolve(),
    ),
    turn.wait(loadLoginPicture(data.theme)),
    loadLanguage(true, data, turn),
    loadCountries(turn),
  ]);
  Configuration.isReadyForGuests = true;
}

export async function loadMemberData(turn: Turn): Promise<void> {
  const data = await loadUserData('userData', turn);
  if (data.auth) LoggedUser.setSessionData(data.auth);
  Configuration.isMenuOutdated = false;
  // A count that the answer lacks becomes 0, so no earlier number stays.
  NotificationHelper.setMessageCount(data.messagesStatus?.newMessages ?? 0);
  NotificationHelper.setNotificationCount(data.notificationsStatus?.newNotifications ?? 0);
  NotificationHelper.setShoppingCartCount(data.shoppingCartWebShopCount ?? 0);
  const time = JsonHelper.getDateTime(data, 'currentClientTime');
  if (time) LoggedUser.recordLogin(time);
  // Loading again doesn't double the handlers, because listenToServer removes its former ones
  // first.
  listenToServer();
  tellPresence();
  await Promise.all([loadAccounts(data, turn), showUserData(data, turn)]);
}

export async function loadPointOfSaleData(turn: Waiter): Promise<void> {
  const data = await loadUserData('posData', turn);
  if (data.auth) Configuration.fillRememberedUserId(data.auth);
  Configuration.setCurrentUser(data.auth?.user?.id ?? null);
  // After an update of the server, the clock runs this whole function again. The page that loaded
  // the data first may be gone by then, so the repetition gets a waiter of its own instead of this
  // turn.
  followServerClock(() => loadPointOfSaleData(createBackground()));
  await showUserData(data, turn);
}

/** Outlasts the page on screen, but drops what comes when somebody else uses the device. */
function createBackground(): Waiter {
  const asker = Actor.current;
  const wait = async <T>(answer: Promise<T>) => {
    const value = await answer;
    // If the actor has changed, the caller stops at its await for good and stores nothing. A
    // failed answer still throws, whoever is here.
    return asker.isHere() ? value : neverSettles();
  };
  return { wait, load: (call, parameters) => wait(call(parameters)) };
}

async function loadUserData(kind: 'userData' | 'posData', turn: Waiter): Promise<UserData> {
  // Read once, so that the parameters sent and the parts filled in later rest on the same stored
  // data.
  const kept = Configuration.getDataForUser();
  const parameters = MobileModelHelper.getDataForUserParams(kept ?? {});
  return keep(await turn.load(MobileApi.getMobileDataForUser, parameters), kind, kept);
}

/**
 * Unlike for guests, a theme filled in from the store is applied here too, because loadUserData
 * hasn't applied it.
 */
async function showUserData(data: UserData, turn: Waiter): Promise<void> {
  await Promise.all([
    turn.wait(data.theme ? ThemeHelper.applyTheme(data.theme) : Promise.resolve()),
    loadLanguage(false, data, turn),
    loadCountries(turn),
  ]);
}

function keep<T extends UserData | GuestData>(answer: T, kind: MobileDataKind, kept: T | null): T {
  // Looks at the bare answer, before stored parts are mixed in and the result is stored.
  requireOwn(answer, OWN_MEMBERS);
  return Configuration.setMobileData(fillFromKept(answer, kind, kept), kind);
}

/** Loads the picture in advance, so that the login page doesn't appear without it. */
function loadLoginPicture(theme: Theme | undefined): Promise<void> {
  // Without a theme, or without this exact text in its definitions, there is no picture.
  const hasPicture =
    !Configuration.isPropertyOn(Property.USE_BUILTIN_IMAGE) &&
    isBlank(theme?.content) &&
    theme?.definitions?.includes('@show-login-image: true;');
  const address = hasPicture ? getLoginBackgroundUrl() : null;
  // Also set when null, so that the address from an earlier theme doesn't stay.
  Configuration.loginImageUrl = address;
  return new Promise((resolve) => {
    if (!address) return resolve();
    ThemeHelper.preloadImage(address, () => resolve());
    // The first call of resolve counts and the other has no effect: a picture that takes 5 s holds
    // this promise for 3 s only.
    setTimeout(resolve, PICTURE_WAIT);
  });
}

async function loadGuestAuth(turn: Turn): Promise<void> {
  const auth = await orNull(turn.load(AuthApi.getAuth, {}));
  if (auth) Configuration.setGuestAuth(auth);
}

async function loadLanguage(isGuest: boolean, data: UserData | GuestData, turn: Waiter): Promise<void> {
  // An error isn't ignored here, unlike that of the countries: it reaches the caller. Without a
  // locale, the language stays as it is.
  const locale = await turn.load(() => getLocale(isGuest, data), {});
  if (locale) await turn.wait(new Promise<void>((resolve) => applyLanguage(locale, resolve)));
}

async function loadCountries(turn: Waiter): Promise<void> {
  // Asks only while no countries are stored. A failed request stores nothing, so the next load
  // tries again.
  if (Configuration.getCountries().length > 0) return;
  const countries = await orNull(turn.load(AddressesApi.getAddressesCountries, {}));
  if (countries) Configuration.storeCountries(countries);
}

async function loadAccounts({ auth }: UserData, turn: Turn): Promise<void> {
  const accounts = auth?.permissions?.banking?.accounts;
  // In these cases no request is sent, and Configuration.accounts keeps its value.
  if (auth?.expiredPassword || auth?.pendingAgreements || !Array.isArray(accounts) || !accounts.length)
    return;
  const own = await orNull(turn.load(AccountsApi.listAccountsByOwner, { owner: 'self' }));
  if (own) Configuration.accounts = own;
}

/** Ignores the error of a request that the application can do without. */
function orNull<T>(answer: Promise<T>): Promise<T | null> {
  // Any rejection becomes null, so callers test for it before they store the answer.
  return answer.catch(() => null);
}
