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

/** Moves the settings from the local storage to the file, still as one flat set of values. */
export function migrateToFileBackup({ backup, getItem }: OldData): void {
  for (const key of SETTING_ITEMS) {
    const value = getItem(key);
    if (!isBlank(value)) backup[key] ??= value;
  }
}
