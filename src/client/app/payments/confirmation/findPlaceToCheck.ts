import { Parameters } from '@/client/model/Parameters';
import { Period } from '@/client/model/Period';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { PaymentSchedulingEnum, TransactionKind } from '@/rest/model/enums';
import type { Confirmation } from './Confirmation';
import type { Destination } from './sendConfirmed';

/**
 * The page where the user can check if the payment was made or changed; null if the user has no such page.
 * @param begin when the day began on which the payment was sent: it may be over by now
 */
export function findPlaceToCheck(confirmation: Confirmation, begin?: string | null): Destination | null {
  const { preview, mode, isReceiving, kind, ticket, transactionId } = confirmation;
  const { hasPermission } = MobilePermissions;
  const parameters = new Parameters();
  if (kind) {
    parameters.set('id', transactionId);
    parameters.setEnums('kind', TransactionKind, kind);
    return { anchor: 'TRANSACTION_DETAILS', parameters };
  }
  if (ticket) return { anchor: 'PAYMENT_DETAILS', parameters: Parameters.of({ ticket }) };
  if (mode === PaymentMode.EXTERNAL) {
    return hasPermission('externalPayments') ? { anchor: 'EXTERNAL_PAYMENTS', parameters } : null;
  }
  if ((preview?.payment?.scheduling ?? PaymentSchedulingEnum.DIRECT) !== PaymentSchedulingEnum.DIRECT) {
    return hasPermission('scheduledPayments') ? { anchor: 'SCHEDULED_PAYMENTS', parameters } : null;
  }
  const typeId = EntityHelper.getIdentifier((isReceiving ? preview?.toAccount : preview?.fromAccount)?.type);
  if (Configuration.isPosMode()) {
    return typeId
      ? { anchor: 'TRANSACTION_SEARCH', parameters: Parameters.of({ typeId, period: Period.TODAY, begin }) }
      : { anchor: 'TRANSACTIONS', parameters };
  }
  if (!typeId || !hasPermission('viewAccountInformation')) return null;
  return { anchor: 'ACCOUNT_DETAILS', parameters: Parameters.of({ typeId }) };
}
