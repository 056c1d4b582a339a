/*
 * Maps the names of the settings pages to functions that import their modules. The imports are
 * dynamic, so a module is requested only when its function is called, and a bundler can put it
 * into a separate chunk.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const settingsPages: FeaturePages = {
  USER_CONFIGURATION: () => import('./UserConfigurationPage'),
  SECURITY_SETTINGS: () => import('./SecuritySettingsPage'),
  GENERAL_SETTINGS: () => import('./GeneralSettingsPage'),
  CHANGE_LANGUAGE: () => import('./ChangeLanguagePage'),
  PAYMENT_SETTINGS: () => import('./PaymentSettingsPage'),
  PIN_CONFIGURATION: () => import('./device/PinConfigurationPage'),
  MANAGE_FINGERPRINT: () => import('./device/ManageFingerprintPage'),
  TRUSTED_DEVICE_ACTIVATION: () => import('./device/TrustedDeviceActivationPage'),
  CHANGE_DEVICE_NAME: () => import('./device/ChangeDeviceNamePage'),
  DISABLE_TRUSTED_DEVICE: () => import('./device/DisableTrustedDevicePage'),
};
