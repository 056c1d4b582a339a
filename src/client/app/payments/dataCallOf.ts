import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { ExternalPaymentsApi } from '@/rest/api/banking/ExternalPaymentsApi';
import { PaymentRequestsApi } from '@/rest/api/banking/PaymentRequestsApi';
import { PaymentsApi } from '@/rest/api/banking/PaymentsApi';
import type { Call, RequestOf } from '@/rest/ask';
import type { PaymentData } from '@/rest/model/banking/PaymentData';

type DataCall = Call<RequestOf<typeof PaymentsApi.dataForPerformPayment>, PaymentData>;

/**
 * The operation that loads the data of the payment form. Callers can always pass the other party as "to", although it
 * isn't sent to the server for an external payment.
 */
export function dataCallOf(mode: PaymentMode | null): DataCall {
  if (mode === PaymentMode.REQUEST) return PaymentRequestsApi.dataForSendPaymentRequest;
  return mode === PaymentMode.EXTERNAL
    ? ExternalPaymentsApi.dataForPerformExternalPayment
    : PaymentsApi.dataForPerformPayment;
}
