/*
 * Maps page names to dynamic imports, so a page's module is loaded only on demand.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const contentPages: FeaturePages = {
  CUSTOM_CONTENT: () => import('./ContentPage'),
  HELP: () => import('./HelpPage'),
  INFORMATION: () => import('./InformationPage'),
};
