import { Parameters } from '@/client/model/Parameters';
import { PaymentMode } from '@/client/model/PaymentMode';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { PaymentSchedulingEnum } from '@/rest/model/enums';
import type { Confirmation } from './Confirmation';
import type { Destination } from './sendConfirmed';

/** Where the user can see whether the payment was made; null when he has no such page. */
export function findPlaceToCheck({ preview, mode, isReceiving }: Confirmation): Destination | null {
  const { hasPermission } = MobilePermissions;
  const parameters = new Parameters();
  if (mode === PaymentMode.EXTERNAL) {
    return hasPermission('externalPayments') ? { anchor: 'EXTERNAL_PAYMENTS', parameters } : null;
  }
  if (Configuration.isPosMode()) return { anchor: 'TRANSACTIONS', parameters };
  if ((preview?.payment?.scheduling ?? PaymentSchedulingEnum.DIRECT) !== PaymentSchedulingEnum.DIRECT) {
    return hasPermission('scheduledPayments') ? { anchor: 'SCHEDULED_PAYMENTS', parameters } : null;
  }
  const typeId = EntityHelper.getIdentifier((isReceiving ? preview?.toAccount : preview?.fromAccount)?.type);
  if (!typeId || !hasPermission('viewAccountInformation')) return null;
  return { anchor: 'ACCOUNT_DETAILS', parameters: Parameters.of({ typeId }) };
}
