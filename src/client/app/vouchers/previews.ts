import { HandOver } from '@/client/model/HandOver';
import { wasSent } from '@/client/ui/frames/moveMoney';
import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';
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

// The parameters stand for an entry of the history, whose page is built anew on each return.
const shown = new WeakSet<Page['parameters']>();

/** Refuses a page that was opened without its preview. Null for one in the history whose preview was sent or cleared. */
export function takePreview<T>(handOver: HandOver<T>, page: Page): T | null {
  if (wasSent(page)) {
    // The user comes to the form before it, which would still be filled in.
    shell().navigation.releaseKeptPages();
    return null;
  }
  if (shown.has(page.parameters)) return handOver.take(page);
  const value = handOver.require(page);
  shown.add(page.parameters);
  return value;
}
