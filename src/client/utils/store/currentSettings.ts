import { host } from '@/host/HostLibrary';
import type { Auth } from '@/rest/model/access/Auth';
import type { MobileData, Translations, UserData } from '@/rest/model/common/MobileData';
import { DateFormatEnum, TimeFormatEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { User } from '@/rest/model/users/User';
import { isBlank } from '@/utils/MobileUtils';
import { shell } from '../shell';
import { Actor } from './Actor';
import {
  getGuestData,
  getPosData,
  getTimeAge,
  getUserData,
  type MobileDataKind,
  noteTime,
  setMobileData,
} from './mobileData';
import { isPosMode } from './posEntry';
import { getStoredUsers } from './storedUsers';
import { storeHooks } from './storeHooks';
import { getCurrentUserId } from './userSettings';

const DATE_PATTERNS: Readonly<Record<DateFormatEnum, string>> = {
  dmyDash: 'dd-MM-yyyy',
  dmyPeriod: 'dd.MM.yyyy',
  dmySlash: 'dd/MM/yyyy',
  mdyDash: 'MM-dd-yyyy',
  mdyPeriod: 'MM.dd.yyyy',
  mdySlash: 'MM/dd/yyyy',
  ymdDash: 'yyyy-MM-dd',
  ymdPeriod: 'yyyy.MM.dd',
  ymdSlash: 'yyyy/MM/dd',
};

const TIME_PATTERNS: Readonly<Record<TimeFormatEnum, string>> = { h12: 'hh:mm a', h24: 'HH:mm' };

export function getServerVersion(): string | null {
  return (
    JsonHelper.getString(getDataForUser(), 'tesmarVersion') ??
    JsonHelper.getString(getGuestData(), 'tesmarVersion')
  );
}

export function getAuth(): Auth | null {
  return Actor.current.auth;
}

/** The data of the point of sale or of the logged-in user; null for guests. */
export function getDataForUser(): UserData | null {
  return Actor.current.data;
}

export function getData(): MobileData | null {
  return getDataForUser() ?? getGuestData();
}

function getCurrentKind(): MobileDataKind {
  const { kind, data } = Actor.current;
  if (!data) return 'guestData';
  return kind === 'till' ? 'posData' : 'userData';
}

/** Stores data of the logged-in user or of the point of sale, whichever is current. */
export function setData<T extends UserData | null>(data: T): T {
  return setMobileData(data, isPosMode() ? 'posData' : 'userData');
}

/** Changes the language, and reloads the data that the server translates. */
export function changeLocale(locale: string): void {
  const data = getData();
  if (data) setMobileData(Object.assign(data, { locale }), getCurrentKind());
  storeHooks.applyLanguage(locale);
  shell().navigation.reloadGeneralData();
}

/** Replaces the time in the server's current data, which is otherwise as old as the data. */
export function setServerTime(currentClientTime: string | undefined): void {
  const data = getData();
  if (!data || !currentClientTime) return;
  Object.assign(data, { currentClientTime });
  noteTime(getCurrentKind(), currentClientTime);
}

/** How long ago the server sent the time in its current data, in ms. 0 without data. */
export function getServerTimeAge(): number {
  return getTimeAge(getCurrentKind());
}

/** The logged-in user, the user of the point of sale, or the user whom the device remembers. */
export function getCurrentUser(): User | null {
  const { kind, auth } = Actor.current;
  if (kind !== 'guest') return auth?.user ?? null;
  const id = getCurrentUserId();
  return getStoredUsers().find((user) => String(user.id) === id) ?? null;
}

/** Lets a link wait for the next page: for the user who has just logged in or, at a point of sale, for anybody. */
export function setCustomUrlScheme(url: string): void {
  const { kind, userId } = Actor.current;
  host.setWaitingLink({ url, userId: kind === 'member' ? userId : null, isInside: false });
}

/** The language that guests see. */
export function getGuestLocale(): string | null {
  return getGuestData()?.locale ?? null;
}

/** The pattern in which dates are shown and typed; empty when the server named none. */
export function getDateFormat(): string {
  const format = JsonHelper.getEnum(getData(), DateFormatEnum, 'dateFormat');
  return format ? DATE_PATTERNS[format] : '';
}

export function getTimeFormat(): string {
  const format = JsonHelper.getEnum(getData(), TimeFormatEnum, 'timeFormat');
  return format ? TIME_PATTERNS[format] : '';
}

export function getDecimalSeparator(): '.' | ',' {
  return getData()?.numberFormat === 'periodAsDecimal' ? '.' : ',';
}

export function getTranslations(): Translations | null {
  const data = isPosMode() ? getPosData() : (getUserData() ?? getGuestData());
  return data?.translations ?? null;
}

export function getHelpContent(): string | null {
  const { kind, data } = Actor.current;
  return (kind === 'till' ? data?.posHelp : data?.mobileHelp)?.content ?? null;
}

/** The query parameter that holds the key for the maps service; empty without a key. */
export function getMapKeyParameter(): string {
  const key = getData()?.mapBrowserApiKey;
  return isBlank(key) ? '' : `key=${key}`;
}

export function getMaxTransactionAmountIntegers(): number | null {
  return JsonHelper.getInteger(getData(), 'maxTransactionAmountIntegers');
}

export function isBluetoothPrinterEnabled(): boolean {
  const data = getDataForUser();
  return data !== null && (JsonHelper.getBoolean(data, 'enableBluetoothPrinter') ?? true);
}

/** Called when the user has accepted the agreements, because the loaded data still say that they are pending. */
export function clearPendingAgreements(): void {
  const auth = getAuth();
  if (auth) JsonHelper.setBoolean(auth, 'pendingAgreements', false);
}
