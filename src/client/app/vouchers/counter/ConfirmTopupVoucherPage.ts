/*
 * Loads the data for topping up one voucher, shows just the inputs which that data calls for and
 * turns them into a single top-up request. `buildInformation` creates the amount field, the
 * activation fields and two sets of custom fields, and keeps each in a member that is null when
 * not needed. `confirmTopup` reads these members again on submit, so they must belong to the form
 * on display. Depending on `shouldPreview`, the request is then sent or handed to the preview
 * page.
 */
import { toStringValues } from '@/client/utils/customFields/valueMaps';
import { nullIfNotFound } from '@/client/utils/errorQueries';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import type { SubmitHandler } from '@/client/widgets/confirmation/AuthenticationForm';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { Optional } from '@/client/widgets/core/parts';
import type { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { DataForTopUp } from '@/rest/model/vouchers/voucherData';
import type { TopUpVoucher } from '@/rest/model/vouchers/voucherOrders';
import { topupToConfirm } from '../previews';
import { addCustomFields, createInformationBox, row } from '../voucherParts';
import { formatInCurrencyOf } from '../voucherTexts';
import { ActivationFields } from './ActivationFields';
import { BaseVoucherPage } from './BaseVoucherPage';

/** Asks for the data of a top-up and, for a blank voucher, of its activation. Then tops it up, or opens the preview. */
export class ConfirmTopupVoucherPage extends BaseVoucherPage<DataForTopUp> {
  protected override readonly title = 'VOUCHERS.topupVoucherHeading';
  protected override readonly keptFor = ['PREVIEW_TOPUP_VOUCHER'] as const;
  private amountField: AmountField | null = null;
  private activation: ActivationFields | null = null;
  /**
   * Kept apart from `voucherFields`, though both are shown in one panel, because the request has a
   * separate key for the values of each.
   */
  private paymentFields: CustomFieldForm | null = null;
  private voucherFields: CustomFieldForm | null = null;

  protected override async loadData(): Promise<DataForTopUp> {
    this.readToken();
    const request = { user: this.user, token: this.token };
    // A null from the handler means that there is no such voucher to top up, and the token is then
    // refused below instead of showing a form.
    const data = await this.load(VouchersApi.getVoucherDataForTopUp, request).catch(nullIfNotFound);
    return data ?? this.refuseToken();
  }

  protected override buildInformation(data: DataForTopUp): Optional<Content>[] {
    const { type, amount } = data;
    const customFields = new FormPanel();
    // Only a missing amount makes the user enter one. An amount of zero would still count as
    // given.
    this.amountField = amount === undefined ? this.createAmountField(type, 'VOUCHERS.amount') : null;
    this.activation = data.isActivation ? new ActivationFields(this.inputs, data) : null;
    // Both calls add to the same panel, payment fields first. Whether the panel has content can
    // only be asked after both, as is done at the end of the returned list.
    this.paymentFields = addCustomFields(this.inputs, customFields, data.paymentCustomFields);
    this.voucherFields = addCustomFields(this.inputs, customFields, data.voucherCustomFields);
    return [
      createInformationBox()
        .addRows(
          // The user hasn't typed or scanned this code: it may be that of a stranger's voucher.
          this.parameters.isFromOutside && row('VOUCHERS.token', this.token),
          row('VOUCHERS.amount', formatInCurrencyOf(type, amount)),
        )
        .addNote(type?.voucherDescription),
      this.amountField && new FormPanel(this.amountField),
      this.activation,
      customFields.hasContent() && customFields,
    ];
  }

  protected override getConfirmationInput(data: DataForTopUp): PasswordInput | undefined {
    return data.confirmationPasswordInput;
  }

  protected override getSubmitKey({ shouldPreview }: DataForTopUp): PlainKey {
    return shouldPreview ? 'GENERAL.next' : 'VOUCHERS.topupSubmit';
  }

  protected override getSubmitCommand(data: DataForTopUp): SubmitHandler {
    return (password) => this.confirmTopup(data, password);
  }

  private confirmTopup(data: DataForTopUp, password: string | null): void {
    const { paymentFields, voucherFields } = this;
    this.submitForm(this.amountField, [paymentFields, voucherFields], (amount) => {
      // Spreading null or undefined adds no keys, so a part that wasn't asked for is absent from
      // the request. The activation values come last and would win over an equal key before them.
      const body: TopUpVoucher = {
        ...amount,
        ...(paymentFields && { paymentCustomValues: toStringValues(paymentFields.getCustomValues()) }),
        ...(voucherFields && { voucherCustomValues: toStringValues(voucherFields.getCustomValues()) }),
        ...this.activation?.getValues(),
      };
      // The password isn't passed on here: the preview page asks for its own, according to the
      // preview's `confirmationPasswordInput`.
      if (data.shouldPreview) return this.openPreview(data, body);
      // An entered amount comes first, then the fixed one: with a fixed amount of 25 there is no
      // amount field, and the text shows 25.
      return this.topup(data, body, formatInCurrencyOf(data.type, body.amount ?? data.amount), password);
    });
  }

  private async openPreview(data: DataForTopUp, body: TopUpVoucher): Promise<void> {
    const preview = await this.previewTopup(body);
    // Must precede the opening, as the preview page takes both parts while loading. It needs
    // `data` to know whether this is an activation and to call `topup`.
    topupToConfirm.give({ preview, data });
    this.navigation.open('PREVIEW_TOPUP_VOUCHER');
  }
}
