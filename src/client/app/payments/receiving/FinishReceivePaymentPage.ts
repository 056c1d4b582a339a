/*
 * Turns a known payer into a previewed payment. `createWidget` loads the payer's data, offers the
 * payment types that fit the chosen account, and then shows the form or leads on without it. For a
 * chosen type, `loadType` fetches the data and `showFields` builds the form, whose fields end up
 * in `send`. That method requests a preview, hands it over and opens the confirmation. `loadData`
 * has to run first, because it sets the payer whose key the later requests carry.
 */
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { selectedParty } from '@/client/model/payments/selectedParty';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { nullIfNotFound } from '@/client/utils/errorQueries';
import type { Turn } from '@/client/utils/Turn';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { present } from '@/client/widgets/core/parts';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';
import { PosApi } from '@/rest/api/banking/PosApi';
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { PaymentTypeData } from '@/rest/model/banking/PaymentTypeData';
import type { TransferType } from '@/rest/model/banking/Transaction';
import { PaymentException } from '@/rest/model/errors/exceptions';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { User } from '@/rest/model/users/User';
import { describeUser } from '../form/formHead';
import { PaymentTypeFields } from '../form/PaymentTypeFields';
import { TypeChoice } from '../form/TypeChoice';
import { paymentToConfirm } from '../paymentToConfirm';
import { AbstractReceivePaymentPage } from './AbstractReceivePaymentPage';
import { getDefaultAmount, getPaymentToReceive, isPayerFirst } from './counter';

/** Asks for the type and the fields of a payment whose payer is known. Stays hidden if nothing is left to ask. */
export class FinishReceivePaymentPage extends AbstractReceivePaymentPage {
  protected override readonly keptFor = ['CONFIRM_RECEIVE_PAYMENT'] as const;
  protected readonly submitKey: PlainKey = 'PAYMENTS.receivePayment';
  private readonly typeChoice = new TypeChoice(this, {
    loadType: (turn, type) => this.loadType(turn, type),
    showFields: (type, typeData) => this.showFields(type, typeData),
  });
  private readonly submitButton = new ActionButton({
    onTap: () => this.typeChoice.submit((fields) => this.send(fields)),
  });
  private readonly actions = new ActionPanel(this.submitButton);
  private readonly body = column(this.actions);
  private payer: User | null = null;
  /**
   * The answer for this payer before a type is chosen: `getOfferedTypes` filters its types,
   * `showFields` takes the payer's details from it, and `send` passes it on to the confirmation.
   */
  private data: PaymentData = {};

  private get payerKey(): string | null {
    return EntityHelper.getUserKey(this.payer);
  }

  protected override async createWidget(): Promise<PageContent> {
    this.data = await this.loadData();
    const types = this.getOfferedTypes();
    if (types.length === 0)
      throw new PaymentException(message('PAYMENTS.error.noReceivePaymentTypesAvailable'));
    this.submitButton.setTextKey(this.submitKey);
    // The check below reads `typeChoice.fields`, so it has to wait until the offer is finished.
    await this.typeChoice.offer(types);
    const { fields } = this.typeChoice;
    // The form is skipped only if all three conditions hold. With two types the user has to
    // choose, even if the fields that are shown are already complete.
    return this.maySubmitItself() && types.length === 1 && fields?.isComplete()
      ? { leadOn: () => this.send(fields, true) }
      : this.body;
  }

  override onShown(): void {
    this.typeChoice.tellMaturityPolicy();
  }

  protected async loadData(): Promise<PaymentData> {
    this.payer = this.readPayer();
    const notFound = new PaymentException(message('PAYMENTS.error.userNotFound'));
    if (!this.payerKey) throw notFound;
    const { accounts } = getPaymentToReceive();
    // Accounts handed over by an earlier page spare a request. Only a missing list is loaded, and
    // without a payer; an empty list isn't replaced and makes `requireAccounts` throw.
    this.requireAccounts(accounts ?? (await this.load(PosApi.getPosDataForPos, {})).accounts);
    // Here the payer is named for the first time, so a null from `nullIfNotFound` ends in the same
    // error as a payer without a key.
    const data = await this.load(PosApi.getPosDataForPos, { from: this.payerKey }).catch(nullIfNotFound);
    if (!data) throw notFound;
    return data;
  }

  protected loadType(turn: Turn, type: string | null): Promise<PaymentData> {
    return turn.load(PosApi.getPosDataForPos, { from: this.payerKey, type }, { progress: true });
  }

  /**
   * If the payer comes first, the amount in the form is only a suggestion that the user must see.
   * Custom fields also keep the form open, even if `isComplete()` holds without any input.
   */
  protected maySubmitItself(): boolean {
    return !isPayerFirst() && !this.typeChoice.fields?.typeData.customFields?.length;
  }

  /** @param isSkipped the form was never shown */
  protected async send(fields: PaymentTypeFields, isSkipped = false): Promise<void> {
    const performPayment = fields.getPayment(this.payerKey);
    const preview = await this.load(PosApi.previewReceivePayment, { performPayment });
    // The payment type may fix another amount than the one that was typed on the page before, or stood in this form.
    const formAmount = isSkipped ? null : JsonHelper.getBigDecimal(performPayment, 'amount');
    // The amount from the page before goes first, then the one in the form. If 10 was typed there
    // and the preview says 12, the comparison isn't 0 and the confirmation needs a tap. With
    // neither amount, `seen` is null and a tap is needed too.
    const seen = getPaymentToReceive().amount ?? formAmount;
    const isKnown = seen && JsonHelper.getBigDecimal(preview.payment, 'amount')?.compareTo(seen) === 0;
    // Given before the confirmation page opens below. Even with a matching amount, `needsTap` is
    // true if the form was skipped on a page that came from a link, as the user has seen nothing
    // yet.
    paymentToConfirm.give({
      preview,
      currency: fields.typeData.currency,
      paymentType: fields.type,
      paymentData: this.data,
      payer: this.payer,
      performPayment,
      needsTap: !isKnown || (isSkipped && this.parameters.isFromLink),
    });
    // A copy, so that the mark for the skipped form doesn't get into this page's own parameters.
    const parameters = this.parameters.copy();
    if (isSkipped) parameters.setValue('skippedFinishReceive', true);
    this.navigation.open('CONFIRM_RECEIVE_PAYMENT', parameters);
  }

  private readPayer(): User {
    const [id, principal, principalType] = ['id', 'tokenValue', 'tokenTypeId'].map(
      (key) => this.parameters.getString(key) ?? undefined,
    );
    // A party handed over by the page before wins. Otherwise the parameters name the payer, for
    // example the token value and type that `cardParameters` provides. A payer without a key is
    // refused by `loadData`, not here.
    return selectedParty.take(this) ?? { id, principal, principalType };
  }

  private getOfferedTypes(): readonly TransferType[] {
    const { account } = getPaymentToReceive();
    // Without a chosen account all types stay. With an account of type 7, a type that pays to 7
    // stays and one that pays to 9 is dropped.
    return (this.data.paymentTypes ?? []).filter(({ to }) => !account || to?.id === account.type?.id);
  }

  private showFields(type: TransferType, typeData: PaymentTypeData): PaymentTypeFields {
    // The type's own amount wins over the typed one: fixed at 5 and typed as 8 gives 5. If both
    // are missing, the amount stays open.
    const fixedAmount = typeData.fixedAmount ?? getPaymentToReceive().amount?.toPlainString();
    const fields = new PaymentTypeFields(
      this.inputs,
      PaymentMode.RECEIVE,
      type,
      { ...typeData, fixedAmount },
      null,
    );
    if (isPayerFirst()) fields.suggestAmount(getDefaultAmount(typeData.currency));

    const { fromUser } = this.data;
    const heading = message('PAYMENTS.receivingFrom');
    const head = fromUser && new DetailsHead({ heading, party: describeUser(fromUser) });
    const parts = present([head, this.typeChoice.panel, fields.form, this.actions]);
    // The same column serves every type, so its old content is replaced; otherwise the form of the
    // previous type would remain above the new one.
    this.body.replaceChildren(...parts.map((part) => part.element));
    this.submitButton.setVisible(fields.isAllowed());
    return fields;
  }
}
