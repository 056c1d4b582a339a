import type { AvailabilityEnum, MaturityPolicyEnum } from '@/rest/model/enums';

/** What the form of one type of payment needs to know. */
export interface PaymentTypeData {
  readonly descriptionAvailability?: AvailabilityEnum;
  /** In place of the availability before 4.11. */
  readonly requiresDescription?: boolean;

  // Before 4.17
  readonly maturityPolicy?: MaturityPolicyEnum;
  readonly limitedAwaitingAuthorization?: boolean;
  readonly DRateCreationValue?: string;
}
