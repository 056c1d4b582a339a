import type { GuestData, MobileData, Theme, Translations, UserData } from '@/rest/model/common/MobileData';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { dropNulls } from '@/utils/Maybe';
import { getUptime } from '../device/uptime';
import { backup, getUserIds } from './documents';
import { changePosEntry, getPosEntry } from './posEntry';
import { saveBackupData, saveNoBackupData } from './scaleFactor';
import { storeHooks } from './storeHooks';
import { changeBackedUpSettings, getCurrentUserId, getSettings, readBackedUpSettings } from './userSettings';
import { toAccountId, toObject, toText } from './values';

interface DataByKind {
  guestData: GuestData;
  userData: UserData;
  posData: UserData;
}

export type MobileDataKind = keyof DataByKind;

const USER_MEMBERS = ['tesmarVersion', 'theme', 'translations', 'auth'] as const;

/**
 * The properties of the server's data that are stored. All others are loaded again at the next start. The home page must
 * not be stored: it can show the user's balance and payments.
 */
const KEPT_MEMBERS = {
  guestData: [
    'tesmarVersion',
    'locale',
    'theme',
    'translations',
    'footer',
    'header',
    'welcomePage',
    'dataForDeviceConfirmationApproval',
  ],
  userData: [...USER_MEMBERS, 'mobileHelp'],
  posData: [...USER_MEMBERS, 'posHelp'],
} as const satisfies Readonly<Record<MobileDataKind, readonly string[]>>;

/** Old servers send the keys of their texts with this prefix. */
const OLD_KEY_PREFIX = 'MOBILE.';

/** The data from the server. After a start, only their stored properties are there until the data are loaded again. */
let guestData: GuestData | null = null;
let posData: UserData | null = null;
let userData: { readonly userId: string | null; readonly data: UserData | null } | null = null;

/** For each kind of data: the server's time when it sent them, and the device's uptime when they arrived. */
const clocks = new Map<MobileDataKind, { readonly time: string | undefined; readonly seenAt: number }>();

export function getGuestData(): GuestData | null {
  return guestData;
}

export function getPosData(): UserData | null {
  return posData;
}

export function getAccessClientOwnerId(): string | null {
  return getPosEntry().accessClientOwnerId ?? toText(getPosData()?.auth?.user?.id);
}

/** The data of the logged-in user. While nobody is logged in: of the user whom the device remembers. */
export function getUserData(): UserData | null {
  const userId = getCurrentUserId();
  if (userData?.userId !== userId) userData = { userId, data: getSettings().userData };
  return userData?.data ?? null;
}

/** The themes that guests, the users of this device and its point of sale see. */
export function getThemes(): Theme[] {
  const users = getUserIds(backup.data).map((id) => readBackedUpSettings(backup.data[id]).userData);
  return [guestData, posData, ...users].flatMap((data) => data?.theme ?? []);
}

/** Stores data of the server and returns them. */
export function setMobileData<K extends MobileDataKind, T extends DataByKind[K] | null>(data: T, kind: K): T {
  if (!(kind in KEPT_MEMBERS)) throw new Error(`Unknown mobile data: ${kind}`);
  if (data) noteTime(kind, data.currentClientTime);
  if (kind === 'guestData') guestData = data;
  else if (kind === 'posData') posData = data;
  else userData = { userId: getCurrentUserId(), data };
  storeHooks.formatsChanged();
  keep(data, kind);
  return data;
}

/** Called with the time that the server has sent with its data, or later in place of it. */
export function noteTime(kind: MobileDataKind, time: string | undefined): void {
  const clock = clocks.get(kind);
  if (!clock || clock.time !== time) clocks.set(kind, { time, seenAt: getUptime() });
}

/** How long ago the server sent the time in its data, in ms. 0 without data. */
export function getTimeAge(kind: MobileDataKind): number {
  const clock = clocks.get(kind);
  return clock ? getUptime() - clock.seenAt : 0;
}

/** Fills the variables of this module from the data files, which must have been read before. */
export function adoptStoredData(): void {
  clocks.clear();
  guestData = toObject<GuestData>(backup.data.guestData);
  posData = getPosEntry().posData;
  const entries: JsonObject[] = getUserIds(backup.data).flatMap((id) => toObject(backup.data[id]) ?? []);
  for (const data of [guestData, posData, ...entries.map(({ userData }) => userData)]) {
    // Old versions stored the server's data unchanged, with properties that are null.
    renameOldKeys(toObject<MobileData>(dropNulls(data))?.translations);
    delete toObject(data)?.homePage;
  }
  for (const entry of entries) entry.lastUsedAccount = toAccountId(entry.lastUsedAccount);
  forgetUserData();
}

/** Drops the user's data from memory: `getUserData` then reads the stored ones. */
export function forgetUserData(): void {
  userData = null;
}

function keep(data: MobileData | null, kind: MobileDataKind): void {
  const kept = data && trim(data, kind);
  if (kind === 'posData') changePosEntry({ posData: kept });
  else if (kind === 'userData') changeBackedUpSettings({ userData: kept });
  else backup.set({ guestData: kept });
  if (kind === 'posData') saveNoBackupData();
  else saveBackupData();
}

function trim(data: UserData, kind: MobileDataKind): UserData {
  const members: readonly string[] = KEPT_MEMBERS[kind];
  const kept = Object.fromEntries(Object.entries(data).filter(([member]) => members.includes(member)));
  return kept.auth ? { ...kept, auth: { user: data.auth?.user } } : kept;
}

function renameOldKeys(translations: Translations | undefined): void {
  const texts = Object.entries(translations?.translations ?? {});
  if (!translations || !texts[0]?.[0].startsWith(OLD_KEY_PREFIX)) return;
  const renamed = texts.map(([key, text]) => [key.replace(/^MOBILE\./, ''), text]);
  Object.assign(translations, { translations: Object.fromEntries(renamed) });
}
