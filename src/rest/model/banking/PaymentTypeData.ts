import type { CustomField } from '@/rest/model/common/CustomField';
import type { AvailabilityEnum, MaturityPolicyEnum } from '@/rest/model/enums';
import type { Currency } from './Currency';

/** What the form of one type of payment needs to know. */
export interface PaymentTypeData {
  readonly currency?: Currency;
  readonly fixedAmount?: string;
  readonly customFields?: readonly CustomField[];
  /** Above zero the payment can be made on a later day. */
  readonly maxInstallments?: number;
  readonly allowsRecurringPayments?: boolean;
  /** Of a payment request. */
  readonly defaultExpirationDate?: string;
  readonly hideExpirationDate?: boolean;
  readonly descriptionAvailability?: AvailabilityEnum;
  /** In place of the availability before 4.11. */
  readonly requiresDescription?: boolean;

  // Before 4.17
  readonly maturityPolicy?: MaturityPolicyEnum;
  readonly limitedAwaitingAuthorization?: boolean;
  readonly DRateCreationValue?: string;
}
