import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { shell } from '@/client/utils/shell';

/** The pages from which the user can open a voucher or its transactions. */
const ORIGINS: readonly MobilePageAnchor[] = [
  'REDEEM_VOUCHER',
  'TOPUP_VOUCHER',
  'VOUCHER_SEARCH',
  'BUY_VOUCHER',
  'SEND_VOUCHER',
  'PAYMENT_DETAILS',
  'TRANSFER_DETAILS',
  'TRANSACTION_DETAILS',
  'NOTIFICATIONS',
];

/** Goes back to the nearest page among `ORIGINS` and `further`, past the forms and previews in between. */
export function goBackToOrigin(...further: readonly MobilePageAnchor[]): void {
  shell().navigation.back({ anchors: [...ORIGINS, ...further] });
}
