import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { host } from '@/host/HostLibrary';
import { backup, noBackup } from './documents';
import { setItem } from './localItems';
import { changePosEntry, getPosEntry, isPosMode } from './posEntry';
import { changeBackedUpSettings, getCurrentUserId, getSettings } from './userSettings';

/** The factor by which the application is enlarged. */
export function getScaleFactor(): number {
  return getChosenScaleFactor() ?? host.DEFAULT_SCALE_FACTOR;
}

/** Null, an invalid factor or one below the minimum restores the default. */
export function setScaleFactor(value: number | null): void {
  const scaleFactor = ScriptBridge.toScaleFactor(value);
  if (isPosMode()) changePosEntry({ scaleFactor });
  else changeBackedUpSettings({ scaleFactor });
  saveBackupData();
  saveNoBackupData();
  ScriptBridge.setCurrentScaleFactor(getScaleFactor());
  ScriptBridge.refreshScroll(true);
}

export function increaseScaleFactor(difference: number): void {
  setScaleFactor(getScaleFactor() + difference);
}

export function saveBackupData(): Promise<boolean> {
  return backup.save();
}

/**
 * Saves the file that the phone's backups leave out. The host library needs the scale factor before the files are read,
 * so the factor is also kept in the local storage.
 */
export function saveNoBackupData(): Promise<boolean> {
  setItem('currentScaleFactor', getChosenScaleFactor()?.toString());
  return noBackup.save();
}

function getChosenScaleFactor(): number | null {
  if (getCurrentUserId() === null) return null;
  return isPosMode() ? getPosEntry().scaleFactor : getSettings().scaleFactor;
}
