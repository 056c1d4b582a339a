import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { host } from '@/host/HostLibrary';
import { backup, noBackup } from './documents';
import { setItem } from './localItems';
import { changePosEntry, getPosEntry, isPosMode } from './posEntry';
import { changeDeviceSettings, getCurrentUserId, getSettings } from './userSettings';

/** How much larger than designed the application shows itself. */
export function getScaleFactor(): number {
  return getChosenScaleFactor() ?? host.DEFAULT_SCALE_FACTOR;
}

/** Anything that isn't a factor of at least the minimum brings the default back. */
export function setScaleFactor(value: number | null): void {
  const scaleFactor = ScriptBridge.toScaleFactor(value);
  if (isPosMode()) changePosEntry({ scaleFactor });
  else changeDeviceSettings({ scaleFactor });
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

/** The host library needs the chosen factor before the file is read: it finds it among the local items. */
export function saveNoBackupData(): Promise<boolean> {
  setItem('currentScaleFactor', getChosenScaleFactor()?.toString());
  return noBackup.save();
}

function getChosenScaleFactor(): number | null {
  if (getCurrentUserId() === null) return null;
  return isPosMode() ? getPosEntry().scaleFactor : getSettings().scaleFactor;
}
