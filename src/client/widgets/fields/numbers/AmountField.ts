import { getDecimalDigits } from '@/client/utils/format/getDecimalDigits';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { SilentChangeEvent } from '@/client/widgets/fields/Field';
import type { Currency } from '@/rest/model/banking/Currency';
import { firstPresent, trimToEmpty } from '@/utils/MobileUtils';
import { DecimalField } from './DecimalField';

/** An amount of money. `getValue` throws for anything but an empty field or a positive number. */
export class AmountField extends DecimalField {
  /** @param form the currency, or the number of decimals if there is no currency */
  constructor(form: Currency | number = 0, separator?: string) {
    const maxLength = Configuration.getMaxTransactionAmountIntegers();
    super(typeof form === 'number' ? form : 0, { separator, isAmount: true, maxLength });
    this.setMustBePositive(true);
    if (typeof form !== 'number') this.setCurrency(form);
  }

  /** Also clears the field, and makes it editable again. */
  setCurrency(currency: Currency | null): void {
    const digits = currency ? getDecimalDigits(currency) : 0;
    const maxLength = Configuration.getMaxTransactionAmountIntegers();
    this.buildInputs(digits, Configuration.getDecimalSeparator(), false, maxLength);
    this.setPlaceholder(currency && message('UI.amountIn', currency.name));
    if (currency) this.showUnit(currency);
    SilentChangeEvent.fire(this);
  }

  /** The placeholder with the currency's name disappears when the user types. */
  private showUnit({ prefix, suffix, symbol, name }: Currency): void {
    const [before, after] = [trimToEmpty(prefix), trimToEmpty(suffix)];
    this.boxes.setUnit(before || after ? before : firstPresent(symbol, name), after);
  }
}
