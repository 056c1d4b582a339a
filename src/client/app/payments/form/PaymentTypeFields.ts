/*
 * Builds the part of a payment page that depends on one payment type, and turns what the user
 * enters into the payment to send. The constructor does the whole setup: it settles the prescribed
 * amount, then fills one shared form with the amount, the request fields, the description, the
 * custom fields and the scheduling. What an invoice prescribes is shown in the summary. Afterwards
 * isAllowed and isComplete tell whether the payment can go ahead, and getPayment reads the fields.
 */
import { PaymentMode } from '@/client/model/payments/PaymentMode';
import { getDescriptionAvailability, getMaturityPolicy } from '@/client/utils/compatibility/banking';
import { toStringValues } from '@/client/utils/customFields/valueMaps';
import { isEmpty } from '@/client/utils/customFields/valueTexts';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { TextAreaField } from '@/client/widgets/fields/text/TextAreaField';
import { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { PerformPayment } from '@/rest/api/banking/PaymentsApi';
import type { EasyInvoiceData } from '@/rest/model/banking/PaymentData';
import type { PaymentTypeData } from '@/rest/model/banking/PaymentTypeData';
import type { TransferType } from '@/rest/model/banking/Transaction';
import { AvailabilityEnum, MaturityPolicyEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Decimal } from '@/utils/Decimal';
import { isBlank } from '@/utils/MobileUtils';
import { RequestFields } from './RequestFields';
import { ScheduledPaymentForm } from './ScheduledPaymentForm';

/** The data of an easy invoice, with the description from its link. */
export type Invoice = EasyInvoiceData & { readonly description?: string };

const TITLES: Readonly<Record<PaymentMode, PlainKey>> = {
  MAKE: 'PAYMENTS.paymentFields',
  EXTERNAL: 'PAYMENTS.paymentFields',
  RECEIVE: 'PAYMENTS.receivePaymentFields',
  REQUEST: 'TRANSACTIONS.paymentRequestFields',
};

/** The fields of one payment type. They always send this type, even if the user has chosen another one meanwhile. */
export class PaymentTypeFields {
  /** The values that an easy invoice prescribes. */
  readonly summary = new DetailsBox({ title: message('PAYMENTS.paymentDetails') });
  /**
   * Must stay above customFields, whose initializer already uses this panel: class fields are
   * initialized in the order in which they are declared.
   */
  readonly form = new FormPanel();
  readonly customFields = new CustomFieldForm(this.form);
  readonly request: RequestFields | null;
  readonly scheduling: ScheduledPaymentForm | null;
  private readonly amount: AmountField;
  private readonly presetAmount: Decimal | null;
  private readonly description = new TextAreaField(message('PAYMENTS.description'));

  constructor(
    private readonly inputs: PageInputs,
    private readonly mode: PaymentMode | null,
    readonly type: TransferType,
    readonly typeData: PaymentTypeData,
    private readonly invoice: Invoice | null,
  ) {
    // A fixed amount of the type wins over the amount of the invoice: with 10 and 25, the payment
    // is over 10. This has to be settled before addAmount, which decides by it where the amount
    // appears.
    this.presetAmount =
      JsonHelper.getBigDecimal(typeData, 'fixedAmount') ?? JsonHelper.getBigDecimal(invoice, 'amount');
    this.amount = inputs.registerField(new AmountField(typeData.currency), 'amount');
    this.addAmount();
    this.request = mode === PaymentMode.REQUEST ? new RequestFields(inputs, this.form, typeData) : null;
    inputs.registerForm(this.customFields);
    this.addDescriptionAndCustomFields();
    // Comes after the other fields because the scheduling form adds its fields to the panel again
    // whenever the user changes the scheduling. The title may follow, since it's inserted at the
    // front.
    this.scheduling =
      mode === PaymentMode.MAKE ? new ScheduledPaymentForm(inputs, this.form, typeData) : null;
    this.addTitle();
  }

  /**
   * Whether the application supports this payment type. Servers before 4.17 also have types with which the user can pay
   * only on the server's website.
   */
  isAllowed(): boolean {
    const policy = getMaturityPolicy(this.typeData);
    return this.mode === PaymentMode.REQUEST || policy === null || policy === MaturityPolicyEnum.ALWAYS;
  }

  /** Doesn't replace an amount that the payment type or the easy invoice prescribes. */
  suggestAmount(amount: Decimal | null): void {
    if (!this.presetAmount) this.amount.setValue(amount);
  }

  /** Whether nothing is left to ask, and the payment may be sent. */
  isComplete(): boolean {
    // An amount that the user typed doesn't count here: without a preset amount the result is
    // false. One empty custom value is enough to make the payment incomplete, while a missing list
    // of values is not.
    const lacksDescription = this.description.isRequired() && isBlank(this.description.getValue());
    return (
      this.isAllowed() &&
      this.presetAmount !== null &&
      !lacksDescription &&
      !this.customFields.getCustomValues()?.some(isEmpty)
    );
  }

  /**
   * Leaves out when to pay; ScheduledPaymentForm.writeScheduling adds that to a payment. The
   * preset amount has precedence over the field, which isn't even on the form if an invoice is
   * given. Without either amount the property is undefined.
   */
  getPayment(subject: string | null): PerformPayment {
    return {
      amount: (this.presetAmount ?? this.amount.getValue())?.toPlainString(),
      subject,
      type: EntityHelper.getIdentifier(this.type),
      description: this.description.getValue() ?? '',
      customValues: toStringValues(this.customFields.getCustomValues()),
    };
  }

  /**
   * There are three cases. A preset amount together with an invoice becomes a row of the summary,
   * even if it's the fixed amount of the type. A preset amount without an invoice is shown
   * read-only in the form. Without a preset amount the user can edit the field.
   */
  private addAmount(): void {
    const { amount, presetAmount } = this;
    const label = message('PAYMENTS.amount');
    const preset = formatMoney(this.typeData.currency, presetAmount);
    if (presetAmount && this.invoice) {
      this.summary.addRows([label, preset]);
      return;
    }
    amount.setLabel(label);
    const inCurrency = `${message('UI.amountIn', this.typeData.currency?.name)}: ${preset}`;
    if (presetAmount) amount.setReadOnly(this.mode === PaymentMode.RECEIVE ? inCurrency : preset);
    this.form.add(amount);
  }

  private addDescriptionAndCustomFields(): void {
    const { description, invoice, typeData } = this;
    const availability = getDescriptionAvailability(typeData);
    const isOffered = availability !== AvailabilityEnum.DISABLED;
    // A blank description in the invoice counts as none, and one for a type with disabled
    // descriptions is dropped.
    const preset = isOffered && !isBlank(invoice?.description) ? (invoice?.description ?? null) : null;
    this.inputs.registerField(description, 'description', availability === AvailabilityEnum.REQUIRED);
    // The preset is stored in the field although the field stays off the form, because getPayment
    // and isComplete read the description from there.
    if (preset) description.setValue(preset);
    else if (isOffered) this.form.add(description);

    this.customFields.setFields(typeData.customFields);
    // After a change of the type, the invoice may hold values of custom fields that the new type doesn't have.
    const values = invoice?.customValues?.filter((value) =>
      typeData.customFields?.some((field) => CustomFieldForm.valueMatcher(field, value)),
    );
    this.customFields.setCustomValues(values, true);
    this.summary.addCustomValues(values).addNote(preset);
  }

  /** Without custom fields no title is needed: the label of the amount is enough. */
  private addTitle(): void {
    const { form, invoice } = this;
    // Decided before the title is inserted, so that a form without any fields stays hidden.
    form.setVisible(form.hasContent());
    if (!this.typeData.customFields?.length) return;
    const own = TITLES[this.mode ?? PaymentMode.MAKE];
    // A custom field can only be at the top if neither the amount nor the description was added
    // before it.
    const [first] = this.customFields.getFields().filter((field) => form.startsWith(field));
    if (invoice && first?.isNonTextType()) return;
    form.insertFirst(
      element('h2', 'formTitle', message(invoice ? 'PAYMENTS.easyInvoicePaymentFields' : own)),
    );
  }
}
