import { HandOver } from '@/client/model/HandOver';
import type { Page } from '@/client/ui/Page';
import type { FilesAndImages } from '@/rest/model/common/CustomField';
import type {
  BuyVoucherPreview,
  DataForBuy,
  DataForRedeem,
  DataForTopUp,
  RedeemPreview,
  TopUpPreview,
} from '@/rest/model/vouchers/voucherData';

// What the voucher forms hand over to the pages that show a preview. It may include the voucher's PIN.

export interface PurchaseToConfirm {
  readonly preview: BuyVoucherPreview;
  readonly isSending: boolean;
  /** The data of the form, which include the definitions of the custom fields. */
  readonly data: DataForBuy;
  readonly voucherUploads: FilesAndImages | null;
  readonly paymentUploads: FilesAndImages | null;
}

export interface RedeemToConfirm {
  readonly preview: RedeemPreview;
  readonly data: DataForRedeem;
}

export interface TopupToConfirm {
  readonly preview: TopUpPreview;
  readonly data: DataForTopUp;
}

export const purchaseToConfirm = new HandOver<PurchaseToConfirm>();
export const redeemToConfirm = new HandOver<RedeemToConfirm>();
export const topupToConfirm = new HandOver<TopupToConfirm>();

export function clearPreviews(): void {
  for (const handOver of [purchaseToConfirm, redeemToConfirm, topupToConfirm]) handOver.clear();
}

/**
 * Takes the preview that the form has handed over. A page that is opened without one is refused. A page that is
 * rebuilt from the history gets null if its preview was already used.
 */
export function takePreview<T>(handOver: HandOver<T>, page: Page): T | null {
  return page.entry.isRevisited ? handOver.take(page) : handOver.require(page);
}
