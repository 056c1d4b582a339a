import { host } from '@/host/HostLibrary';
import { getVersion } from './buildOptions';
import { OLD_ITEM } from './DataFile';
import { backup, isOldFormat, noBackup } from './documents';
import { getItem } from './localItems';
import { adoptStoredData } from './mobileData';
import { moveFormerValues } from './moveFormerValues';
import { startInStoredMode } from './posEntry';

/** At least one of these items is in the local storage if an old version has kept data there. */
const TRACES = ['currentVersion', 'guestData', 'userData', OLD_ITEM];

/**
 * Reads the stored data once, before anything else uses them, and converts data of an older version to the current
 * format. Files that can't be read now stay as they are, and the application starts without them.
 */
export async function loadDataFiles(): Promise<void> {
  await Promise.all([backup.load(), noBackup.load()]);
  if (backup.isRead()) await carryOver();
  moveFormerValues();
  startInStoredMode();
  adoptStoredData();
  window.addEventListener('storage', ({ key }) => {
    for (const document of [backup, noBackup]) if (document.name === key) document.refresh();
  });
  // Browsers end a hidden page without telling it. This event also comes when the user reloads or leaves the page.
  if (!host.isMobile) document.addEventListener('visibilitychange', () => [backup.save(), noBackup.save()]);
  // Remove from the file, too, what older versions stored and this one doesn't.
  if (backup.isRead()) void backup.save();
}

async function carryOver(): Promise<void> {
  // An installation numbers its versions as it likes, so only the data themselves tell whether they are old.
  if (isOldFormat(backup.data) || TRACES.some(getItem)) (await import('./migrations/migrate')).migrate();
  backup.set({ currentVersion: getVersion() });
}
