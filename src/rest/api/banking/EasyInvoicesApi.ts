import { decimal, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { EasyInvoiceData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { PerformPayment } from './PaymentsApi';

export const EasyInvoicesApi = operations('EasyInvoicesApi', {
  dataForPerformEasyInvoice: {
    send: 'GET /easy-invoices/data-for-perform/{to}',
    query: {
      amount: decimal,
      currency: text,
      customFields: [text],
      description: text,
      type: text,
    },
    result: object<EasyInvoiceData>,
  },
  performEasyInvoice: {
    send: 'POST /easy-invoices',
    body: { performPayment: object<PerformPayment> },
    confirmed: true,
    result: object<Transaction>,
  },
  previewEasyInvoice: {
    send: 'POST /easy-invoices/preview',
    body: { performPayment: object<PerformPayment> },
    result: object<PaymentPreview>,
  },
});
