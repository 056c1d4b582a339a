import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { PaymentSchedulingEnum } from '@/rest/model/enums';
import type { DateTime } from '@/rest/model/json/DateTime';
import type { TimeInterval } from '@/rest/model/json/ranges';
import type { Decimal } from '@/utils/Decimal';

export interface PerformPayment {
  readonly subject?: string | null;
  readonly type?: string | null;
  readonly amount?: Decimal | string | null;
  readonly description?: string | null;
  readonly customValues?: CustomValues | null;
  readonly scheduling?: PaymentSchedulingEnum | null;
  readonly firstInstallmentDate?: DateTime | string | null;
  readonly installmentsCount?: number | null;
  readonly firstOccurrenceDate?: DateTime | string | null;
  readonly occurrencesCount?: number | null;
  readonly occurrenceInterval?: TimeInterval | null;
  /** "Challence" is how the server spells it. */
  readonly nfcChallence?: string | null;
}

export const PaymentsApi = operations('PaymentsApi', {
  dataForPerformPayment: {
    send: 'GET /{owner}/payments/data-for-perform',
    query: { to: text, type: text },
    result: object<PaymentData>,
  },
  performPayment: {
    send: 'POST /{owner}/payments',
    body: { performPayment: object<PerformPayment> },
    confirmed: true,
    result: object<Transaction>,
  },
  previewPayment: {
    send: 'POST /{owner}/payments/preview',
    body: { performPayment: object<PerformPayment> },
    result: object<PaymentPreview>,
  },
});
