import { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import { Session } from '@/client/model/Session';
import type { StoredPrintSettings } from '@/client/model/StoredPrintSettings';
import type { ActivationResult } from '@/rest/model/access/DeviceActivation';
import type { PinResult } from '@/rest/model/access/DevicePin';
import type { UserData } from '@/rest/model/common/MobileData';
import { constantOf } from '@/rest/model/enums/serverEnum';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { backup, noBackup } from './documents';
import { changeEntry, type Readers, readEntry, type Values } from './entries';
import type { StoredDocument } from './StoredDocument';
import { toAccountId, toDecimal, toFlag, toInteger, toNumber, toObject, toText } from './values';

/** The times of the current and the previous login, in the server's date format. */
export interface LastLogin {
  readonly current?: string;
  readonly last?: string;
}

/** What is stored for each user in the file that the phone's backups include. */
const BACKED_UP = {
  /** The types of the passwords that are stored on the phone, for login and confirmation by fingerprint. */
  storedLoginPasswordType: toText,
  storedConfirmationPasswordType: toText,
  disabledFingerprintNotifications: toFlag,
  quickLogin: toFlag,
  defaultPaymentAmount: toDecimal,
  lastUsedAccount: toAccountId,
  paymentFlow: (value: unknown) => constantOf(PaymentFlow, toText(value)),
  userPrintSettings: toObject<StoredPrintSettings>,
  /** The name or number with which the user logged in last. */
  principal: toText,
  principalType: toText,
  lastLogin: toObject<LastLogin>,
  userData: toObject<UserData>,
  /** Null follows the phone's own text size. */
  scaleFactor: toNumber,
  preferFrontCamera: toFlag,
  /** `pinPrompt` and `trustedDevicePrompt`, while the phone can't decrypt the other file. */
  promptsWithoutKey: toObject<Readonly<Record<string, unknown>>>,
} satisfies Readers;

/** What is stored for each user in the file that is excluded from backups, and so stays on this device. */
const DEVICE_BOUND = {
  /** How many more times to offer a PIN, and to make this phone a trusted device; null before the first offer. */
  pinPrompt: toInteger,
  trustedDevicePrompt: toInteger,
  deviceActivation: toObject<ActivationResult>,
  loginWithTrustedDeviceMode: toFlag,
  autoLoginWithTrustedDevice: toFlag,
  pinResult: toObject<PinResult>,
  deviceName: toText,
} satisfies Readers;

export type BackedUpSettings = Values<typeof BACKED_UP>;
export type DeviceSettings = Values<typeof DEVICE_BOUND>;
export type UserSettings = BackedUpSettings & DeviceSettings;

/** The settings of a user whom the device doesn't remember. They are lost when the application ends. */
const nobody = new Map<StoredDocument, JsonObject>();

export function getCurrentUserId(): string | null {
  return toText(Session.data?.user?.id) ?? toText(backup.data.currentUser);
}

/** The current user's settings; a logged-in user takes precedence over the remembered one. */
export function getSettings(): UserSettings {
  return { ...readEntry(BACKED_UP, getEntry(backup)), ...readEntry(DEVICE_BOUND, getEntry(noBackup)) };
}

/** @param userId another user than the current one: nothing is stored if they were removed from the phone */
export function changeBackedUpSettings(
  changes: Partial<BackedUpSettings>,
  userId = getCurrentUserId(),
): void {
  change(backup, BACKED_UP, changes, userId);
}

export function changeDeviceSettings(changes: Partial<DeviceSettings>): void {
  change(noBackup, DEVICE_BOUND, changes, getCurrentUserId());
}

export function forgetUnknownUser(): void {
  nobody.clear();
}

export function readBackedUpSettings(entry: unknown): BackedUpSettings {
  return readEntry(BACKED_UP, entry);
}

/** What the owner of a point of sale has chosen on it, and not for themselves as a member. */
export function pickTillSettings(entry: unknown): Partial<BackedUpSettings> {
  const { userPrintSettings, paymentFlow, defaultPaymentAmount, lastUsedAccount } =
    readBackedUpSettings(entry);
  return { userPrintSettings, paymentFlow, defaultPaymentAmount, lastUsedAccount };
}

function getEntry(document: StoredDocument): unknown {
  const id = getCurrentUserId();
  return id === null ? nobody.get(document) : document.data[id];
}

function change(document: StoredDocument, readers: Readers, changes: JsonObject, id: string | null): void {
  if (id === null) {
    nobody.set(document, changeEntry(readers, nobody.get(document), changes));
    return;
  }
  const isCurrent = id === getCurrentUserId();
  document.change((data) => {
    if (isCurrent || id in data) data[id] = changeEntry(readers, data[id], changes);
  });
}
