import { HandOver } from '@/client/model/HandOver';
import type { FilesAndImages } from '@/rest/model/common/CustomField';
import type {
  BuyVoucherPreview,
  DataForBuy,
  DataForRedeem,
  DataForTopUp,
  RedeemPreview,
  TopUpPreview,
} from '@/rest/model/vouchers/voucherData';

// What the forms give to their previews. It may hold a PIN.

export interface PurchaseToConfirm {
  readonly preview: BuyVoucherPreview;
  readonly isSending: boolean;
  /** Of the form: it has the definitions of the custom fields. */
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
