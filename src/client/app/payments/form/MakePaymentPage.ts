import { CircleStatus } from '@/client/model/CircleStatus';
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { selectedParty } from '@/client/model/payments/selectedParty';
import { moveMoney } from '@/client/ui/frames/moveMoney';
import { nameMoney } from '@/client/ui/frames/nameMoney';
import { showOutcome, showUnknownOutcome } from '@/client/ui/frames/showOutcome';
import type { PageConfiguration, PageContent } from '@/client/ui/PageConfiguration';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import {
  loadEasyInvoiceData,
  loadPaymentData,
  sendPaymentPreview,
} from '@/client/utils/compatibility/payments';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { nullIfNotFound } from '@/client/utils/errorQueries';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { Turn } from '@/client/utils/Turn';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { OfferedButton } from '@/client/widgets/buttons/createButtons';
import { present } from '@/client/widgets/core/parts';
import { DetailsHead, type Party } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';
import { ExternalPaymentsApi } from '@/rest/api/banking/ExternalPaymentsApi';
import { PaymentRequestsApi, type SendPaymentRequest } from '@/rest/api/banking/PaymentRequestsApi';
import type { PerformPayment } from '@/rest/api/banking/PaymentsApi';
import { TicketsApi } from '@/rest/api/banking/TicketsApi';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { PaymentTypeData } from '@/rest/model/banking/PaymentTypeData';
import type { TransferType } from '@/rest/model/banking/Transaction';
import { TransactionKind } from '@/rest/model/enums';
import { nameOf } from '@/rest/model/enums/serverEnum';
import { ContextAction } from '@/rest/model/errors/ContextAction';
import { PaymentException } from '@/rest/model/errors/exceptions';
import type { User } from '@/rest/model/users/User';
import { firstPresent, isBlank } from '@/utils/MobileUtils';
import { AbstractPaymentPage, type EasyInvoiceRequest } from '../AbstractPaymentPage';
import { dataCallOf } from '../dataCallOf';
import { getFlowTitle } from '../getFlowTitle';
import { paymentToConfirm, withdrawHandOver } from '../paymentToConfirm';
import { createBalances, describeUser } from './formHead';
import { type Invoice, PaymentTypeFields } from './PaymentTypeFields';
import { TypeChoice } from './TypeChoice';

const STARTS: readonly MobilePageAnchor[] = ['SEND_PAYMENT_REQUEST', 'PAY_EXTERNAL_USER', 'PAYMENTS'];

/** The form of a payment, a payment request or an external payment. */
export class MakePaymentPage extends AbstractPaymentPage {
  protected override readonly keptFor = ['CONFIRM_PAYMENT'] as const;
  private readonly head = new DetailsHead();
  private readonly typeChoice = new TypeChoice(this, {
    loadType: (turn, type) => this.loadType(turn, type),
    showFields: (type, typeData) => this.showFields(type, typeData),
  });
  private readonly submitButton = new ActionButton({ onTap: () => this.submit() });
  private readonly actions = new ActionPanel(this.submitButton, {
    key: 'PAYMENTS.cancel',
    isSecondary: true,
    onTap: () => this.cancel(),
  });
  private readonly body = column(this.actions);
  private party: User | null = null;
  /** Identifies in requests whom the user pays, or whom they ask for money. */
  private to: string | null = null;
  private invoiceRequest: EasyInvoiceRequest | null = null;
  private invoice: Invoice | null = null;
  private data: PaymentData = {};

  private get mode(): PaymentMode | null {
    return this.parameters.getEnum('paymentMode', PaymentMode);
  }

  private get isRequest(): boolean {
    return this.mode === PaymentMode.REQUEST;
  }

  private get isExternal(): boolean {
    return this.mode === PaymentMode.EXTERNAL;
  }

  protected override readonly title = () =>
    this.isRequest || this.isExternal ? getFlowTitle(this.mode) : message('PAYMENTS.makePaymentHeading');

  protected override async createWidget(): Promise<PageContent> {
    withdrawHandOver();
    this.party = selectedParty.take(this);
    const [ticket, url] = ['ticket', 'url'].map((key) => this.parameters.getText(key));
    if (ticket) return this.confirmTicket(ticket);
    this.data = await (url ? this.loadInvoice(url) : this.loadData());
    const types = this.data.paymentTypes ?? [];
    if (!types[0]) {
      const key = this.isRequest
        ? 'TRANSACTIONS.error.noRequestPaymentsCanBeMade'
        : 'PAYMENTS.error.noPaymentsCanBeMade';
      throw new PaymentException(message(key));
    }
    this.submitButton.setTextKey(this.isRequest ? 'TRANSACTIONS.sendPaymentRequest' : 'PAYMENTS.makePayment');
    await this.typeChoice.offer(types, this.data.paymentTypeData);
    return this.skipsForm()
      ? { becomesCurrent: true, leadOn: () => this.submit(true), widget: this.body }
      : this.body;
  }

  override onShown(): void {
    this.typeChoice.tellMaturityPolicy();
  }

  /** Returning to the form must never pay automatically. */
  private skipsForm(): boolean {
    return (
      !this.entry.isRevisited &&
      this.navigation.getCurrentAnchor() !== 'CONFIRM_PAYMENT' &&
      !this.isRequest &&
      this.data.paymentTypes?.length === 1 &&
      this.typeChoice.fields?.isComplete() === true
    );
  }

  /** A ticket has no form, so the confirmation opens at once. */
  private async confirmTicket(ticket: string): Promise<PageConfiguration> {
    const preview = await this.load(TicketsApi.previewTicket, { ticket }, { context: ContextAction.TICKET });
    paymentToConfirm.give({
      preview,
      currency: preview.currency,
      paymentType: preview.paymentType,
      needsTap: true,
    });
    const parameters = { ticket, skippedMakePayment: true };
    return { leadOn: () => this.navigation.open('CONFIRM_PAYMENT', parameters) };
  }

  private async loadInvoice(url: string): Promise<PaymentData> {
    this.invoiceRequest = this.readEasyInvoice(url);
    this.to = this.invoiceRequest.to;
    const data = await this.load(loadEasyInvoiceData, this.invoiceRequest, { context: ContextAction.TICKET });
    this.invoice = { ...data, description: this.urlParameters?.get('description') };
    return { paymentTypeData: data.paymentTypeData, paymentTypes: data.paymentTypes, toUser: data.to };
  }

  private async loadData(): Promise<PaymentData> {
    this.to = this.getPartyKey();
    if (!this.to) throw new PaymentException(message('PAYMENTS.error.invalidTo'));
    const data = await this.load(dataCallOf(this.mode), { owner: 'self', to: this.to }).catch(nullIfNotFound);
    if (!data) throw new PaymentException(message('PAYMENTS.error.userNotFound'));
    return data;
  }

  private getPartyKey(): string | null {
    const { parameters } = this;
    if (parameters.getChoice('isSelf')) return 'self';
    if (parameters.getChoice('systemAccount')) return 'system';
    const tokenType = parameters.getText('tokenTypeId') || '*';
    const token = EntityHelper.withPrefix(parameters.getString('tokenValue'), tokenType);
    return firstPresent(parameters.getString('id'), EntityHelper.getUserKey(this.party), token) || null;
  }

  private loadType(turn: Turn, type: string | null): Promise<PaymentData> {
    const request = { owner: 'self', to: this.to, type };
    return this.invoiceRequest
      ? turn.load(loadPaymentData, { ...request, invoice: this.invoiceRequest }, { progress: true })
      : turn.load(dataCallOf(this.mode), request, { progress: true });
  }

  private showFields(type: TransferType, typeData: PaymentTypeData): PaymentTypeFields {
    const fields = new PaymentTypeFields(this.inputs, this.mode, type, typeData, this.invoice);
    const to = this.isRequest ? 'TRANSACTIONS.sendingPaymentRequestTo' : 'PAYMENTS.payingTo';
    this.head.show({
      heading: message(this.to === 'self' ? 'PAYMENTS.selfPayment' : to),
      party: this.describeParty(type),
    });
    const balances = !this.isRequest && createBalances(this.data.accounts, fields);
    const summary = fields.summary.hasContent() && fields.summary;
    const parts = present([this.head, balances, this.typeChoice.panel, summary, fields.form, this.actions]);
    this.body.replaceChildren(...parts.map((part) => part.element));
    this.submitButton.setVisible(fields.isAllowed());
    return fields;
  }

  private describeParty(type: TransferType): Party {
    const { toUser } = this.data;
    if (this.to === 'self' || this.to === 'system') {
      const icon = this.to === 'self' ? Icon.ACCOUNTS : Icon.SYSTEM_PAYMENT;
      return { picture: { icon }, name: formatter().formatName(this.isRequest ? type.from : type.to) };
    }
    return toUser ? describeUser(toUser) : { picture: { icon: Icon.USER }, name: this.party?.principal };
  }

  /** @param isSkipped the form was never shown */
  private submit(isSkipped = false): void {
    this.typeChoice.submit((fields) => this.send(fields, isSkipped));
  }

  private async send(fields: PaymentTypeFields, isSkipped: boolean): Promise<void> {
    const { scheduling, request } = fields;
    const payment = fields.getPayment(this.isExternal ? (this.party?.principal ?? this.to) : this.to);
    if (request) return this.sendRequest(fields, { ...payment, ...request.getValues() });
    if (scheduling && !scheduling.validate()) return;
    const preview = await this.preview(scheduling?.writeScheduling(payment) ?? payment);

    const parameters = this.parameters.copy();
    if (this.to !== 'self') parameters.remove('isSelf');
    const isSettled = this.isExternal || (this.invoice && !isBlank(payment.description));
    if (isSkipped && isSettled) parameters.setValue('skippedMakePayment', true);
    paymentToConfirm.give({
      preview,
      currency: fields.typeData.currency,
      paymentType: fields.type,
      paymentData: this.data,
      needsTap: isSkipped && (parameters.isFromLink || parameters.isFromOutside),
    });
    this.navigation.open('CONFIRM_PAYMENT', parameters);
  }

  private preview(payment: PerformPayment): Promise<PaymentPreview> {
    const owner = 'self';
    if (!this.isExternal) {
      const isEasyInvoice = this.invoice !== null;
      return this.load(sendPaymentPreview, { owner, performPayment: payment, isEasyInvoice });
    }
    const { principalType: toPrincipalType, principal: toPrincipalValue } = this.party ?? {};
    const performExternalPayment = { ...payment, toPrincipalType, toPrincipalValue };
    return this.load(ExternalPaymentsApi.previewExternalPayment, { owner, performExternalPayment });
  }

  private async sendRequest(
    { type, typeData }: PaymentTypeFields,
    sendPaymentRequest: SendPaymentRequest,
  ): Promise<void> {
    const title = message('TRANSACTIONS.successfulPaymentRequest');
    const amount = formatMoney(typeData.currency, sendPaymentRequest.amount);
    const party = this.describeParty(type);
    const name = nameMoney(amount, { from: party.name });
    const sent = { amount, party, name, leave: () => this.cancel() };
    const { id, kind } = await moveMoney(
      this,
      PaymentRequestsApi.sendPaymentRequest,
      { owner: 'self', sendPaymentRequest },
      {
        hasResult: (request) => Boolean(request.id),
        onUnknown: () => {
          this.navigation.releaseKeptPages(this);
          showUnknownOutcome(this, null, { ...sent, next: this.createRequestsButton() });
        },
      },
    );
    const onTap = () =>
      this.navigation.replace('TRANSACTION_DETAILS', { id, kind: nameOf(TransactionKind, kind) });
    const next = { key: 'PAYMENTS.viewTransaction', onTap } as const;
    showOutcome(this, null, { ...sent, status: CircleStatus.ACCEPTED, title, next });
    this.notificationHandler.deferToNextPage().showInfo(title);
    onTap();
  }

  /** A button that opens the list in which the user can check whether the payment request was sent. */
  private createRequestsButton(): OfferedButton {
    if (!MobilePermissions.hasPermission('paymentRequests')) return null;
    const outgoing = { paymentRequestOpen: true, direction: 'CREDIT' };
    const onTap = () => this.navigation.replace('PAYMENT_REQUEST_SEARCH', outgoing);
    return { key: 'TRANSACTIONS.outgoingPaymentRequests', onTap };
  }

  private cancel(): void {
    // The next payment begins with an empty choice of the payee.
    this.navigation.releaseKeptPages(this);
    this.navigation.back({ anchors: STARTS });
  }
}
