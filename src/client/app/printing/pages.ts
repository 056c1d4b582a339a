/*
 * Imports the print settings page only when its entry is called.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const printingPages: FeaturePages = {
  PRINT_SETTINGS: () => import('./PrintSettingsPage'),
};
