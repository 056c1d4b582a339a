import { Decimal } from '@/utils/Decimal';

/** A range of whole numbers; null leaves that end open. */
export interface IntegerRange {
  readonly minimum: number | null;
  readonly maximum: number | null;
}

export const IntegerRange = {
  /** Fractions are cut off; null when both ends are open. */
  fromDecimals(minimum: Decimal | null, maximum: Decimal | null): IntegerRange | null {
    const toInteger = (value: Decimal | null) => value?.truncate(0).toNumber() ?? null;
    return minimum || maximum ? { minimum: toInteger(minimum), maximum: toInteger(maximum) } : null;
  },

  toDecimalList({ minimum, maximum }: IntegerRange): (Decimal | null)[] | null {
    const toDecimal = (value: number | null) => (value === null ? null : Decimal.of(value));
    return minimum === null && maximum === null ? null : [toDecimal(minimum), toDecimal(maximum)];
  },
};
