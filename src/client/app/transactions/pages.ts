/*
 * Serves three page names with one details page, imported on demand.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

const details = () => import('./PaymentDetailsPage');

export const transactionsPages: FeaturePages = {
  PAYMENT_DETAILS: details,
  TRANSACTION_DETAILS: details,
  TRANSFER_DETAILS: details,
};
