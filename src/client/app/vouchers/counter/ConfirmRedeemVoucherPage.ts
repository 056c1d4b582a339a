/*
 * Loads what the server requires for redeeming one voucher, builds the form from that answer and,
 * on submit, either redeems or hands a preview to the next page. The answer is kept in `data`;
 * `buildInformation` derives the amount field and the custom fields from it, and submitting reads
 * all three. They must therefore be filled before the page decides whether there is anything to
 * ask. If there isn't and a preview is due, the page leads straight on to it.
 */
import type { PageContent } from '@/client/ui/PageConfiguration';
import {
  allowsPartialRedeems,
  getPaymentCustomFields,
  setPaymentCustomValues,
} from '@/client/utils/compatibility/vouchers';
import { toStringValues } from '@/client/utils/customFields/valueMaps';
import { isInternalErrorOfKind } from '@/client/utils/errorQueries';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import type { SubmitHandler } from '@/client/widgets/confirmation/AuthenticationForm';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { Optional } from '@/client/widgets/core/parts';
import type { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { ErrorKind } from '@/rest/model/enums';
import type { DataForRedeem } from '@/rest/model/vouchers/voucherData';
import type { RedeemVoucher } from '@/rest/model/vouchers/voucherOrders';
import { redeemToConfirm } from '../previews';
import { addCustomFields, createInformationBox, row } from '../voucherParts';
import { formatInCurrencyOf } from '../voucherTexts';
import { BaseVoucherPage } from './BaseVoucherPage';

/** Shows the voucher and asks for what redeeming it requires. Then redeems it or, if required, opens a preview. */
export class ConfirmRedeemVoucherPage extends BaseVoucherPage<DataForRedeem> {
  protected override readonly title = 'VOUCHERS.redeemVoucherHeading';
  protected override readonly asksCustomer = true;
  /**
   * Stays empty when `loadData` gives null. `createWidget` then finds no `shouldPreview` and
   * returns what the base class built.
   */
  private data: DataForRedeem = {};
  private amountField: AmountField | null = null;
  private customFields: CustomFieldForm | null = null;

  protected override async createWidget(): Promise<PageContent> {
    // Must be awaited first: `data` and the two form members get their values in `loadData` and
    // `buildInformation`, and the check below would otherwise see their empty initial state.
    const built = await super.createWidget();
    const { shouldPreview, pinInput } = this.data;
    const asks = pinInput || this.amountField || this.customFields;
    // A form with nothing to fill in is skipped. With `shouldPreview` set, no PIN, no partial
    // redeem and no custom fields, `leadOn` opens the preview with a null body. A PIN input alone
    // is enough to keep the form.
    return shouldPreview && !asks ? { leadOn: () => this.openPreview(null) } : built;
  }

  protected override async loadData(): Promise<DataForRedeem | null> {
    // Comes before the request, which sends `this.token`.
    this.readToken();
    try {
      this.data = await this.load(VouchersApi.getVoucherDataForRedeem, {
        user: this.user,
        token: this.token,
      });
      return this.data;
    } catch (error) {
      // A voucher that was redeemed after the user had left mustn't bar the way back.
      if (this.entry.isRevisited && isInternalErrorOfKind(error, ErrorKind.REDEEM_VOUCHER)) return null;
      // Other errors go on to the caller, and so does the same redeem error on a first visit,
      // where the user has to learn of it.
      throw error;
    }
  }

  protected override buildInformation(data: DataForRedeem): Optional<Content>[] {
    const { token, type, amount, balance } = data;
    const isPartial = allowsPartialRedeems(data);
    // Without partial redeems there is no amount to choose, so the body carries none and
    // `confirmRedeem` falls back to the balance for its text.
    this.amountField = isPartial ? this.createAmountField(type, 'VOUCHERS.amountToRedeem') : null;
    const form = new FormPanel(this.amountField);
    this.customFields = addCustomFields(this.inputs, form, getPaymentCustomFields(data));
    // With partial redeems the row is labelled as a balance. Otherwise it is the amount, but still
    // prefers the balance: an amount of 50 with a balance of 20 shows 20, and without a balance
    // 50.
    const information = createInformationBox()
      .addRows(
        row('VOUCHERS.token', token),
        isPartial
          ? row('VOUCHERS.balance', formatInCurrencyOf(type, balance))
          : row('VOUCHERS.amount', formatInCurrencyOf(type, balance ?? amount)),
      )
      .addNote(type?.voucherDescription);
    return [information, form.hasContent() && form];
  }

  protected override getConfirmationInput({ pinInput }: DataForRedeem): PasswordInput | undefined {
    return pinInput;
  }

  protected override canSendPin({ canSendPin }: DataForRedeem): boolean {
    return canSendPin === true;
  }

  protected override getSubmitKey({ shouldPreview }: DataForRedeem): PlainKey {
    return shouldPreview ? 'GENERAL.next' : 'VOUCHERS.redeemSubmit';
  }

  protected override getSubmitCommand(): SubmitHandler {
    return (pin) => this.confirmRedeem(pin);
  }

  private confirmRedeem(pin: string | null): void {
    const { customFields, data } = this;
    this.submitForm(this.amountField, [customFields], (amount) => {
      // A null PIN leaves the key out of the body altogether instead of sending a null.
      const body: RedeemVoucher = { ...amount, ...(pin !== null && { pin }) };
      if (customFields) setPaymentCustomValues(body, toStringValues(customFields.getCustomValues()));
      if (data.shouldPreview) return this.openPreview(body);
      // The text names what is really redeemed: 10 if the user entered 10 of a balance of 20, 20
      // if no amount was asked, and the voucher's amount if there is no balance either.
      return this.redeem(body, formatInCurrencyOf(data.type, body.amount ?? data.balance ?? data.amount));
    });
  }

  private async openPreview(body: RedeemVoucher | null): Promise<void> {
    const preview = await this.previewRedeem(body);
    // Has to be handed over before the page opens, because the preview page takes it while
    // loading. `data` goes along since that page needs it to tell whether partial redeems are
    // allowed.
    redeemToConfirm.give({ preview, data: this.data });
    this.navigation.open('PREVIEW_REDEEM_VOUCHER');
  }
}
