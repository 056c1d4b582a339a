import { NumberField } from './NumberField';

/** Any number with this many digits fits into 32 bits. */
const MAX_LENGTH = 9;

/** A whole number. */
export class IntegerField extends NumberField<number> {
  constructor() {
    super(0, { maxLength: MAX_LENGTH });
  }

  protected override parseValue(text: string): number {
    return Number(text);
  }
}
