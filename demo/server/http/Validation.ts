import { Decimal } from '@/utils/Decimal';
import { type Refusal, unprocessable } from './refusals';

type Errors = Record<string, string[]>;

/** Collects all errors of a request, to refuse it only once. */
export class Validation {
  private readonly generalErrors: string[] = [];
  private readonly propertyErrors: Errors = {};
  private readonly customFieldErrors: Errors = {};

  general(message: string): this {
    this.generalErrors.push(message);
    return this;
  }

  property(name: string, message: string): this {
    this.propertyErrors[name] = [...(this.propertyErrors[name] ?? []), message];
    return this;
  }

  customField(key: string, message: string): this {
    this.customFieldErrors[key] = [...(this.customFieldErrors[key] ?? []), message];
    return this;
  }

  check(isRight: boolean, name: string, message: string): this {
    return isRight ? this : this.property(name, message);
  }

  /** The trimmed text; empty when it is missing. */
  required(name: string, label: string, value: string | null | undefined): string {
    const text = String(value ?? '').trim();
    this.check(text !== '', name, `${label} is required.`);
    return text;
  }

  /** The amount, rounded to `digits` digits after the decimal point; zero when it isn't a number. */
  amount(name: string, value: Decimal | string | null | undefined, digits = 2): Decimal {
    const text = this.required(name, 'Amount', value?.toString());
    const amount = /^\d+(\.\d+)?$/.test(text) ? Decimal.parse(text) : Decimal.ZERO;
    if (text !== '') this.check(amount.signum() > 0, name, 'Amount must be greater than zero.');
    const rounded = amount.setScale(digits);
    this.check(rounded.compareTo(amount) === 0, name, `Amount can have at most ${digits} decimals.`);
    return rounded;
  }

  /** Throws the refusal if there were any errors. */
  done(): void {
    const lists = [this.generalErrors, this.propertyErrors, this.customFieldErrors];
    if (lists.some((errors) => Object.keys(errors).length > 0)) throw this.toRefusal();
  }

  toRefusal(): Refusal {
    const { generalErrors, propertyErrors, customFieldErrors } = this;
    return unprocessable('validation', {
      generalErrors,
      properties: Object.keys(propertyErrors),
      propertyErrors,
      customFields: Object.keys(customFieldErrors),
      customFieldErrors,
    });
  }
}

/** Refuses a request for a single error: that of a property or, if `property` is null, of the request as a whole. */
export function invalid(property: string | null, message: string): Refusal {
  const validation = new Validation();
  return (
    property === null ? validation.general(message) : validation.property(property, message)
  ).toRefusal();
}

/** The trimmed text; throws when it is missing. For requests that need no other check. */
export function requiredText(property: string, label: string, sent: string | null | undefined): string {
  const validation = new Validation();
  const text = validation.required(property, label, sent);
  validation.done();
  return text;
}

export const isEmail = (text: string): boolean => /^[^\s@]+@[^\s@]+\.\w+$/.test(text);

export const isPhoneNumber = (text: string): boolean => /^\+?\d{6,15}$/.test(compact(text));

/** A phone number without spaces, brackets and dashes. */
export const compact = (number: string): string => number.replace(/[\s()-]/g, '');
