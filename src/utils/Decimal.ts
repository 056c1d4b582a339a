/** An exact decimal number that keeps its scale: 2.50 stays 2.50. */
export class Decimal {
  static readonly ZERO = new Decimal(0n, 0);

  // Accepts short exponents only: "1e999999999" would become a text of a gigabyte.
  private static readonly SHAPE = /^([+-]?)(\d*)(?:\.(\d*))?(?:[eE]([+-]?\d{1,3}))?$/;

  private constructor(
    private readonly unscaled: bigint,
    /** The number of digits after the point. It is negative if zeros before the point are left out, as in 1E+3. */
    readonly scale: number,
  ) {}

  /** Reads "12.50", "-3", ".5" or "1E+3"; any other shape raises an error. */
  static parse(text: string): Decimal {
    const [, sign = '', whole = '', fraction = '', exponent = '0'] = Decimal.SHAPE.exec(text) ?? [];
    const digits = whole + fraction;
    if (digits === '') throw new Error(`Not a decimal number: ${text}`);
    return new Decimal(BigInt(digits) * (sign === '-' ? -1n : 1n), fraction.length - Number(exponent));
  }

  static of(value: Decimal | number | string): Decimal {
    return value instanceof Decimal ? value : Decimal.parse(String(value));
  }

  add(other: Decimal): Decimal {
    const scale = Math.max(this.scale, other.scale);
    return new Decimal(this.unscaledAt(scale) + other.unscaledAt(scale), scale);
  }

  subtract(other: Decimal): Decimal {
    return this.add(other.negate());
  }

  multiply(other: Decimal): Decimal {
    return new Decimal(this.unscaled * other.unscaled, this.scale + other.scale);
  }

  /** The quotient with the given scale, halves rounded away from zero. */
  divide(other: Decimal, scale = this.scale): Decimal {
    if (other.unscaled === 0n) throw new Error('Division by zero');
    const shift = scale + other.scale - this.scale;
    const dividend = shift >= 0 ? this.unscaled * power(shift) : this.unscaled;
    const divisor = shift >= 0 ? other.unscaled : other.unscaled * power(-shift);
    return new Decimal(divideHalfUp(dividend, divisor), scale);
  }

  /** The same number with the given scale, halves rounded away from zero. */
  setScale(scale: number): Decimal {
    if (scale >= this.scale) return new Decimal(this.unscaledAt(scale), scale);
    return new Decimal(divideHalfUp(this.unscaled, power(this.scale - scale)), scale);
  }

  /** The same number with the given scale, further digits cut off. */
  truncate(scale: number): Decimal {
    if (scale >= this.scale) return this.setScale(scale);
    return new Decimal(this.unscaled / power(this.scale - scale), scale);
  }

  negate(): Decimal {
    return new Decimal(-this.unscaled, this.scale);
  }

  abs(): Decimal {
    return this.unscaled < 0n ? this.negate() : this;
  }

  signum(): -1 | 0 | 1 {
    return this.unscaled === 0n ? 0 : this.unscaled < 0n ? -1 : 1;
  }

  /** Compares the numbers: 2.5 and 2.50 are the same. */
  compareTo(other: Decimal): -1 | 0 | 1 {
    return this.subtract(other).signum();
  }

  /** Compares number and scale: 2.5 and 2.50 differ. */
  equals(other: unknown): boolean {
    return other instanceof Decimal && this.unscaled === other.unscaled && this.scale === other.scale;
  }

  toNumber(): number {
    return Number(this.toString());
  }

  /** Digits and a point only, never an exponent. */
  toPlainString(): string {
    if (this.scale <= 0) return String(this.unscaled * power(-this.scale));
    const digits = String(magnitude(this.unscaled)).padStart(this.scale + 1, '0');
    const point = digits.length - this.scale;
    return `${this.unscaled < 0n ? '-' : ''}${digits.slice(0, point)}.${digits.slice(point)}`;
  }

  /** Uses an exponent for a negative scale, as in 1E+3, and for numbers closer to zero than 0.000001, as in 1E-7. */
  toString(): string {
    const digits = String(magnitude(this.unscaled));
    const exponent = digits.length - 1 - this.scale;
    if (this.scale >= 0 && exponent >= -6) return this.toPlainString();
    const fraction = digits.length > 1 ? `.${digits.slice(1)}` : '';
    return `${this.unscaled < 0n ? '-' : ''}${digits[0]}${fraction}E${exponent >= 0 ? '+' : ''}${exponent}`;
  }

  toJSON(): string {
    return this.toPlainString();
  }

  private unscaledAt(scale: number): bigint {
    return this.unscaled * power(scale - this.scale);
  }
}

function power(exponent: number): bigint {
  return 10n ** BigInt(exponent);
}

function magnitude(value: bigint): bigint {
  return value < 0n ? -value : value;
}

function divideHalfUp(dividend: bigint, divisor: bigint): bigint {
  const negative = dividend < 0n !== divisor < 0n;
  const [above, below] = [magnitude(dividend), magnitude(divisor)];
  const quotient = (above * 2n + below) / (below * 2n);
  return negative ? -quotient : quotient;
}
