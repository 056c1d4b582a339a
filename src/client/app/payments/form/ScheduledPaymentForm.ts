/*
 * Asks when a payment is to be made and writes the answer into the payment. Choosing a scheduling
 * type runs showFields, which replaces three things together: the widgets on the panel, the
 * entries to validate and the function that reads the values. validate and writeScheduling both go
 * through that function, so they see the same values. Callers should validate first, because
 * writeScheduling doesn't check for missing values.
 */
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { lookUp, message } from '@/client/utils/text/TranslationHelper';
import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';
import type { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { present } from '@/client/widgets/core/parts';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { DateField } from '@/client/widgets/fields/dates/DateField';
import { TimeIntervalField } from '@/client/widgets/fields/dates/TimeIntervalField';
import type { Field } from '@/client/widgets/fields/Field';
import { IntegerField } from '@/client/widgets/fields/numbers/IntegerField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { PerformPayment } from '@/rest/api/banking/PaymentsApi';
import type { PaymentTypeData } from '@/rest/model/banking/PaymentTypeData';
import { PaymentSchedulingEnum, TimeFieldEnum } from '@/rest/model/enums';

/**
 * The choices offered to the user, which aren't the values sent: FUTURE_DATE is sent as SCHEDULED
 * with a single installment.
 */
const SchedulingType = {
  DIRECT: 'DIRECT',
  FUTURE_DATE: 'FUTURE_DATE',
  SCHEDULED: 'SCHEDULED',
  RECURRING: 'RECURRING',
} as const;
type SchedulingType = keyof typeof SchedulingType;

/** When to pay the first installment or the first occurrence. The values are keys of texts. */
const FirstInstallment = { NOW: 'GENERAL.now', FUTURE_DATE: 'GENERAL.futureDate' } as const;

const RepeatUntil = { MANUAL: 'MANUAL', FIXED: 'FIXED' } as const;

const SchedulingTypeTranslationHandler = translationHandler(
  keysByName(SchedulingType, 'PAYMENTS.scheduling.'),
);
const RepeatUntilTranslationHandler = translationHandler(keysByName(RepeatUntil, 'PAYMENTS.repeatUntil.'));

/**
 * The order matters here and in the next list: reveal hides its field for the first key, so NOW
 * and MANUAL must come first.
 */
const FIRST_INSTALLMENT = Object.values(FirstInstallment);
const REPEAT_UNTIL = Object.values(RepeatUntil).map((until) => RepeatUntilTranslationHandler.getKey(until));

/** The server expects null in each of these three properties that the payment doesn't use. */
const NO_SCHEDULING: PerformPayment = {
  firstInstallmentDate: null,
  firstOccurrenceDate: null,
  occurrenceInterval: null,
};

/** A field that needs a value while it's shown. */
interface Entry {
  readonly field: Field<unknown>;
  readonly property: keyof PerformPayment;
  readonly label: PlainKey;
}

/** The part of the payment form that says when to pay: now, later, in installments or again and again. */
export class ScheduledPaymentForm {
  private widgets: AbstractWidget[] = [];
  private entries: Entry[] = [];
  /**
   * This initial function stays in use if DIRECT is the only choice. The payment then gets no
   * scheduling property, only the three nulls.
   */
  private read: () => PerformPayment = () => ({});

  constructor(
    private readonly inputs: PageInputs,
    private readonly panel: FormPanel,
    typeData: PaymentTypeData,
  ) {
    const options = ScheduledPaymentForm.getSchedulingTypes(typeData);
    // DIRECT is in the list in any case, so a single option means that there's nothing to choose.
    if (options.length === 1) return;
    const selection = new SingleSelectionField<SchedulingType>({
      label: message('PAYMENTS.scheduling'),
      resolver: optionResolver((type) => SchedulingTypeTranslationHandler.translate(type)),
      isClearable: false,
      options,
    });
    selection.setValue(SchedulingType.DIRECT);
    selection.addChangeHandler(() => {
      this.showFields(selection.getValue() ?? SchedulingType.DIRECT);
      ScriptBridge.refreshScroll(false);
    });
    panel.add(selection);
    this.showFields(SchedulingType.DIRECT);
  }

  /**
   * With maxInstallments 1 the user can choose DIRECT or FUTURE_DATE; from 2 on, SCHEDULED is
   * offered too. Recurring payments don't depend on that number.
   */
  static getSchedulingTypes({
    maxInstallments = 0,
    allowsRecurringPayments,
  }: PaymentTypeData): SchedulingType[] {
    return present([
      SchedulingType.DIRECT,
      maxInstallments > 0 && SchedulingType.FUTURE_DATE,
      maxInstallments > 1 && SchedulingType.SCHEDULED,
      allowsRecurringPayments && SchedulingType.RECURRING,
    ]);
  }

  writeScheduling(payment: PerformPayment): PerformPayment {
    // The order of the spreads matters: the nulls replace what the payment held, and the values of
    // the current choice replace the nulls. For FUTURE_DATE, firstInstallmentDate gets the date
    // while the other two stay null. The given payment isn't changed.
    return { ...payment, ...NO_SCHEDULING, ...this.read() };
  }

  /** Shows an error for the first value that is missing. */
  validate(): boolean {
    const values = this.read();
    // Stops at the first failure, so the user sees one error at a time, in the order in which the
    // fields were passed to require. Hidden fields are skipped, and without entries the result is
    // true.
    return this.entries.every(
      ({ field, property, label }) =>
        !field.isVisible() || this.inputs.requireValue(values[property], property, label),
    );
  }

  /**
   * The old elements must be removed while the list still holds them, and the entries emptied
   * before a method below fills them through require. Each call creates new fields, so values
   * entered under the former choice are lost.
   */
  private showFields(type: SchedulingType): void {
    for (const { element } of this.widgets) element.remove();
    this.widgets = [];
    this.entries = [];
    if (type === SchedulingType.FUTURE_DATE) this.askForDueDate();
    else if (type === SchedulingType.SCHEDULED) this.askForInstallments();
    else if (type === SchedulingType.RECURRING) this.askForOccurrences();
    else this.read = () => ({ scheduling: PaymentSchedulingEnum.DIRECT });
    this.panel.addAll(this.widgets);
  }

  /**
   * A payment on a later date is one installment that is due on that date.
   */
  private askForDueDate(): void {
    const date = this.require(new DateField(), 'firstInstallmentDate', 'PAYMENTS.dueDate');
    this.widgets = [date];
    this.read = () => ({
      scheduling: PaymentSchedulingEnum.SCHEDULED,
      firstInstallmentDate: date.getValue(),
      installmentsCount: 1,
    });
  }

  private askForInstallments(): void {
    const count = this.require(new IntegerField(), 'installmentsCount', 'PAYMENTS.installmentCount');
    const date = this.require(new DateField(), 'firstInstallmentDate', 'PAYMENTS.firstInstallmentDate');
    // Starts with 2, the smallest number for which maxInstallments lets this choice be offered.
    count.setValue(2);
    // Gives the order on the page, with the radio buttons directly above the date that they
    // reveal. While "now" is selected the date is hidden and read as null.
    this.widgets = [
      count,
      reveal(date, 'firstInstallment', 'PAYMENTS.firstInstallment', FIRST_INSTALLMENT),
      date,
    ];
    this.read = () => ({
      scheduling: PaymentSchedulingEnum.SCHEDULED,
      firstInstallmentDate: readShown(date),
      installmentsCount: count.getValue() ?? undefined,
    });
  }

  private askForOccurrences(): void {
    const count = this.require(new IntegerField(), 'occurrencesCount', 'PAYMENTS.occurrencesCount');
    const date = this.require(new DateField(), 'firstOccurrenceDate', 'PAYMENTS.firstOccurrenceDate');
    const interval = this.require(
      new TimeIntervalField(),
      'occurrenceInterval',
      'PAYMENTS.occurrenceInterval',
    );
    // The count is hidden at first, but already holds 2 for when the user chooses a fixed number
    // of occurrences. Until then readShown keeps that 2 out of the payment.
    count.setValue(2);
    interval.setValue({ amount: 1, field: TimeFieldEnum.MONTHS });
    this.widgets = [
      reveal(count, 'repeatUntil', 'PAYMENTS.repeatUntil', REPEAT_UNTIL),
      count,
      reveal(date, 'firstOccurrence', 'PAYMENTS.firstOccurrence', FIRST_INSTALLMENT),
      date,
      interval,
    ];
    // An interval that lacks its amount or its unit is read as null, so validate reports it as
    // missing instead of letting half an interval through.
    this.read = () => {
      const every = interval.getValue();
      return {
        scheduling: PaymentSchedulingEnum.RECURRING,
        firstOccurrenceDate: readShown(date),
        occurrencesCount: readShown(count) ?? undefined,
        occurrenceInterval: every?.amount != null && every.field ? every : null,
      };
    };
  }

  /**
   * Labels and registers a field, and records it for validate. Call it only after showFields has
   * emptied the entries, or the record is lost.
   */
  private require<F extends Field<unknown> & { setLabel(text: string): void }>(
    field: F,
    property: keyof PerformPayment,
    label: PlainKey,
  ): F {
    field.setLabel(message(label));
    this.entries.push({ field, property, label });
    return this.inputs.registerField(field, property, true);
  }
}

/** Two radio buttons, of which the second shows the field. */
function reveal(
  field: AbstractWidget,
  name: string,
  label: PlainKey,
  keys: readonly string[],
): AbstractWidget {
  const choice = new RadioButtonGroupField<string>(name, {
    label: message(label),
    resolver: optionResolver((key) => lookUp(key)),
    options: keys,
  });
  // Added before the first key is selected below, so that this selection already hides the field.
  choice.addChangeHandler(() => {
    field.setVisible(choice.getValue() !== keys[0]);
    ScriptBridge.refreshScroll(false);
  });
  choice.selectFirst(true);
  return choice;
}

/**
 * A hidden field may still hold a value, such as a preset count or a date chosen earlier, which
 * must not be sent.
 */
function readShown<T>(field: Pick<Field<T>, 'getValue' | 'isVisible'>): T | null {
  return field.isVisible() ? field.getValue() : null;
}
