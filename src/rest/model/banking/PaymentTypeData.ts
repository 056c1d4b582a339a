import type { CustomField } from '@/rest/model/common/CustomField';
import type { AvailabilityEnum, MaturityPolicyEnum } from '@/rest/model/enums';
import type { Currency } from './Currency';

/** What the form of one type of payment needs to know. */
export interface PaymentTypeData {
  readonly currency?: Currency;
  readonly fixedAmount?: string;
  readonly customFields?: readonly CustomField[];
  /** With 1 or more, the payment can also be made on a later day; with 2 or more, also in installments. */
  readonly maxInstallments?: number;
  readonly allowsRecurringPayments?: boolean;
  /** For payment requests. */
  readonly defaultExpirationDate?: string;
  readonly hideExpirationDate?: boolean;
  readonly descriptionAvailability?: AvailabilityEnum;
  /** Sent by servers before 4.11 in place of `descriptionAvailability`. */
  readonly requiresDescription?: boolean;

  // Sent by servers before 4.17
  readonly maturityPolicy?: MaturityPolicyEnum;
  readonly limitedAwaitingAuthorization?: boolean;
  readonly DRateCreationValue?: string;
}
