import { toDecimal } from '@/client/utils/store/values';
import { RangeField } from '@/client/widgets/fields/RangeField';
import type { NumberRange } from '@/rest/model/json/ranges';
import { DecimalField } from './DecimalField';

export class DecimalRangeField extends RangeField<NumberRange, DecimalField> {
  constructor(digits: number) {
    super(() => new DecimalField(digits));
  }

  /** The result has no property for an empty bound. It is null if both bounds are empty. */
  override getValue(): { readonly min?: string; readonly max?: string } | null {
    const [min, max] = [this.from, this.to].map((bound) => bound.getValue()?.toPlainString());
    return min || max ? { ...(min && { min }), ...(max && { max }) } : null;
  }

  override setValue(range: NumberRange | null): void {
    this.from.setValue(toDecimal(range?.min));
    this.to.setValue(toDecimal(range?.max));
  }
}
