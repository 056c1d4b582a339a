/*
 * Places a confirmed order and decides what the user sees afterwards. purchase bundles the display
 * texts, the permission check and the follow-up steps into one move, and moveVoucherMoney carries
 * it out with the API call for sending or buying. The answer of the server then goes through
 * describe, which picks the message and the page to open next.
 */
import { FingerprintType } from '@/client/model/access/FingerprintType';
import type { Page } from '@/client/ui/Page';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { FingerprintHelper } from '@/client/utils/biometrics/FingerprintHelper';
import { buyVouchers } from '@/client/utils/compatibility/vouchers';
import { shell } from '@/client/utils/shell';
import { message } from '@/client/utils/text/TranslationHelper';
import type { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import { isPinAsked } from '@/client/widgets/confirmation/confirmOptions';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { VoucherStatusEnum } from '@/rest/model/enums';
import type { VoucherPurchase } from '@/rest/model/vouchers/Voucher';
import type { BuyVoucher, SendVoucher } from '@/rest/model/vouchers/voucherOrders';
import { isBlank } from '@/utils/MobileUtils';
import { moveVoucherMoney, type VoucherMove } from '../moveVoucherMoney';

/**
 * What a page must gather before it can place an order. The title and the total are texts for
 * display and do not become part of the request.
 */
export interface Purchase {
  readonly credential: CredentialStep;
  readonly title: string | null;
  /** The total amount to pay. */
  readonly total: string;
  /**
   * The key that is present decides which call is made and which message follows.
   */
  readonly order: { readonly buyVoucher: BuyVoucher } | { readonly sendVoucher: SendVoucher };
  readonly input: PasswordInput | null | undefined;
  /**
   * Null if no credential was required.
   */
  readonly confirmationPassword: string | null;
  /** Whether the next page takes this page's place in the history. */
  readonly replacesPage: boolean;
}

/** Buys or sends vouchers, offers to store the password, and opens the voucher or the list of vouchers. */
export function purchase(
  page: Page,
  { credential, title, total, order, input, confirmationPassword, replacesPage }: Purchase,
): Promise<void> {
  const common = { user: 'self', confirmationPassword };
  // Empty when buying, and also when sending without an address. getDoneText then falls back to
  // the wording that names no recipient.
  const email = 'sendVoucher' in order ? (order.sendVoucher.email ?? '') : '';
  const move: VoucherMove<VoucherPurchase> = {
    credential,
    voucher: title,
    amount: total,
    // Not the list of open vouchers that old servers have: it lacks those whose payment awaits its authorization.
    checkIn: MobilePermissions.hasPermission('boughtVouchers') && {
      action: 'VIEW_VOUCHERS',
      opens: { anchor: 'VOUCHER_SEARCH' },
    },
    // Runs on the server's answer. A missing list of vouchers counts as empty, so the user is led
    // to the search page.
    describe({ vouchers = [], voucherStatus }) {
      const isPending = voucherStatus === VoucherStatusEnum.PENDING;
      // Handed on below only if a credential was required and isPinAsked is false for it. In the
      // other cases nothing is offered for storing.
      const storePassword = () =>
        FingerprintHelper.storePassword(FingerprintType.CONFIRMATION, input ?? null, confirmationPassword);
      return {
        text: getDoneText(email, isPending),
        isPending,
        before: input && !isPinAsked(input) ? storePassword : undefined,
        openNext: () => showVouchers(vouchers, replacesPage),
      };
    },
  };
  // The check also narrows the type of the order, so that each call gets the body that belongs to
  // it.
  return 'sendVoucher' in order
    ? moveVoucherMoney(page, VouchersApi.sendVoucher, { ...common, ...order }, move)
    : moveVoucherMoney(page, buyVouchers, { ...common, ...order }, move);
}

function getDoneText(email: string, isPending: boolean): string {
  if (isBlank(email)) return message(isPending ? 'VOUCHERS.buyDonePendingStatus' : 'VOUCHERS.buyDone');
  return message(isPending ? 'VOUCHERS.sendDonePendingStatus' : 'VOUCHERS.sendDone', email);
}

/**
 * One id opens that voucher directly. With none, or with several such as 3, the search page opens,
 * and the ids are not passed on.
 */
function showVouchers(ids: readonly string[], replacesPage: boolean): void {
  const { navigation } = shell();
  const move = replacesPage ? 'replace' : 'open';
  if (ids.length === 1) navigation[move]('VOUCHER_DETAILS', { id: ids[0] });
  else navigation[move]('VOUCHER_SEARCH');
}
