/*
 * Ties the anchor RUN_CUSTOM_OPERATION to a page imported on demand.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const operationsPages: FeaturePages = {
  RUN_CUSTOM_OPERATION: () => import('./page/RunCustomOperationPage'),
};
