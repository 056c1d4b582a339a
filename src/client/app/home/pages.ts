/*
 * Loads the home page's module only when its function is called.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const homePages: FeaturePages = {
  HOME: () => import('./HomePage'),
};
