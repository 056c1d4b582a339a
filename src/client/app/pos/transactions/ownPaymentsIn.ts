import type { Period } from '@/client/model/Period';
import { DateHelper } from '@/client/utils/format/DateHelper';
import { Configuration } from '@/client/utils/store/Configuration';

/** Limits a query to the payments of this point of sale, so that its totals and its lists agree. */
export function ownPaymentsIn(period: Period) {
  return {
    accessClients: [Configuration.getAccessClientId()],
    includeGeneratedByAccessClient: true,
    datePeriod: DateHelper.fromDatePeriod(DateHelper.getPresetPeriod(period)),
  };
}
