/*
 * Shows the form for buying or sending vouchers and takes it to the next step. A tap on the button
 * waits for uploads, runs the credential step and then calls `submit`. From there, either the
 * purchase is made at once, or the server is asked for a preview, which is handed to the preview
 * page through `purchaseToConfirm`. The anchor decides between buying and sending, and the
 * server's version whether buying has a preview.
 */
import { Icon } from '@/client/model/Icon';
import { createCancelButton } from '@/client/ui/frames/createCancelButton';
import { Page } from '@/client/ui/Page';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { getConfirmationPasswordInput, getVoucherTitle } from '@/client/utils/compatibility/vouchers';
import { getFilesAndImages } from '@/client/utils/customFields/valueMaps';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import { isOlderThan } from '@/rest/isOlderThan';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { DataForBuy } from '@/rest/model/vouchers/voucherData';
import { Decimal } from '@/utils/Decimal';
import { purchaseToConfirm } from '../previews';
import { BuyVoucherForm } from './BuyVoucherForm';
import { createTermsBox } from './createTermsBox';
import { purchase } from './purchase';

/** Buys vouchers of one type, or sends one by e-mail. A preview follows, except for buying on old servers. */
export class BuyVoucherPage extends Page {
  protected override readonly keptFor = ['BUY_VOUCHER_PREVIEW'] as const;
  private readonly isSending = this.anchor === 'SEND_VOUCHER';
  private readonly credential = this.inputs.registerForm(new CredentialStep());

  protected override readonly title = () =>
    message(this.isSending ? 'VOUCHERS.sendHeading' : 'VOUCHERS.buyHeading');

  protected override async createWidget(): Promise<Content> {
    const { isSending } = this;
    // Both calls take the same parameters and give the same kind of data, so the rest of the page
    // needs just one path.
    const getData = isSending ? VouchersApi.getVoucherDataForSend : VouchersApi.getVoucherDataForBuy;
    const data = await this.load(getData, {
      user: 'self',
      type: this.parameters.getRequiredString('typeId'),
    });
    const input = getConfirmationPasswordInput(data);
    const form = new BuyVoucherForm(this.inputs, data, isSending);
    // The label says "submit" only if no confirmation input is needed and the server is older than
    // 15.0. In other cases it says "next".
    const next = new ActionButton({
      key: input || !isOlderThan(15, 0) ? 'GENERAL.next' : 'VOUCHERS.submit',
      // Uploads are awaited before the credential step, so the user isn't asked for a password
      // while files are still on their way. `submit` waits once more, this time for the two groups
      // of custom fields.
      onTap: () =>
        UploadHandler.runAfterUploads(() =>
          this.credential.run(input, (password) => this.submit(data, form, password)),
        ),
    });
    // The credential step wraps the whole content, not just the form.
    return column(
      this.credential.around(
        this.createHeader(data),
        createTermsBox(data, isSending),
        form,
        new ActionPanel(next, createCancelButton('VOUCHERS.cancel')),
      ),
    );
  }

  private createHeader({ type }: DataForBuy): Content {
    const heading = message(this.isSending ? 'VOUCHERS.send' : 'VOUCHERS.buy');
    const party = { picture: { image: type?.image, icon: Icon.BUY_VOUCHER }, name: getVoucherTitle(type) };
    return new DetailsHead({ heading, party });
  }

  /**
   * Clears the marks of an earlier attempt first, so that only problems of this one are shown. The
   * password is used only when buying at once; `openPreview` doesn't receive it.
   */
  private submit(data: DataForBuy, form: BuyVoucherForm, password: string | null): void {
    this.inputs.clearValidationMarks();
    const buysAtOnce = !this.isSending && isOlderThan(15, 0);
    const send = () => (buysAtOnce ? this.buy(data, form, password) : this.openPreview(data, form));
    UploadHandler.runAfterUploads(send, [form.paymentFields, form.voucherFields]);
  }

  private buy(data: DataForBuy, form: BuyVoucherForm, confirmationPassword: string | null): Promise<void> {
    const buyVoucher = form.getBuyBody();
    // The total is computed from the body that is sent, so the two can't differ. An amount of
    // 12.50 and a count of 3 give 37.50; a missing count is taken as 1, and without an amount
    // there is no total.
    const total = JsonHelper.getBigDecimal(buyVoucher, 'amount')?.multiply(Decimal.of(buyVoucher.count ?? 1));
    // The confirmation input is passed along with the password already entered. `replacesPage` is
    // false here.
    return purchase(this, {
      credential: this.credential,
      title: getVoucherTitle(data.type),
      total: formatMoney(data.account?.currency, total),
      order: { buyVoucher },
      input: getConfirmationPasswordInput(data),
      confirmationPassword,
      replacesPage: false,
    });
  }

  private async openPreview(data: DataForBuy, form: BuyVoucherForm): Promise<void> {
    const { isSending } = this;
    // The uploads and the body of the request are both read before the first wait. Changes made to
    // the form while the preview loads therefore can't make them disagree.
    const voucherUploads = getFilesAndImages(form.voucherFields?.getCustomValues());
    const paymentUploads = getFilesAndImages(form.paymentFields?.getCustomValues());
    const preview = await (isSending
      ? this.load(VouchersApi.previewSendVoucher, { user: 'self', sendVoucher: form.getSendBody() })
      : this.load(VouchersApi.previewBuyVouchers, { user: 'self', buyVoucher: form.getBuyBody() }));
    // Handed over before the page opens, and only once the preview has loaded. If loading fails,
    // nothing is given and this page stays open.
    purchaseToConfirm.give({ preview, isSending, data, voucherUploads, paymentUploads });
    this.navigation.open('BUY_VOUCHER_PREVIEW');
  }
}
