/*
 * Maps page anchors to their loaders; the guest configuration is imported only on demand.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';
import { LoadGeneralDataPage } from './LoadGeneralDataPage';

export const startUpPages: FeaturePages = {
  GUEST_CONFIGURATION: () => import('./GuestConfigurationPage'),
  LOAD_GENERAL_DATA: () => LoadGeneralDataPage,
};
