import { operations } from '@/rest/api/operations';

export const RecurringPaymentsApi = operations('RecurringPaymentsApi', {
  blockRecurringPayment: { send: 'POST /recurring-payments/{key}/block', confirmed: true },
  cancelRecurringPayment: { send: 'POST /recurring-payments/{key}/cancel', confirmed: true },
  unblockRecurringPayment: { send: 'POST /recurring-payments/{key}/unblock', confirmed: true },
});
