import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { PaymentRequestSchedulingEnum } from '@/rest/model/enums';
import type { DateTime } from '@/rest/model/json/DateTime';
import type { Decimal } from '@/utils/Decimal';

export interface AcceptOrReschedulePaymentRequest {
  readonly comments: string | null;
  /** Without a date the payment is processed at once. */
  readonly processDate: DateTime | string | null;
}

export interface SendPaymentRequest {
  readonly subject?: string | null;
  readonly type?: string | null;
  readonly amount?: Decimal | string | null;
  readonly description?: string | null;
  readonly customValues?: CustomValues | null;
  readonly expirationDate?: DateTime | string | null;
  readonly scheduling?: PaymentRequestSchedulingEnum | null;
  readonly firstInstallmentIsImmediate?: boolean | null;
  readonly installmentsCount?: number | null;
}

export const PaymentRequestsApi = operations('PaymentRequestsApi', {
  acceptPaymentRequest: {
    send: 'POST /payment-requests/{key}/accept',
    body: { acceptOrReschedulePaymentRequest: object<AcceptOrReschedulePaymentRequest> },
    confirmed: true,
    result: object<Transaction>,
  },
  cancelPaymentRequest: {
    send: 'POST /payment-requests/{key}/cancel',
    optionalBody: { body: text },
    confirmed: true,
  },
  changePaymentRequestExpirationDate: {
    send: 'POST /payment-requests/{key}/change-expiration',
    body: {
      changePaymentRequestExpirationDate: object<{
        comments: string | null;
        newExpirationDate: DateTime | string | null;
      }>,
    },
    confirmed: true,
  },
  dataForSendPaymentRequest: {
    send: 'GET /{owner}/payment-requests/data-for-send',
    query: { to: text, type: text },
    result: object<PaymentData>,
  },
  previewPaymentRequest: {
    send: 'GET /payment-requests/{key}/preview',
    result: object<PaymentPreview>,
  },
  rejectPaymentRequest: {
    send: 'POST /payment-requests/{key}/reject',
    optionalBody: { body: text },
    confirmed: true,
  },
  reschedulePaymentRequest: {
    send: 'POST /payment-requests/{key}/reschedule',
    body: { acceptOrReschedulePaymentRequest: object<AcceptOrReschedulePaymentRequest> },
    confirmed: true,
    result: object<Transaction>,
  },
  sendPaymentRequest: {
    send: 'POST /{owner}/payment-requests',
    once: true,
    body: { sendPaymentRequest: object<SendPaymentRequest> },
    result: object<Transaction>,
  },
});
