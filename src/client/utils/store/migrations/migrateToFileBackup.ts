import { isBlank } from '@/utils/MobileUtils';
import type { OldData } from './OldData';

/** The items that versions before 2.4.1 kept in the local storage, except for the server's data. */
export const SETTING_ITEMS = [
  'principal',
  'principalType',
  'posMode',
  'rootUrl',
  'appUrl',
  'userPrintSettings',
  'lastUsedAccount',
  'paymentFlow',
  'defaultPaymentAmount',
  'quickLogin',
  'disabledFingerprintNotifications',
  'fingerprintPrincipals',
  'storedLoginPasswordType',
  'storedConfirmationPasswordType',
  'fingerprintOwner',
  'accessClientOwner',
  'accessClientPrefix',
  'accessClientValue',
  'currentVersion',
];

/** Copies the settings from the local storage to the backup file, where they aren't separated by user yet. */
export function migrateToFileBackup({ backup, getItem }: OldData): void {
  for (const key of SETTING_ITEMS) {
    const value = getItem(key);
    if (!isBlank(value)) backup[key] ??= value;
  }
}
