import { CircleStatus } from '@/client/model/CircleStatus';
import { Parameters } from '@/client/model/Parameters';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { CHECK_PAYMENT } from '@/client/ui/frames/createOutcome';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { PaymentSchedulingEnum } from '@/rest/model/enums';
import type { Confirmation } from './Confirmation';
import type { Destination, Outcome } from './sendConfirmed';
import { formatTotal } from './summary';

/** What is said while nobody knows whether the money has moved. */
export function getUnknownOutcome(confirmation: Confirmation): Outcome {
  const destination = confirmation.kind ? null : findPlaceToCheck(confirmation);
  return { status: CircleStatus.WAITING, text: message(CHECK_PAYMENT), destination };
}

/** The same for a notice on another page. */
export function describeLostAnswer(confirmation: Confirmation): string {
  return [message(CHECK_PAYMENT), formatTotal(confirmation)].filter(Boolean).join(': ');
}

/** Where the user can see whether the payment was made; null when he has no such page. */
function findPlaceToCheck({ preview, mode, isReceiving }: Confirmation): Destination | null {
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
