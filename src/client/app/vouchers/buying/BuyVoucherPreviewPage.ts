/*
 * Lets the user check a voucher order before any money moves. The purchase arrives through
 * takePreview, and createWidget builds the page from it: a header, the total, and the details and
 * buttons, which the credential step wraps. A tap on the button runs the credential step, which
 * calls confirm with the password or null, and confirm hands the previewed order to purchase. The
 * helpers below only turn the preview into rows and formatted amounts.
 */
import { createCancelButton } from '@/client/ui/frames/createCancelButton';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { getVoucherTitle } from '@/client/utils/compatibility/vouchers';
import { toCustomFieldValues } from '@/client/utils/customFields/valueMaps';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import { onlyOpens } from '@/client/widgets/core/opens';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import { column } from '@/client/widgets/forms/column';
import type { DetailsBox, DetailsRow } from '@/client/widgets/forms/DetailsBox';
import { VoucherGiftEnum } from '@/rest/model/enums';
import type { BuyVoucherPreview } from '@/rest/model/vouchers/voucherData';
import { isBlank } from '@/utils/MobileUtils';
import { type PurchaseToConfirm, purchaseToConfirm, takePreview } from '../previews';
import { createInformationBox, createVoucherHeader, row } from '../voucherParts';
import { formatUsage } from '../voucherTexts';
import { purchase } from './purchase';

/** Shows the server's preview for buying or sending vouchers, and lets the user confirm it. */
export class BuyVoucherPreviewPage extends Page {
  /**
   * Stays false until createWidget has read the handed-over purchase, so a title asked for before
   * that has the wording for buying.
   */
  private isSending = false;

  /**
   * A function and not a fixed text, because isSending gets its value only in createWidget.
   */
  protected override readonly title = () =>
    message(this.isSending ? 'VOUCHERS.previewSendHeading' : 'VOUCHERS.previewBuyHeading');

  protected override createWidget(): PageContent {
    const handedOver = takePreview(purchaseToConfirm, this);
    // Without a handed-over purchase there is nothing to confirm.
    if (!handedOver) return this.leadBack();
    const { preview, isSending } = handedOver;
    const { type, confirmationPasswordInput: input, sendVoucher = {}, buyVoucher = {} } = preview;
    this.isSending = isSending;

    const title = getVoucherTitle(type);
    // A picture or a title is enough for a header. With neither it is null, and the calls on it
    // below are skipped.
    const header = type?.image || !isBlank(title) ? createVoucherHeader(type?.image?.url, title) : null;
    const submitKey = isSending ? 'VOUCHERS.sendSubmit' : 'VOUCHERS.buySubmit';
    const credential = new CredentialStep({
      allowsBiometrics: false,
      confirmText: message(submitKey),
      // Only the header has to be hidden here. The total stands outside credential.around, so the
      // user still sees what they pay while typing the credential.
      onToggle: (isAsking) => header?.toggleAttribute('hidden', isAsking),
    });
    // Holds one key only, because purchase looks for sendVoucher to tell sending from buying. An
    // order with both keys would be sent.
    const order = isSending ? { sendVoucher } : { buyVoucher };
    const total = formatTotal(preview);
    const confirm = (confirmationPassword: string | null) =>
      purchase(this, { credential, title, total, order, input, confirmationPassword, replacesPage: true });
    const goOn = () => credential.run(input, confirm);
    // If a credential is required, the tap only leads to its form, so the button says "next".
    // Otherwise the tap places the order, and the button names that action.
    const next = new ActionButton({
      key: input ? 'GENERAL.next' : submitKey,
      onTap: input ? onlyOpens(goOn) : goOn,
    });
    return column(
      header,
      new DetailsHead({ amount: total }),
      credential.around(
        createDetails(handedOver, header),
        new ActionPanel(next, createCancelButton('VOUCHERS.cancel')),
      ),
    );
  }
}

function formatTotal({ paymentPreview }: BuyVoucherPreview): string {
  return formatMoney(paymentPreview?.currency, paymentPreview?.totalAmount);
}

function createDetails(
  { preview, data, voucherUploads, paymentUploads }: PurchaseToConfirm,
  header: HTMLElement | null,
): DetailsBox {
  // Taken without the empty defaults of createWidget: here a missing order must stay undefined, or
  // the rows that belong to only one kind of order would lose their condition.
  const { type, buyVoucher, sendVoucher, owner } = preview;
  const { voucherCustomValues, paymentCustomValues } = buyVoucher ?? sendVoucher ?? {};
  return createInformationBox(header)
    .addRows(
      row('VOUCHERS.title', getVoucherTitle(type)),
      row('VOUCHERS.sentToEmail', sendVoucher?.email),
      sendVoucher && owner && row('VOUCHERS.owner', new ProfileLink(owner)),
      ...describeAmounts(preview),
      buyVoucher &&
        type?.gift === VoucherGiftEnum.CHOOSE &&
        row('VOUCHERS.buyUsage', formatUsage(buyVoucher.gift)),
    )
    .addCustomValues(toCustomFieldValues(data.voucherCustomFields, voucherCustomValues, voucherUploads))
    .addCustomValues(toCustomFieldValues(data.paymentCustomFields, paymentCustomValues, paymentUploads))
    .addNote(sendVoucher?.message, message('VOUCHERS.message'));
}

/**
 * Buying 3 vouchers of 10 gives three rows: the number 3, the amount 10 for each, and the total.
 * The total comes from the payment preview and is not multiplied here. A single voucher, or one
 * that is sent, needs only the row with the total.
 */
function describeAmounts(preview: BuyVoucherPreview): DetailsRow[] {
  const { buyVoucher, paymentPreview } = preview;
  if (!buyVoucher || buyVoucher.count === 1) return [row('VOUCHERS.amount', formatTotal(preview))];
  return [
    row('VOUCHERS.numberOfVouchers', formatter().formatInteger(buyVoucher.count)),
    row('VOUCHERS.amountPerVoucher', formatMoney(paymentPreview?.currency, buyVoucher.amount)),
    row('VOUCHERS.totalAmount', formatTotal(preview)),
  ];
}
