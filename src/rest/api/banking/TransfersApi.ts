import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { Transfer } from '@/rest/model/banking/Transaction';

export const TransfersApi = operations('TransfersApi', {
  chargebackTransfer: {
    send: 'POST /transfers/{key}/chargeback',
    optionalBody: { body: text },
    confirmed: true,
    result: text,
  },
  viewTransfer: { send: 'GET /transfers/{key}', result: object<Transfer> },
});
