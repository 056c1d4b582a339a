/*
 * Maps page names to dynamic imports, so a page's module is loaded only on demand.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const documentsPages: FeaturePages = {
  DOCUMENTS: () => import('./DocumentsListPage'),
  DYNAMIC_DOCUMENT: () => import('./DynamicDocumentViewPage'),
};
