import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { shell } from '@/client/utils/shell';

/** The pages from which the user comes both to a voucher and to its transactions. */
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

/** Goes to the nearest of these pages and the further ones, past the forms and previews in between. */
export function goBackToOrigin(...further: readonly MobilePageAnchor[]): void {
  shell().navigation.back({ anchors: [...ORIGINS, ...further] });
}
