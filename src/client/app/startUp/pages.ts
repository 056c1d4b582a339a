import type { FeaturePages } from '@/client/ui/pageFactory';
import { GuestConfigurationPage } from './GuestConfigurationPage';
import { LoadGeneralDataPage } from './LoadGeneralDataPage';

export const startUpPages: FeaturePages = {
  GUEST_CONFIGURATION: () => GuestConfigurationPage,
  LOAD_GENERAL_DATA: () => LoadGeneralDataPage,
};
