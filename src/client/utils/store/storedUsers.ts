import { ScriptBridge } from '@/client/utils/ScriptBridge';
import type { Auth } from '@/rest/model/access/Auth';
import type { User } from '@/rest/model/users/User';
import { backup, getUserIds, noBackup, UNKNOWN_ID } from './documents';
import { forgetUserData, getAccessClientOwnerId } from './mobileData';
import { hasAccessClient } from './posEntry';
import { saveBackupData, saveNoBackupData } from './scaleFactor';
import { storeHooks } from './storeHooks';
import {
  type BackedUpSettings,
  changeBackedUpSettings,
  changeDeviceSettings,
  forgetUnknownUser,
  getCurrentUserId,
  getSettings,
  pickTillSettings,
  readBackedUpSettings,
} from './userSettings';
import { toText, toTexts } from './values';

export interface UserEntry {
  readonly userId: string;
  readonly settings: BackedUpSettings;
}

export function getUserEntries(): UserEntry[] {
  return getUserIds(backup.data).map((userId) => ({
    userId,
    settings: readBackedUpSettings(backup.data[userId]),
  }));
}

/**
 * The users who have logged in on this device. Entries without a login, such as that of a point of sale's owner, are
 * left out.
 */
export function getStoredUsers(): User[] {
  return getUserEntries().flatMap(({ userId, settings: { userData, principal } }) => {
    if (userData?.auth?.user) return userData.auth.user;
    return principal === null ? [] : { id: userId, display: principal };
  });
}

export function hasStoredUsers(): boolean {
  return getStoredUsers().length > 0;
}

/** True also while the phone can't read its data. */
export function mayHaveStoredUsers(): boolean {
  return !backup.isRead() || hasStoredUsers();
}

/** Whether the phone's biometrics can release a stored password, by default one of the current user. */
export function hasStoredPasswordTypes(settings: BackedUpSettings = getSettings()): boolean {
  return settings.storedLoginPasswordType !== null || settings.storedConfirmationPasswordType !== null;
}

/** Sets the user whose settings are read and changed; null stands for a user whom the device doesn't know. */
export function setCurrentUser(userId: string | null): void {
  rememberCurrentUser(userId);
  forgetUnknownUser();
  forgetUserData();
  if (getCurrentUserId() !== null) {
    changeBackedUpSettings({});
    changeDeviceSettings({});
  }
  saveBackupData();
  saveNoBackupData();
  ScriptBridge.setCurrentScaleFactor();
}

/** Adds a user to those whom the login page offers. The current user stays. */
export function addStoredUser(userId: string, settings: Partial<BackedUpSettings>): void {
  backup.change((data) => {
    data[userId] ??= {};
  });
  changeBackedUpSettings(settings, userId);
  saveBackupData();
}

/** Replaces the current user's placeholder id by their real one. Settings that the real id already has are kept. */
export function renameCurrentUser(userId: string): void {
  const former = toText(backup.data.currentUser);
  if (former === null || former === userId) return;
  for (const document of [backup, noBackup]) {
    document.change((data) => {
      const entry = data[former];
      delete data[former];
      if (entry !== undefined) data[userId] ??= entry;
    });
  }
  rememberCurrentUser(userId);
  forgetUserData();
  saveBackupData();
  saveNoBackupData();
}

/** The owner of this phone's point of sale can be removed, but the point of sale keeps what was set for it. */
export function removeStoredUser(userId: string): void {
  const isCurrent = userId === getCurrentUserId();
  const ownsTill = hasAccessClient() && userId === getAccessClientOwnerId();
  const settings = ownsTill && pickTillSettings(backup.data[userId]);
  for (const document of [backup, noBackup]) {
    document.change((data) => {
      delete data[userId];
    });
  }
  if (settings) addStoredUser(userId, settings);
  if (isCurrent) {
    setCurrentUser(null);
  } else {
    saveBackupData();
    saveNoBackupData();
  }
  void storeHooks.removePushTokens([userId]);
  storeHooks.removePasswords([userId]);
}

/** Those who were removed from this phone, while the server still sends their push messages to it. */
export function getUnwantedUsers(): string[] {
  return toTexts(backup.data.unwantedUsers);
}

export function addUnwantedUsers(userIds: readonly string[]): void {
  changeUnwanted((ids) => [...new Set([...ids, ...userIds])]);
}

/** Called when the server has stopped, and when they log in here again. */
export function dropUnwantedUsers(userIds: readonly string[]): void {
  if (getUnwantedUsers().length > 0) changeUnwanted((ids) => ids.filter((id) => !userIds.includes(id)));
}

/** Called after a login: adds the id of a user whom an older version of the application stored without one. */
export function fillRememberedUserId(auth: Auth): void {
  if (backup.data.currentUser !== UNKNOWN_ID || !auth.user?.id) return;
  const { principal, principalType } = readBackedUpSettings(backup.data[UNKNOWN_ID]);
  const types: unknown[] = [auth.principalType?.internalName, auth.principalType?.id];
  if (auth.principal !== principal || (principalType !== null && !types.includes(principalType))) return;
  renameCurrentUser(auth.user.id);
}

function changeUnwanted(apply: (ids: string[]) => string[]): void {
  backup.change((data) => {
    const ids = apply(toTexts(data.unwantedUsers));
    if (ids.length > 0) data.unwantedUsers = ids;
    else delete data.unwantedUsers;
  });
  saveBackupData();
}

function rememberCurrentUser(userId: string | null): void {
  backup.set({ currentUser: userId });
}
