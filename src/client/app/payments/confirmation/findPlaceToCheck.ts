import { Period } from '@/client/model/Period';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { PaymentSchedulingEnum, TransactionKind } from '@/rest/model/enums';
import { nameOf } from '@/rest/model/enums/serverEnum';
import type { Confirmation } from './Confirmation';
import type { Destination } from './sendConfirmed';

/**
 * The page where the user can check if the payment was made or changed; null if the user has no such page.
 * @param begin when the day began on which the payment was sent: it may be over by now
 */
export function findPlaceToCheck(confirmation: Confirmation, begin?: string | null): Destination | null {
  const { preview, mode, isReceiving, kind, ticket, transactionId } = confirmation;
  const { hasPermission } = MobilePermissions;
  if (kind) {
    const parameters = { id: transactionId, kind: nameOf(TransactionKind, kind) };
    return { anchor: 'TRANSACTION_DETAILS', parameters };
  }
  if (ticket) return { anchor: 'PAYMENT_DETAILS', parameters: { ticket } };
  if (mode === PaymentMode.EXTERNAL) {
    return hasPermission('externalPayments') ? { anchor: 'EXTERNAL_PAYMENTS' } : null;
  }
  if ((preview?.payment?.scheduling ?? PaymentSchedulingEnum.DIRECT) !== PaymentSchedulingEnum.DIRECT) {
    return hasPermission('scheduledPayments') ? { anchor: 'SCHEDULED_PAYMENTS' } : null;
  }
  const typeId = EntityHelper.getIdentifier((isReceiving ? preview?.toAccount : preview?.fromAccount)?.type);
  if (Configuration.isPosMode()) {
    return typeId
      ? { anchor: 'TRANSACTION_SEARCH', parameters: { typeId, period: Period.TODAY, begin } }
      : { anchor: 'TRANSACTIONS' };
  }
  if (!typeId || !hasPermission('viewAccountInformation')) return null;
  return { anchor: 'ACCOUNT_DETAILS', parameters: { typeId } };
}
