/*
 * Adds the expiration date and the optional installment fields of a payment request to a panel
 * that the caller owns, and reads them back as part of the request. The constructor registers and
 * shows the fields that the payment type permits, and a check box then shows or hides the details
 * of the installments. getValues can be called in any case, because the fields exist even if they
 * were never added to the panel.
 */
import { DateHelper } from '@/client/utils/format/DateHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { CheckBoxField } from '@/client/widgets/fields/choice/CheckBoxField';
import { DateField } from '@/client/widgets/fields/dates/DateField';
import { IntegerField } from '@/client/widgets/fields/numbers/IntegerField';
import type { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { SendPaymentRequest } from '@/rest/api/banking/PaymentRequestsApi';
import type { PaymentTypeData } from '@/rest/model/banking/PaymentTypeData';
import { PaymentRequestSchedulingEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';

/** The fields that only a payment request has: its expiration date, and whether it's paid in installments. */
export class RequestFields {
  private readonly expiration = new DateField();
  private readonly scheduled = new CheckBoxField(message('PAYMENTS.scheduled'));
  private readonly count = new IntegerField();
  private readonly firstIsImmediate = new CheckBoxField(message('PAYMENTS.firstInstallmentIsImmediate'));

  constructor(inputs: PageInputs, panel: FormPanel, typeData: PaymentTypeData) {
    const { expiration, scheduled, count, firstIsImmediate } = this;
    expiration.setLabel(message('PAYMENTS.expirationDate'));
    expiration.setPlaceholder(message('TRANSACTIONS.selectDate'));
    // The default is set and the field registered even if the date is hidden, so getValues still
    // sends the default expiration date.
    expiration.setValue(JsonHelper.getDateTime(typeData, 'defaultExpirationDate'));
    inputs.registerField(expiration, 'expirationDate', true);
    if (!typeData.hideExpirationDate) panel.add(expiration);
    // Without installments the three remaining fields stay off the panel, and no handler is
    // needed.
    if (!typeData.maxInstallments) return;

    count.setLabel(message('PAYMENTS.installmentCount'));
    inputs.registerField(count, 'schedulingCount', true);
    panel.addAll([scheduled, count, firstIsImmediate]);
    // Sets the initial state, since the handler below runs only after a click.
    this.showInstallments();
    scheduled.addClickHandler(() => {
      this.showInstallments();
      ScriptBridge.refreshScroll(false);
    });
  }

  getValues(): SendPaymentRequest {
    // The expiration is moved to the end of the chosen day. Only the scheduling follows the check
    // box; the other two installment values are read whether they're visible or not.
    return {
      expirationDate: DateHelper.setEndOfDay(this.expiration.getValue()),
      firstInstallmentIsImmediate: this.firstIsImmediate.getValue() === true,
      installmentsCount: this.count.getValue() ?? undefined,
      scheduling: this.scheduled.getValue()
        ? PaymentRequestSchedulingEnum.SCHEDULED
        : PaymentRequestSchedulingEnum.DIRECT,
    };
  }

  private showInstallments(): void {
    for (const field of [this.count, this.firstIsImmediate])
      field.setVisible(this.scheduled.getValue() === true);
  }
}
