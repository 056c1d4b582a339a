/*
 * Shows a redeem that the server has previewed, with the balance before and after, and sends it
 * once the user confirms. Nothing is loaded here: the preview and the voucher's data come from the
 * confirmation page through `redeemToConfirm`. `loadData` takes them and sets the page's user and
 * token, which has to happen before the redeem is sent. The request itself is the one contained in
 * the preview, not one built anew.
 */
import { allowsPartialRedeems } from '@/client/utils/compatibility/vouchers';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import type { SubmitHandler } from '@/client/widgets/confirmation/AuthenticationForm';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { RedeemPreview } from '@/rest/model/vouchers/voucherData';
import { type RedeemToConfirm, redeemToConfirm, takePreview } from '../previews';
import { createInformationBox, row } from '../voucherParts';
import { formatInCurrencyOf } from '../voucherTexts';
import { BaseVoucherPage } from './BaseVoucherPage';

export class RedeemVoucherPreviewPage extends BaseVoucherPage<RedeemToConfirm> {
  protected override readonly title = 'VOUCHERS.confirmRedeemVoucher';
  protected override readonly asksCustomer = true;

  protected override loadData(): RedeemToConfirm | null {
    const handedOver = takePreview(redeemToConfirm, this);
    if (!handedOver) return null;
    // The preview's user takes precedence, so that the page works for the user whom the preview is
    // about. Its own user remains if the preview names none.
    this.user = handedOver.preview.user?.id ?? this.user;
    this.token = handedOver.preview.token ?? '';
    return handedOver;
  }

  protected override getPreview({ preview }: RedeemToConfirm): RedeemPreview {
    return preview;
  }

  protected override buildInformation({ preview, data }: RedeemToConfirm): Content[] {
    const { token, type, paymentCustomValues } = preview;
    // Read as decimals, since the balance that remains is calculated below.
    const amount = JsonHelper.getBigDecimal(preview, 'amount');
    // Null without partial redeems, which leaves both balance rows without a value.
    const balance = allowsPartialRedeems(data) ? JsonHelper.getBigDecimal(data, 'balance') : null;
    // The last row subtracts only if both numbers exist: a balance of 50 and an amount of 20 give
    // 30.
    return [
      createInformationBox(this.header)
        .addRows(
          row('VOUCHERS.token', token),
          row('VOUCHERS.currentBalance', formatInCurrencyOf(type, balance)),
          row('VOUCHERS.amountToRedeem', formatInCurrencyOf(type, amount)),
          row('VOUCHERS.balanceAfterRedeem', formatInCurrencyOf(type, amount && balance?.subtract(amount))),
        )
        .addCustomValues(paymentCustomValues)
        .addNote(type?.voucherDescription),
    ];
  }

  protected override getConfirmationInput({ preview }: RedeemToConfirm): PasswordInput | undefined {
    return preview.pinInput;
  }

  protected override canSendPin({ preview }: RedeemToConfirm): boolean {
    return preview.canSendPin === true;
  }

  protected override getSubmitKey(): PlainKey {
    return 'VOUCHERS.redeemSubmit';
  }

  protected override getSubmitCommand({ preview }: RedeemToConfirm): SubmitHandler {
    return (pin) => this.confirmRedeem(preview, pin);
  }

  private confirmRedeem(
    { redeem, pinInput, type, amount }: RedeemPreview,
    pin: string | null,
  ): Promise<void> {
    // The entered PIN replaces the one in `redeem` only if the preview asked for it. Otherwise the
    // request keeps what it already holds.
    return this.redeem({ ...redeem, ...(pinInput && { pin }) }, formatInCurrencyOf(type, amount));
  }
}
