import { Decimal } from '@/utils/Decimal';
import { NumberField } from './NumberField';

/** An exact number with the given count of decimals. */
export class DecimalField extends NumberField<Decimal> {
  protected override parseValue(text: string): Decimal {
    return Decimal.parse(text);
  }
}
