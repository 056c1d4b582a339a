/*
 * Holds the inputs for buying or sending vouchers and turns them into the body of the request. The
 * constructor picks the inputs by the server's data and by whether a voucher is sent. Later the
 * caller uses either `getBuyBody` or `getSendBody`, matching that choice; both share the amount,
 * the type and the voucher's custom values. The two groups of custom fields are public because the
 * page needs their uploads.
 */
import {
  canBuyMultiple,
  getPaymentCustomFields,
  setPaymentCustomValues,
} from '@/client/utils/compatibility/vouchers';
import { toStringValues } from '@/client/utils/customFields/valueMaps';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { message } from '@/client/utils/text/TranslationHelper';
import { RadioButtonGroupField } from '@/client/widgets/fields/choice/RadioButtonGroupField';
import type { CustomFieldForm } from '@/client/widgets/fields/custom/CustomFieldForm';
import type { Field } from '@/client/widgets/fields/Field';
import { AmountField } from '@/client/widgets/fields/numbers/AmountField';
import { IntegerField } from '@/client/widgets/fields/numbers/IntegerField';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { TextAreaField } from '@/client/widgets/fields/text/TextAreaField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { FormPanel } from '@/client/widgets/forms/FormPanel';
import type { PageInputs } from '@/client/widgets/forms/PageInputs';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import { VoucherGiftEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { DataForBuy } from '@/rest/model/vouchers/voucherData';
import type { BuyVoucher, SendVoucher } from '@/rest/model/vouchers/voucherOrders';
import { addCustomFields } from '../voucherParts';
import { formatUsage } from '../voucherTexts';

/** If this many vouchers or more can be bought, the user types their number instead of choosing it from a list. */
const MAX_CHOICES = 10;

/** The fields for buying vouchers of one type, or for sending a voucher. */
export class BuyVoucherForm extends FormPanel {
  readonly paymentFields: CustomFieldForm | null;
  readonly voucherFields: CustomFieldForm | null;
  private readonly email = new TextField(message('VOUCHERS.email'));
  /**
   * Null when sending, and when the type allows no more than one voucher. `getCount` then works
   * out the number without it.
   */
  private readonly count: Field<number> | null;
  private readonly amount: AmountField;
  private readonly note = new TextAreaField(message('VOUCHERS.message'));
  private readonly usage = new RadioButtonGroupField<boolean>('gift', {
    label: message('VOUCHERS.buyUsage'),
    resolver: optionResolver<boolean>(formatUsage),
    options: [false, true],
  });

  constructor(
    inputs: PageInputs,
    private readonly data: DataForBuy,
    isSending: boolean,
  ) {
    super();
    this.email.setInputType('email');
    // This default matters even if the field isn't shown: `getBuyBody` reads it in any case, and
    // then sends `gift: false`.
    this.usage.setValue(false);
    this.count = isSending ? null : createCountField(data.type?.maxVouchersPerBuy);
    this.amount = createAmountField(data);
    // Entries that are false are left out, so this one list serves both purposes. The choice of
    // usage appears only for buying, and only if the type leaves it open.
    this.addAll([
      isSending && inputs.registerField(this.email, 'email', true),
      inputs.registerField(this.count, 'count', true),
      inputs.registerField(this.amount, 'amount', data.fixedAmount === undefined),
      isSending && inputs.registerField(this.note, 'message'),
      !isSending && data.type?.gift === VoucherGiftEnum.CHOOSE && this.usage,
    ]);
    // Added after `addAll`, so the custom fields follow the built-in ones, those of the payment
    // first.
    this.paymentFields = addCustomFields(inputs, this, getPaymentCustomFields(data));
    this.voucherFields = addCustomFields(inputs, this, data.voucherCustomFields);
  }

  getBuyBody(): BuyVoucher {
    const body = { ...this.getCommonMembers(), gift: this.usage.getValue() === true, count: this.getCount() };
    const paymentValues = readValues(this.paymentFields);
    // Goes through the compatibility helper instead of naming the member directly, as
    // `getSendBody` does. Without any values, the body isn't touched.
    if (paymentValues) setPaymentCustomValues(body, paymentValues);
    return body;
  }

  getSendBody(): SendVoucher {
    return {
      ...this.getCommonMembers(),
      email: this.email.getText(),
      message: this.note.getValue() ?? '',
      paymentCustomValues: readValues(this.paymentFields),
    };
  }

  /**
   * A fixed amount takes precedence over the field. The amount is sent as plain decimal text, and
   * is undefined if there is neither a fixed nor an entered one.
   */
  private getCommonMembers(): BuyVoucher & SendVoucher {
    return {
      amount: (getFixedAmount(this.data) ?? this.amount.getValue())?.toPlainString(),
      type: EntityHelper.getIdentifier(this.data.type),
      voucherCustomValues: readValues(this.voucherFields),
    };
  }

  /**
   * With a field, an empty one counts as 0. Without a field the number is 1 if the limit is
   * exactly 1 or only single purchases are possible, and otherwise 0, for instance if the limit is
   * 0.
   */
  private getCount(): number {
    if (this.count) return this.count.getValue() ?? 0;
    return this.data.type?.maxVouchersPerBuy === 1 || !canBuyMultiple(this.data) ? 1 : 0;
  }
}

/** Null if only one voucher can be bought. */
function createCountField(max = Number.POSITIVE_INFINITY): Field<number> | null {
  // A limit of 1 gives no field, 5 gives a list from 1 to 5, and 10 gives a field to type in. A
  // missing limit becomes infinity and so also ends at the typed field; it must not reach the
  // list, which can't have endless options.
  if (max <= 1) return null;
  const field =
    max >= MAX_CHOICES
      ? new IntegerField()
      : new SingleSelectionField<number>({
          resolver: optionResolver(String),
          options: Array.from({ length: max }, (_, index) => index + 1),
        });
  field.setLabel(message('VOUCHERS.numberOfVouchers'));
  return field;
}

const getFixedAmount = (data: DataForBuy) => JsonHelper.getBigDecimal(data, 'fixedAmount');

function createAmountField(data: DataForBuy): AmountField {
  const currency = data.account?.currency;
  const fixed = getFixedAmount(data);
  const field = new AmountField(currency);
  field.setLabel(message('VOUCHERS.amount'));
  // A fixed amount of zero counts as well, because a decimal object is truthy. The field then
  // shows the formatted amount and can't be edited.
  if (fixed) {
    field.setValue(fixed);
    field.setReadOnly(formatMoney(currency, fixed));
  }
  return field;
}

/**
 * Undefined both without a form and with a form that has no values, so callers needn't tell these
 * cases apart.
 */
function readValues(form: CustomFieldForm | null): CustomValues | undefined {
  const values = form?.getCustomValues();
  return values?.length ? toStringValues(values) : undefined;
}
