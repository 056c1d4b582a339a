import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview, TicketApproval } from '@/rest/model/banking/PaymentPreview';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { PerformPayment } from './PaymentsApi';

export const TicketsApi = operations('TicketsApi', {
  approveTicket: {
    send: 'POST /tickets/{ticket}/approve',
    confirmed: true,
    result: object<TicketApproval>,
  },
  dataForNewTicket: {
    send: 'GET /{user}/tickets/data-for-new',
    query: { type: text, payer: text },
    result: object<PaymentData>,
  },
  newTicket: {
    send: 'POST /{user}/tickets',
    once: true,
    body: { ticketNew: object<PerformPayment> },
    result: object<Transaction>,
  },
  previewTicket: {
    send: 'POST /tickets/{ticket}/preview',
    result: object<PaymentPreview>,
  },
  viewTicket: { send: 'GET /tickets/{ticket}', result: object<Transaction> },
});
