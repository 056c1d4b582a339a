/*
 * Builds the controls for whole and decimal numbers. The integer control can work with a number or
 * with text, which suits phone numbers. This mode is chosen once at creation, and reading, writing
 * and the default all ask `hasTextValue`, so that they use the same representation. Decimals
 * travel as text and are converted to decimal objects for the widget.
 */
import { isPhoneField } from '@/client/utils/compatibility/customFields';
import { getPhoneText } from '@/client/utils/customFields/phoneFields';
import { getPhoneKind, isProfileField } from '@/client/utils/customFields/profileFields';
import { getDecimalDigits } from '@/client/utils/format/getDecimalDigits';
import { Configuration } from '@/client/utils/store/Configuration';
import { toDecimal } from '@/client/utils/store/values';
import { DecimalField } from '@/client/widgets/fields/numbers/DecimalField';
import { IntegerField } from '@/client/widgets/fields/numbers/IntegerField';
import { PhoneNumberField } from '@/client/widgets/fields/numbers/PhoneNumberField';
import type { CustomField } from '@/rest/model/common/CustomField';
import { parseInteger } from '@/utils/MobileUtils';
import type { ValueControl } from './Control';

export function createIntegerControl(definition: CustomField): ValueControl {
  const kind = isPhoneField(definition) ? getPhoneKind(definition) : null;
  // A phone field for which no kind is found is edited as a plain integer.
  const field = kind ? new PhoneNumberField(definition.country, kind) : new IntegerField();
  // Keeps a phone number as text: an integer has no plus sign and no leading zeros, and here at most 9 digits.
  if (isProfileField('phone', definition)) field.enableTextValue();
  return {
    field,
    typed: field,
    read() {
      // In text mode an empty field gives its text, not null.
      if (field.hasTextValue()) return { stringValue: field.getText() };
      const integerValue = field.getValue();
      return integerValue === null ? null : { integerValue };
    },
    write(value) {
      if (field.hasTextValue()) field.setText((value && getPhoneText(value)) ?? null);
      else field.setValue(value?.integerValue ?? null);
    },
    applyDefault() {
      const { defaultValue } = definition;
      // Text mode takes the default unparsed, so a leading plus sign or zero is kept. Otherwise
      // the parsed number is compared with null, so that a default of "0" still sets 0, and a
      // default that is no number changes nothing.
      const number = parseInteger(defaultValue);
      if (defaultValue && field.hasTextValue()) field.setText(defaultValue);
      else if (number !== null) field.setValue(number);
    },
    setPlaceholder: (text) => field.setPlaceholder(text),
    setReadOnly: () => field.setReadOnly(),
  };
}

export function createDecimalControl(definition: CustomField): ValueControl {
  const maxLength = Configuration.getMaxTransactionAmountIntegers();
  const field = new DecimalField(getDecimalDigits(definition), { maxLength });
  return {
    field,
    read() {
      const number = field.getValue();
      // The number is an object, so zero also passes this check and only an empty field gives
      // null. The plain notation avoids exponents.
      return number && { decimalValue: number.toPlainString() };
    },
    write: (value) => field.setValue(toDecimal(value?.decimalValue)),
    applyDefault() {
      const number = toDecimal(definition.defaultValue);
      if (number) field.setValue(number);
    },
    setPlaceholder: (text) => field.setPlaceholder(text),
    setReadOnly: () => field.setReadOnly(),
  };
}
