import type { FeaturePages } from '@/client/ui/pageFactory';

export const contentPages: FeaturePages = {
  INFORMATION: () => import('./InformationPage'),
};
