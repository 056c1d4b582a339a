/*
 * Collects the optional comments and, where one applies, the date for an action on an existing
 * payment. The constructor picks at most one date question from the action and the preview, then
 * adds the comments field if the server allows it. The `when` field links the two halves: the
 * radio buttons write it, and `getDate` and `validate` read it to decide whether the date field,
 * the expiration date or no date counts. The page calls `validate` before it asks for a
 * credential, and reads the date and the comments when it sends.
 */
import { PaymentAction } from '@/client/model/payments/PaymentAction';
import { DateHelper } from '@/client/utils/format/DateHelper';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import { DateField } from '@/client/widgets/fields/dates/DateField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { TextAreaField } from '@/client/widgets/fields/text/TextAreaField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Confirmation } from './Confirmation';

type When = 'now' | 'date' | 'expiration';

/** The date and the comments that go with an action on a payment request or an external payment. */
export class ActionFields extends FormPanel {
  private readonly date = new DateField();
  private readonly comments = new TextAreaField();
  /**
   * Stays "now" if no date question is asked, so that `getDate` returns null and `validate`
   * passes.
   */
  private when: When = 'now';
  private storedDate: DateTime | null = null;

  constructor(
    private readonly inputs: PageInputs,
    private readonly confirmation: Confirmation,
  ) {
    super();
    const { action, preview, transaction } = confirmation;
    if (action) this.addStyleName(`paymentFields-${action.toLowerCase()}`);
    // Without an action, only the expiration date changes. For ACCEPT, a missing preview or an
    // undefined flag counts as permission: only an explicit false suppresses the question.
    if (!action) this.askForExpiration();
    else if (action === PaymentAction.RESCHEDULE) this.askForAnotherDate();
    else if (action === PaymentAction.ACCEPT && preview?.canSetProcessDate !== false) this.askWhenToPay();

    this.comments.setPlaceholder(message('PAYMENTS.comments'));
    // Filled in even if the field isn't added below, so `getComments` then still returns the
    // stored comments.
    this.comments.setValue(
      (action ? transaction?.comments : transaction?.changeExpirationDateComments) ?? null,
    );
    if (preview?.canSetComments !== false) this.add(inputs.registerField(this.comments, 'comments'));
    // Must run before the heading is inserted, because the heading would count as content. With
    // neither a date nor comments to enter, the panel stays hidden.
    this.setVisible(this.hasContent());
    this.insertFirst(element('h2', 'formTitle', message('PAYMENTS.fields')));
  }

  getComments(): string {
    return this.comments.getValue() ?? '';
  }

  /** Null stands for "now". */
  getDate(): DateTime | null {
    if (this.when === 'now') return null;
    if (this.when === 'expiration') return this.getExpiration();
    // For example, a stored date on the 10th at 15:30 goes back with its 15:30 if the user leaves
    // the field alone. Once the 12th is picked, the stored time no longer matters.
    if (!this.date.isChanged()) return this.storedDate;
    const day = this.date.getValue();
    // A request expires at the end of the chosen day, and is processed at its beginning.
    return this.confirmation.action ? day : DateHelper.setEndOfDay(day);
  }

  /** A payment at a later date needs that date: without a process date, the server would pay at once. */
  validate(): boolean {
    // A missing expiration date passes, as there is no action then. The "expiration" choice does
    // go through the check, so it needs a transaction that has an expiration date.
    if (!this.confirmation.action || this.when === 'now') return true;
    return this.inputs.requireValue(this.getDate(), 'processDate', 'PAYMENTS.processDate');
  }

  private getExpiration(): DateTime | null {
    return JsonHelper.getDateTime(this.confirmation.transaction, 'expirationDate');
  }

  /** The field shows only the day: until the user changes it, the stored date is sent back with its time. */
  private showStored(date: DateTime | null): void {
    this.storedDate = date;
    this.date.setValue(date);
    this.date.keepStored();
  }

  private askForExpiration(): void {
    this.when = 'date';
    this.date.setLabel(message('PAYMENTS.expirationDate'));
    this.showStored(this.getExpiration());
    this.add(this.inputs.registerField(this.date, 'newExpirationDate', true));
  }

  private askForAnotherDate(): void {
    const { processDate = null } = this.confirmation;
    // Without a stored process date, "now" is preselected and the date field starts hidden. This
    // must be set before `addChoice`, which reads `when` for both.
    this.when = processDate ? 'date' : 'now';
    this.showStored(processDate);
    this.addChoice('process', [
      ['now', message('PAYMENTS.processNow')],
      ['date', message('PAYMENTS.anotherDate')],
    ]);
  }

  private askWhenToPay(): void {
    this.addChoice('scheduling', [
      ['now', message('PAYMENTS.performNow')],
      ['date', message('PAYMENTS.scheduleToDate')],
      ['expiration', message('PAYMENTS.scheduleToExpiration', formatter().formatDate(this.getExpiration()))],
    ]);
  }

  private addChoice(name: string, entries: readonly (readonly [When, string])[]): void {
    // The map gives the buttons their order and their texts, as it keeps the order of its entries.
    const texts = new Map(entries);
    const choice = new RadioButtonGroupField<When>(name, {
      resolver: optionResolver((when) => texts.get(when) ?? ''),
      options: [...texts.keys()],
    });
    choice.setValue(this.when);
    choice.addChangeHandler(() => {
      // If the group reports no value, the former choice stays. Hiding the date field doesn't
      // clear it, which is why `getDate` looks at `when` first.
      this.when = choice.getValue() ?? this.when;
      this.date.setVisible(this.when === 'date');
      ScriptBridge.refreshScroll(false);
    });
    this.date.setLabel(message('PAYMENTS.processDate'));
    this.date.setVisible(this.when === 'date');
    this.add(choice);
    this.add(this.inputs.registerField(this.date, 'processDate', true));
  }
}
