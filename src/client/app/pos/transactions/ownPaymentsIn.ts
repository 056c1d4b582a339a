import type { Period } from '@/client/model/Period';
import { DateHelper } from '@/client/utils/format/DateHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { TransferKind } from '@/rest/model/enums';

/**
 * The query for the payments of this point of sale, and for what it gave back. Totals and lists both use it, so that
 * they agree.
 * @param begin an earlier begin than that of the period
 */
export function ownPaymentsIn(period: Period, begin?: string | null) {
  const dates = DateHelper.getPresetPeriod(period);
  return {
    kinds: [TransferKind.PAYMENT, TransferKind.CHARGEBACK],
    accessClients: [Configuration.getAccessClientId()],
    includeGeneratedByAccessClient: true,
    datePeriod: DateHelper.fromDatePeriod(begin ? { ...dates, begin } : dates),
  };
}
