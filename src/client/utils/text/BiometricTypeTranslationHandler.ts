/*
 * Gives each biometric text two translation keys, one for fingerprint and one for face
 * recognition, and chooses between them when a text is needed. The caller names a usage and a
 * biometric type. The usage selects a pair from the table, and the type selects the key within
 * that pair. For example, `USE` with `FACE` leads to `UI.useFingerprint.face`, which the tests
 * expect to read "Use Face ID" in English.
 */
import type { TranslationKey } from './MobileKeys';
import { usageTranslationHandler } from './translationHandler';

/** The keys that have a second text, for face recognition. */
type BiometricKey = { [K in TranslationKey]: `${K}.face` extends TranslationKey ? K : never }[TranslationKey];

/**
 * The key for face recognition is the fingerprint key plus ".face". The cast relies on the
 * parameter type, which admits only keys whose ".face" partner exists, so a text without a second
 * version is a compile error in the table below.
 */
const biometric = (key: BiometricKey) => ({
  FINGERPRINT: key,
  FACE: `${key}.face` as TranslationKey,
});

/**
 * The property names are the usages that callers pass, and `BiometricTypeUsage` is derived from
 * them. Adding or renaming an entry therefore changes that type as well.
 */
const BIOMETRIC_TEXTS = {
  CONFIRM: biometric('UI.confirmWithFingerprint'),
  DISABLE_NOTIFICATIONS: biometric('CONFIGURATION.disableFingerprintNotifications'),
  DISABLE_NOTIFICATIONS_CONFIRMATION_DESCRIPTION: biometric(
    'CONFIGURATION.disableFingerprintNotifications.confirmation.description',
  ),
  DISABLE_NOTIFICATIONS_LOGIN_DESCRIPTION: biometric(
    'CONFIGURATION.disableFingerprintNotifications.login.description',
  ),
  DISABLE_NOTIFICATIONS_DESCRIPTION: biometric('CONFIGURATION.disableFingerprintNotifications.description'),
  DISABLE_QUICK_LOGIN_DESCRIPTION: biometric('CONFIGURATION.disableQuickLogin.description'),
  ENABLE_NOTIFICATIONS: biometric('CONFIGURATION.enableFingerprintNotifications'),
  ENABLE_NOTIFICATIONS_CONFIRMATION_DESCRIPTION: biometric(
    'CONFIGURATION.enableFingerprintNotifications.confirmation.description',
  ),
  ENABLE_NOTIFICATIONS_LOGIN_DESCRIPTION: biometric(
    'CONFIGURATION.enableFingerprintNotifications.login.description',
  ),
  ENABLE_NOTIFICATIONS_DESCRIPTION: biometric('CONFIGURATION.enableFingerprintNotifications.description'),
  ENABLE_QUICK_LOGIN_DESCRIPTION: biometric('CONFIGURATION.enableQuickLogin.description'),
  ENABLE_QUICK_LOGIN_INFORMATION: biometric('CONFIGURATION.enableQuickLogin.information'),
  ERROR_INVALID_DISABLED: biometric('GENERAL.error.invalidFingerprintDisabled'),
  ERROR_INVALID_PASSWORD_TYPE: biometric('GENERAL.error.invalidFingerprintPasswordType'),
  ERROR_INVALID_PASSWORD: biometric('GENERAL.error.invalidFingerprintPassword'),
  HINT: biometric('CONFIGURATION.fingerprintHint'),
  LOGIN: biometric('LOGIN.loginWithFingerprint'),
  MANAGE: biometric('CONFIGURATION.manageFingerprint'),
  MANAGE_DESCRIPTION: biometric('CONFIGURATION.manageFingerprint.description'),
  MANAGE_HEADING: biometric('CONFIGURATION.manageFingerprintHeading'),
  NOTIFICATIONS_DISABLED: biometric('CONFIGURATION.fingerprintNotificationsDisabled'),
  NOTIFICATIONS_ENABLED: biometric('CONFIGURATION.fingerprintNotificationsEnabled'),
  REMOVED: biometric('CONFIGURATION.fingerprintRemoved'),
  REMOVE: biometric('CONFIGURATION.removeFingerprint'),
  REMOVE_DESCRIPTION: biometric('CONFIGURATION.removeFingerprint.description'),
  LOGIN_REMOVED: biometric('LOGIN.removedFingerprint'),
  REMOVE_LOGIN: biometric('CONFIGURATION.removeLoginFingerprint'),
  REMOVE_LOGIN_DESCRIPTION: biometric('CONFIGURATION.removeLoginFingerprint.description'),
  REMOVE_CONFIRMATION: biometric('CONFIGURATION.removeConfirmationFingerprint'),
  REMOVE_CONFIRMATION_DESCRIPTION: biometric('CONFIGURATION.removeConfirmationFingerprint.description'),
  USE: biometric('UI.useFingerprint'),
};

/** The texts that exist in two versions, for fingerprint and for face recognition. */
export type BiometricTypeUsage = keyof typeof BIOMETRIC_TEXTS;

/**
 * A call to `translate` takes the usage, then the type, then the arguments of the text. A null
 * type yields null instead of a text.
 */
export const BiometricTypeTranslationHandler = usageTranslationHandler(BIOMETRIC_TEXTS);
