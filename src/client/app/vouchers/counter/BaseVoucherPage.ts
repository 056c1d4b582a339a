import { createCancelButton } from '@/client/ui/frames/createCancelButton';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { UploadHandler } from '@/client/ui/UploadHandler';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import {
  createRedeemsAction,
  getPaymentCustomValues,
  getVoucherTitle,
  openRedeemResult,
} from '@/client/utils/compatibility/vouchers';
import { isStatus, nullIfNotFound } from '@/client/utils/errorQueries';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { SubmitHandler } from '@/client/widgets/confirmation/AuthenticationForm';
import { CredentialStep } from '@/client/widgets/confirmation/CredentialStep';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { onlyOpens } from '@/client/widgets/core/opens';
import type { Optional } from '@/client/widgets/core/parts';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import type { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { column } from '@/client/widgets/forms/column';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { Call } from '@/rest/ask';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import { PaymentException } from '@/rest/model/errors/exceptions';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import type { VoucherTransaction, VoucherType } from '@/rest/model/vouchers/Voucher';
import type { DataForTopUp, RedeemPreview, TopUpPreview } from '@/rest/model/vouchers/voucherData';
import type { RedeemVoucher, TopUpVoucher } from '@/rest/model/vouchers/voucherOrders';
import { isBlank, isZero } from '@/utils/MobileUtils';
import { moveVoucherMoney, type Success } from '../moveVoucherMoney';
import { createVoucherHeader } from '../voucherParts';
import { formatInCurrencyOf } from '../voucherTexts';

/**
 * Base of the pages that redeem or top up a voucher by its code. They show the voucher, and ask for a PIN or password
 * if one is required.
 */
export abstract class BaseVoucherPage<Data> extends Page {
  /** Whether a customer types the PIN of their voucher, and not the user their own password. */
  protected readonly asksCustomer: boolean = false;
  protected user = 'self';
  protected token = '';
  /** Null if the voucher has no picture. */
  protected header: HTMLElement | null = null;
  private readonly credential = this.inputs.registerForm(
    new CredentialStep({
      allowsBiometrics: false,
      onToggle: (isAsking) => this.toggleConfirmation(isAsking),
    }),
  );

  /** Null if there is no voucher to show: the user then returns to the page before. */
  protected abstract loadData(): Data | null | Promise<Data | null>;

  protected abstract buildInformation(data: Data): readonly Optional<Content>[];

  /** The returned command gets the PIN of the voucher or the password of the user, or null if neither is required. */
  protected abstract getSubmitCommand(data: Data): SubmitHandler;

  protected abstract getConfirmationInput(data: Data): PasswordInput | undefined;

  protected abstract getSubmitKey(data: Data): PlainKey;

  protected canSendPin(_data: Data): boolean {
    return false;
  }

  /** The preview whose voucher and amount are shown at the top of the page. */
  protected getPreview(_data: Data): RedeemPreview | TopUpPreview | null {
    return null;
  }

  protected override async createWidget(): Promise<PageContent> {
    const data = await this.loadData();
    if (!data) return this.leadBack();
    const { type, amount } = this.getPreview(data) ?? {};
    this.header = type?.image ? createVoucherHeader(type.image.url, getVoucherTitle(type)) : null;
    return column(
      this.header,
      new DetailsHead({ amount: formatInCurrencyOf(type, amount) }),
      this.credential.around(...this.buildInformation(data), this.buildActions(data)),
    );
  }

  /** Reads the code from the parameters. */
  protected readToken(): void {
    this.token = this.parameters.getRequiredString('token');
    // No voucher has these codes, and in the path of a request they would lead to another address.
    if (/^\.\.?$/.test(this.token)) this.refuseToken();
  }

  protected refuseToken(): never {
    throw new PaymentException(getInvalidTokenText());
  }

  protected createAmountField(type: VoucherType | undefined, label: PlainKey): AmountField {
    const field = new AmountField(type?.configuration?.currency);
    field.setLabel(message(label));
    field.setMustBePositive(false);
    return this.inputs.registerField(field, 'amount', true);
  }

  /** Checks the form, waits for its uploads, and sends it, including the amount if there is a field for it. */
  protected submitForm(
    amountField: AmountField | null,
    forms: readonly (CustomFieldForm | null)[],
    send: (amount: { readonly amount?: string }) => Promise<void>,
  ): void {
    this.inputs.clearValidationMarks();
    const amount = amountField?.getValue();
    if (amountField && (!amount || isZero(amount))) {
      this.credential.close();
      this.inputs.refuseField('amount', message('PAYMENTS.error.noAmount'));
      return;
    }
    UploadHandler.runAfterUploads(() => send(amount ? { amount: amount.toPlainString() } : {}), forms);
  }

  protected previewRedeem(redeemVoucher: RedeemVoucher | null): Promise<RedeemPreview> {
    const { user, token } = this;
    return this.load(VouchersApi.previewVoucherRedeem, { user, token, redeemVoucher });
  }

  protected previewTopup(topUpVoucher: TopUpVoucher): Promise<TopUpPreview> {
    const { user, token } = this;
    return this.load(VouchersApi.previewVoucherTopUp, { user, token, topUpVoucher });
  }

  protected async redeem(body: RedeemVoucher, amount: string): Promise<void> {
    const { user, token } = this;
    // If the voucher was redeemed meanwhile, say so here: the refusal of the redemption itself may be that of a copy.
    const request = this.loadForWrite(VouchersApi.getVoucherDataForRedeem, { user, token });
    if (!(await request.catch(nullIfNotFound))) this.refuseToken();
    const redeemVoucher = [body.amount, getPaymentCustomValues(body), body.pin].some(hasContent)
      ? body
      : null;
    return this.move(VouchersApi.redeemVoucher, { user, token, redeemVoucher }, amount, (result) => ({
      text: message('VOUCHERS.redeemDone'),
      openNext: () => openRedeemResult(this.navigation, result),
    }));
  }

  protected async topup(
    { isActivation }: DataForTopUp,
    body: TopUpVoucher,
    amount: string,
    confirmationPassword: string | null,
  ): Promise<void> {
    const { user, token } = this;
    // Two phones may activate the same blank voucher: the second would pay for it again.
    const now =
      isActivation && (await this.loadForWrite(VouchersApi.getVoucherDataForTopUp, { user, token }));
    if (now && !now.isActivation) throw new PaymentException(message('VOUCHERS.error.topupAlreadyActivated'));
    const topUpVoucher = Object.values(body).some(hasContent) ? body : null;
    const request = { user, token, topUpVoucher, confirmationPassword };
    return this.move(VouchersApi.topUpVoucher, request, amount, ({ id }) => ({
      text: message('VOUCHERS.topupDone'),
      openNext: () => this.navigation.replace('VOUCHER_TRANSACTION', { id }),
    }));
  }

  private async move<Request>(
    call: Call<Request, VoucherTransaction>,
    request: NoInfer<Request>,
    amount: string,
    describe: (result: VoucherTransaction) => Success,
  ): Promise<void> {
    try {
      await moveVoucherMoney(this, call, request, {
        credential: this.credential,
        voucher: this.token,
        amount,
        hasResult: ({ id, voucherId }) => Boolean(id ?? voucherId),
        describe,
        checkIn: MobilePermissions.hasPermission('viewRedeemed') && createRedeemsAction(),
      });
    } catch (error) {
      if (!isStatus(error, ResponseHttpStatus.NOT_FOUND)) throw error;
      this.notificationHandler.showError(getInvalidTokenText());
    }
  }

  private buildActions(data: Data): ActionPanel {
    const input = this.getConfirmationInput(data);
    const submitKey = this.getSubmitKey(data);
    const submit = () => {
      this.notificationHandler.hideNotice();
      void UploadHandler.runAfterUploads(() => this.showConfirmationForm(data));
    };
    // Only a preview's amount stays on screen while the user types the credential.
    const onTap = input && this.getPreview(data) ? onlyOpens(submit) : submit;
    return new ActionPanel(
      { key: input ? 'GENERAL.next' : submitKey, onTap },
      input &&
        this.canSendPin(data) && {
          key: 'VOUCHERS.sendPinToClient',
          isSecondary: true,
          onTap: () => this.sendPin(),
        },
      createCancelButton('VOUCHERS.cancel'),
    );
  }

  /** Submits at once if no credential is required. */
  private showConfirmationForm(data: Data): void {
    const confirmText = message(this.getSubmitKey(data));
    this.credential.run(this.getConfirmationInput(data), this.getSubmitCommand(data), {
      confirmText,
      isOtherUser: this.asksCustomer,
    });
  }

  private toggleConfirmation(isAsking: boolean): void {
    if (this.header) this.header.hidden = isAsking;
  }

  private async sendPin(): Promise<void> {
    const recipients = await this.write(VouchersApi.resendVoucherPin, { key: this.token });
    this.notificationHandler.showInfo(message('VOUCHERS.pinSent', recipients.join(', ')));
  }
}

function getInvalidTokenText(): string {
  return message('GENERAL.error.invalid', message('VOUCHERS.token'));
}

function hasContent(member: unknown): boolean {
  const isMap = typeof member === 'object' && member !== null;
  return isMap ? Object.keys(member).length > 0 : !isBlank(member);
}
