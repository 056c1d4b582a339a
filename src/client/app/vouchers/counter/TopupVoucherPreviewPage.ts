/*
 * Shows a top-up that the server has previewed and sends it after confirmation. The confirmation
 * page leaves the preview and the voucher's data in `topupToConfirm`; `loadData` takes them, and
 * the other methods work on that pair. The preview supplies the texts, the password input and the
 * request to send, while the data tells whether the voucher is being activated too.
 */
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import type { SubmitHandler } from '@/client/widgets/confirmation/AuthenticationForm';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import type { DetailsRow } from '@/client/widgets/forms/DetailsBox';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { SendMediumEnum } from '@/rest/model/enums';
import type { TopUpPreview } from '@/rest/model/vouchers/voucherData';
import { isBlank } from '@/utils/MobileUtils';
import { type TopupToConfirm, takePreview, topupToConfirm } from '../previews';
import { createInformationBox, row } from '../voucherParts';
import { formatInCurrencyOf } from '../voucherTexts';
import { getMediumLabel, getMediumText } from './ActivationFields';
import { BaseVoucherPage } from './BaseVoucherPage';

export class TopupVoucherPreviewPage extends BaseVoucherPage<TopupToConfirm> {
  protected override readonly title = 'VOUCHERS.confirmTopupVoucher';

  protected override loadData(): TopupToConfirm | null {
    const handedOver = takePreview(topupToConfirm, this);
    // Without a handed-over preview there is nothing to confirm, and the token stays as it was.
    if (!handedOver) return null;
    this.token = handedOver.preview.token ?? '';
    return handedOver;
  }

  protected override getPreview({ preview }: TopupToConfirm): TopUpPreview {
    return preview;
  }

  protected override buildInformation({ preview, data }: TopupToConfirm): Content[] {
    const { type, amount } = preview;
    // How the voucher is delivered matters only on activation. For a plain top-up an empty list is
    // spread, which adds no rows.
    return [
      createInformationBox(this.header)
        .addRows(row('VOUCHERS.amount', formatInCurrencyOf(type, amount)))
        .addRows(...(data.isActivation ? describeMedium(getMediumLabel(data), preview) : []))
        .addCustomValues(preview.paymentCustomValues)
        .addCustomValues(preview.voucherCustomValues)
        .addNote(type?.voucherDescription),
    ];
  }

  protected override getConfirmationInput({ preview }: TopupToConfirm): PasswordInput | undefined {
    return preview.confirmationPasswordInput;
  }

  protected override getSubmitKey(): PlainKey {
    return 'VOUCHERS.topupSubmit';
  }

  protected override getSubmitCommand({ preview, data }: TopupToConfirm): SubmitHandler {
    // The request comes from the preview, so what is sent is what the user has just seen. If the
    // preview holds none, an empty one is sent.
    const { topUp = {}, type, amount } = preview;
    return (password) => this.topup(data, topUp, formatInCurrencyOf(type, amount), password);
  }
}

/**
 * An email address takes precedence: if the request has one, a phone number isn't mentioned.
 */
function describeMedium(label: PlainKey, { topUp, formattedMobilePhone }: TopUpPreview): DetailsRow[] {
  if (!isBlank(topUp?.email)) {
    return [row(label, getMediumText(SendMediumEnum.EMAIL)), row('VOUCHERS.email', topUp?.email)];
  }
  // With neither an address nor a number the medium is null, and `getMediumText` supplies the text
  // for that case.
  const medium = isBlank(formattedMobilePhone) ? null : SendMediumEnum.SMS;
  return [row(label, getMediumText(medium)), row('VOUCHERS.mobilePhone', formattedMobilePhone)];
}
