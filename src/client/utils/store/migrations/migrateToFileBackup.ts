import { isBlank } from '@/utils/MobileUtils';
import type { OldData } from './OldData';
import { SETTING_ITEMS } from './oldItems';

/** Copies the settings from the local storage to the backup file, where they aren't separated by user yet. */
export function migrateToFileBackup({ backup, getItem }: OldData): void {
  for (const key of SETTING_ITEMS) {
    const value = getItem(key);
    if (!isBlank(value)) backup[key] ??= value;
  }
}
