/*
 * Loads the wizard page's module on demand, through a dynamic import.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const wizardsPages: FeaturePages = {
  RUN_CUSTOM_WIZARD: () => import('./RunCustomWizardPage'),
};
