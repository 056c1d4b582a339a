import type { FeaturePages } from '@/client/ui/pageFactory';

const start = () => import('./start/PaymentPage');
const confirmation = () => import('./confirmation/ConfirmPaymentPage');

export const paymentPages: FeaturePages = {
  PAYMENTS: start,
  SEND_PAYMENT_REQUEST: start,
  PAY_EXTERNAL_USER: start,
  PAYMENT_PRINCIPAL_SELECT: () => import('./start/PaymentSelectPrincipalPage'),
  MAKE_PAYMENT: () => import('./form/MakePaymentPage'),
  QUICK_PAYMENT: () => import('./QuickPaymentPage'),
  CONFIRM_PAYMENT: confirmation,
  CONFIRM_RECEIVE_PAYMENT: confirmation,
};
