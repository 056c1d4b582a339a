import { operations } from '@/rest/api/operations';

export const ScheduledPaymentsApi = operations('ScheduledPaymentsApi', {
  blockScheduledPayment: { send: 'POST /scheduled-payments/{key}/block', confirmed: true },
  cancelScheduledPayment: { send: 'POST /scheduled-payments/{key}/cancel', confirmed: true },
  settleScheduledPayment: { send: 'POST /scheduled-payments/{key}/settle-remaining', confirmed: true },
  unblockScheduledPayment: { send: 'POST /scheduled-payments/{key}/unblock', confirmed: true },
});
