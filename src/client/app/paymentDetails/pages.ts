/*
 * Leads three page anchors to one details page, imported only on demand.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

const details = () => import('./PaymentDetailsPage');

export const paymentDetailsPages: FeaturePages = {
  PAYMENT_DETAILS: details,
  TRANSACTION_DETAILS: details,
  TRANSFER_DETAILS: details,
};
