/*
 * Maps the names of the payment pages to functions that import their modules, so a page's code is
 * loaded only when its function is called. Several names share one module where the same page
 * serves more than one purpose.
 */
import { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import type { FeaturePages } from '@/client/ui/pageFactory';
import { Configuration } from '@/client/utils/store/Configuration';

const start = () => import('./start/PaymentPage');
const selectPayer = () => import('./receiving/SelectPayerPage');
const confirmation = () => import('./confirmation/ConfirmPaymentPage');

export const paymentPages: FeaturePages = {
  PAYMENTS: start,
  SEND_PAYMENT_REQUEST: start,
  PAY_EXTERNAL_USER: start,
  PAYMENT_PRINCIPAL_SELECT: () => import('./start/PaymentSelectPrincipalPage'),
  MAKE_PAYMENT: () => import('./form/MakePaymentPage'),
  QUICK_PAYMENT: () => import('./QuickPaymentPage'),
  // The configured flow is read at each call rather than when this table is created, so the choice
  // follows the current configuration.
  RECEIVE_PAYMENT: () =>
    Configuration.getPaymentFlow() === PaymentFlow.USER_FIRST
      ? selectPayer()
      : import('./receiving/ReceivePaymentPage'),
  PAYMENT_PAYER_SELECT: selectPayer,
  FINISH_RECEIVE_PAYMENT: () => import('./receiving/FinishReceivePaymentPage'),
  CREATE_TICKET: () => import('./tickets/CreateTicketPage'),
  TICKETS: () => import('./tickets/TicketsSearchPage'),
  CONFIRM_PAYMENT: confirmation,
  CONFIRM_RECEIVE_PAYMENT: confirmation,
};
