/*
 * Maps page names to dynamic imports, so that a page's code is loaded only when its function is
 * called.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const posPages: FeaturePages = {
  POS_ASSIGN: () => import('./PosAssignPage'),
  POS_INFORMATION: () => import('./PosInformationPage'),
  TRANSACTIONS: () => import('./transactions/TransactionsPage'),
  TRANSACTION_SEARCH: () => import('./transactions/TransactionsSearchPage'),
};
