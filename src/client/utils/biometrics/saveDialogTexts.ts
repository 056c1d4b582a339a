import type { FingerprintType } from '@/client/model/access/FingerprintType';
import { DeviceHelper } from '@/client/utils/device/DeviceHelper';
import { message } from '@/client/utils/text/TranslationHelper';

/**
 * Gives the phone the texts of its own biometric dialog, in the user's language.
 * @param changedType the name of the password whose new value is about to be stored
 */
export function saveDialogTexts(use: FingerprintType, changedType: string | null = null): void {
  const area = use === 'LOGIN' ? 'LOGIN' : 'USERS';
  const [title, description] =
    changedType === null
      ? [message(`${area}.fingerprintAuthDialogTitle`), message(`${area}.fingerprintDescription`)]
      : [
          message(`${area}.fingerprintChangeAuthDialogTitle`),
          message(`${area}.fingerprintChangeDescription`, changedType),
        ];
  DeviceHelper.saveFingerprintKeys(
    JSON.stringify({
      fingerprint_auth_dialog_title: title,
      fingerprint_description: description,
      cancel: message('USERS.cancel'),
      use_backup: message('USERS.useBackup'),
      ok: message('USERS.ok'),
      fingerprint_hint: message('USERS.fingerprintHint'),
      fingerprint_not_recognized: message('USERS.fingerprintNotRecognized'),
      fingerprint_success: message('USERS.fingerprintSuccess'),
      new_fingerprint_enrolled_description: message('USERS.newFingerprintEnrolledDescription'),
    }),
  );
}
