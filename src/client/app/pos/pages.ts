import { PaymentFlow } from '@/client/model/PaymentFlow';
import type { FeaturePages } from '@/client/ui/pageFactory';
import { Configuration } from '@/client/utils/store/Configuration';

const selectPayer = () => import('./receiving/SelectPayerPage');

export const posPages: FeaturePages = {
  POS_ASSIGN: () => import('./assignment/PosAssignPage'),
  POS_INFORMATION: () => import('./assignment/PosInformationPage'),
  RECEIVE_PAYMENT: () =>
    Configuration.getPaymentFlow() === PaymentFlow.USER_FIRST
      ? selectPayer()
      : import('./receiving/ReceivePaymentPage'),
  PAYMENT_PAYER_SELECT: selectPayer,
  FINISH_RECEIVE_PAYMENT: () => import('./receiving/FinishReceivePaymentPage'),
};
