/*
 * Edits a range of whole numbers with one input per bound, without checking that the minimum is
 * below the maximum.
 */
import type { IntegerRange } from '@/client/model/IntegerRange';
import { RangeField } from '@/client/widgets/fields/RangeField';
import { IntegerField } from './IntegerField';

export class IntegerRangeField extends RangeField<IntegerRange, IntegerField> {
  constructor() {
    super(() => new IntegerField());
  }

  /** Null when both bounds are empty. */
  override getValue(): IntegerRange | null {
    const [minimum, maximum] = [this.from.getValue(), this.to.getValue()];
    // One empty bound stays null: only 5 as the maximum gives `{ minimum: null, maximum: 5 }`.
    return minimum === null && maximum === null ? null : { minimum, maximum };
  }

  override setValue(range: IntegerRange | null): void {
    this.from.setValue(range?.minimum ?? null);
    this.to.setValue(range?.maximum ?? null);
  }
}
