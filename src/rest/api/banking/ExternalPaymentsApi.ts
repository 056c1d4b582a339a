import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { PerformPayment } from './PaymentsApi';

export interface PerformExternalPayment extends PerformPayment {
  readonly toPrincipalType?: string | null;
  readonly toPrincipalValue?: string | null;
}

export const ExternalPaymentsApi = operations('ExternalPaymentsApi', {
  cancelExternalPayment: {
    send: 'POST /external-payments/{key}/cancel',
    optionalBody: { body: text },
    confirmed: true,
  },
  dataForPerformExternalPayment: {
    send: 'GET /{owner}/external-payments/data-for-perform',
    query: { type: text },
    result: object<PaymentData>,
  },
  performExternalPayment: {
    send: 'POST /{owner}/external-payments',
    body: { performExternalPayment: object<PerformExternalPayment> },
    confirmed: true,
    result: object<Transaction>,
  },
  previewExternalPayment: {
    send: 'POST /{owner}/external-payments/preview',
    body: { performExternalPayment: object<PerformExternalPayment> },
    result: object<PaymentPreview>,
  },
});
