import { Decimal } from '@/utils/Decimal';
import { NumberField, type NumberFieldOptions } from './NumberField';

/** An exact number with the given count of decimals. */
export class DecimalField extends NumberField<Decimal> {
  constructor(digits: number, options: NumberFieldOptions = {}) {
    super(digits, options);
  }

  protected override parseValue(text: string): Decimal {
    return Decimal.parse(text);
  }
}
