import type { Transfer } from '@/rest/model/banking/Transaction';
import { object, text } from './kinds';
import { operations } from './operations';

export const TransfersApi = operations('TransfersApi', {
  chargebackTransfer: {
    send: 'POST /transfers/{key}/chargeback',
    optionalBody: { body: text },
    confirmed: true,
    result: text,
  },
  viewTransfer: { send: 'GET /transfers/{key}', query: { fields: [text] }, result: object<Transfer> },
});
