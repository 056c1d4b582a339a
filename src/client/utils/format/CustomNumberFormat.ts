import type { Decimal } from '@/utils/Decimal';

/** Formats decimal numbers: groups the digits before the separator by three, and rounds halves away from zero. */
export class CustomNumberFormat {
  private readonly groupingSeparator: string;

  constructor(private readonly decimalSeparator: string) {
    this.groupingSeparator = decimalSeparator === '.' ? ',' : '.';
  }

  format(value: Decimal, decimals: number): string {
    const [whole = '', fraction] = value.setScale(decimals).toPlainString().split('.');
    const grouped = whole.replace(/\B(?=(?:\d{3})+$)/g, this.groupingSeparator);
    return fraction === undefined ? grouped : grouped + this.decimalSeparator + fraction;
  }
}
