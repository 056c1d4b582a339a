import type { Period } from '@/client/model/Period';
import { DateHelper } from '@/client/utils/format/DateHelper';
import { Configuration } from '@/client/utils/store/Configuration';

/** The query for the payments of this point of sale. Totals and lists both use it, so that they agree. */
export function ownPaymentsIn(period: Period) {
  return {
    accessClients: [Configuration.getAccessClientId()],
    includeGeneratedByAccessClient: true,
    datePeriod: DateHelper.fromDatePeriod(DateHelper.getPresetPeriod(period)),
  };
}
