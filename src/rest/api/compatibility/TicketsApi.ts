import { decimal, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { EasyInvoiceData } from '@/rest/model/banking/PaymentData';

/** For servers older than 4.12. */
export const TicketsApi = operations('TicketsApi', {
  getDataForEasyInvoice: {
    send: 'GET /tickets/data-for-easy-invoice/{user}',
    query: { amount: decimal, type: text, currency: text, customFields: [text] },
    result: object<EasyInvoiceData>,
  },
});
