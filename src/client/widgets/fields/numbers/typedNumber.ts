/** The parts of a typed number: only digits, and the sign between them, which is empty without decimals. */
export interface NumberParts {
  readonly whole: string;
  readonly mark: string;
  readonly decimals: string;
}

/** A single sign, whichever it is, is the decimal mark: a keypad may have only the other one. */
const PLAIN = /^(?<whole>\d*)(?:(?<mark>[.,])(?<decimals>\d*))?$/;

/** The same sign groups the digits if exactly three follow each time, and then the other sign or nothing. */
const GROUPED = /^(?<whole>[1-9]\d{0,2}([.,])\d{3}(?:\2\d{3})*)(?:(?!\2)(?<mark>[.,])(?<decimals>\d*))?$/;

/** Null if it isn't certain which number is meant. */
export function splitNumber(text: string): NumberParts | null {
  const unsigned = text.replace(/^[+−-]/, '');
  const {
    whole = '',
    mark = '',
    decimals = '',
  } = (PLAIN.exec(unsigned) ?? GROUPED.exec(unsigned))?.groups ?? {};
  return whole || mark ? { whole: whole.replace(/\D/g, ''), mark, decimals } : null;
}

/** Whether the decimals can just as well be a group of thousands. */
export function isAmbiguous(text: string): boolean {
  return /^[+−-]?[1-9]\d{0,2}[.,]\d{3}$/.test(text);
}

/**
 * Reads a number as people write it. Returns null instead of guessing, and never drops a digit but surplus zeros.
 * @param rest the decimals, with the sign that led to them
 * @param digits how many decimals the number may have
 */
export function readNumber(whole: string, rest: string, digits: number): string | null {
  const text = whole + rest;
  const parts = splitNumber(text);
  if (!parts || !/\d/.test(text) || (isAmbiguous(text) && (rest === '' || digits < 3))) return null;
  // On screen, the sign before the decimals is the decimal mark. So it can't group the whole part.
  if (rest !== '' && parts.decimals !== rest.slice(1)) return null;
  if (/[1-9]/.test(parts.decimals.slice(digits))) return null;
  return `${parts.whole || 0}.${parts.decimals.slice(0, digits) || '0'.repeat(digits)}`;
}
