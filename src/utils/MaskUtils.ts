import { isBlank } from './MobileUtils';

/** One position of a mask: a fixed character, or a place that takes any character of a kind. */
interface Place {
  readonly literal: string;
  readonly accepts?: RegExp;
}

const DIGIT = /[0-9]/;
const LETTER = /[A-Za-z]/;
const LOWER = /[a-z]/;
const UPPER = /[A-Z]/;
const ANY = /./s;

const PLACEHOLDERS: Readonly<Record<string, RegExp>> = {
  '#': DIGIT,
  0: DIGIT,
  9: DIGIT,
  a: LETTER,
  A: LETTER,
  l: LOWER,
  L: LOWER,
  u: UPPER,
  U: UPPER,
  c: UPPER,
  C: UPPER,
  '?': ANY,
  _: ANY,
};

/** In a mask, a backslash makes the next character a fixed one, and "ccc" takes a capital and two small letters. */
function placesOf(mask: string): Place[] {
  return Array.from(mask.matchAll(/\\(.)|[cC]+|./gs)).flatMap(([part, escaped]): Place[] => {
    if (escaped !== undefined) return [{ literal: escaped }];
    if (part === '\\') return [];
    return Array.from(part, (literal, index) => ({
      literal,
      accepts: index > 0 ? LOWER : PLACEHOLDERS[literal],
    }));
  });
}

function fits(places: readonly Place[], text: string): boolean {
  return places.slice(0, text.length).every(({ literal, accepts }, index) => {
    const character = text.charAt(index);
    return accepts ? accepts.test(character) : character === literal;
  });
}

/** A letter in the case that its place takes. */
function adapt(character: string, accepts: RegExp | undefined): string {
  const cases = [character, character.toUpperCase(), character.toLowerCase()];
  return cases.find((one) => one.length === 1 && accepts?.test(one)) ?? character;
}

/**
 * The text in masked form, or null if it doesn't fit.
 * @param isAppended a single character was typed at the end. Pasted and corrected texts may have blanks around them, and
 *   other signs between their parts than the mask.
 */
function fill(mask: string, text: string, isAppended = false): string | null {
  const places = placesOf(mask);
  const room = places.filter(({ accepts }) => accepts).length;
  for (const entered of isAppended ? [text] : [text, text.replace(/[^\p{L}\p{N}]/gu, '')]) {
    const raw = MaskUtils.unformat(mask, entered);
    const masked = Array.from(MaskUtils.format(mask, raw), (one, index) =>
      adapt(one, places[index]?.accepts),
    );
    if (raw.length <= room && fits(places, masked.join(''))) return masked.join('');
  }
  return null;
}

/** Masks for typed values such as phone and document numbers: "(##) ####-####". */
export const MaskUtils = {
  /** Fills the characters into the mask, up to the first place for which no character is left. */
  format(mask: string, raw: string): string {
    if (isBlank(mask)) return raw;
    let result = '';
    let next = 0;
    for (const { literal, accepts } of placesOf(mask)) {
      if (accepts && next >= raw.length) break;
      result += accepts ? raw.charAt(next++) : literal;
    }
    return result;
  },

  /** Removes the mask's fixed characters. Text beyond the end of the mask is kept, unless `dropRest` is set. */
  unformat(mask: string, text: string, dropRest = false): string {
    if (isBlank(mask)) return text;
    let result = '';
    let next = 0;
    for (const { literal, accepts } of placesOf(mask)) {
      if (accepts) result += text.charAt(next++);
      else if (text.charAt(next) === literal) next++;
    }
    return dropRest ? result : result + text.slice(next);
  },

  /** Whether the text is the beginning of a masked value. */
  matchesPartially(mask: string, text: string): boolean {
    if (isBlank(mask) || isBlank(text)) return true;
    const places = placesOf(mask);
    return text.length <= places.length && fits(places, text);
  },

  /** Whether the text is a complete masked value. */
  matches(mask: string, text: string): boolean {
    if (isBlank(mask)) return true;
    const places = placesOf(mask);
    return !isBlank(text) && text.length === places.length && fits(places, text);
  },

  /** The value in masked form. Throws an error if the value doesn't fit the mask. */
  apply(mask: string, value: string): string {
    if (MaskUtils.matches(mask, value)) return value;
    const formatted = MaskUtils.format(mask, value);
    if (MaskUtils.matches(mask, formatted)) return formatted;
    throw new Error(`Can not apply the mask (${mask}): invalid value (${value})`);
  },

  length(mask: string): number {
    return placesOf(mask).length;
  },

  /** Whether the user can type the value on a numeric keypad. */
  isNumeric(mask: string): boolean {
    return !isBlank(mask) && !/[aAcCuUlL?_]/.test(mask);
  },

  /**
   * What a masked input holds after a change, and where its caret stands. A text that doesn't fit is refused: then the one
   * accepted before stays. Deleting is never refused.
   */
  acceptInput(mask: string, accepted: string, text: string, caret: number): [text: string, caret: number] {
    const places = placesOf(mask);
    const isDeletion =
      text.length < accepted.length &&
      accepted.startsWith(text.slice(0, caret)) &&
      accepted.endsWith(text.slice(caret));
    if (isDeletion) return [fits(places, text) ? text : (fill(mask, text) ?? text), caret];
    // Some keyboards report the caret in front of the first character typed.
    const end = caret === 0 && text.length === 1 ? 1 : caret;
    const isAppended = text.slice(0, -1) === accepted;
    const masked = fill(mask, text, isAppended);
    if (masked === null) return [accepted, accepted.length - text.length + end];
    return [masked, (fill(mask, text.slice(0, end), isAppended) ?? masked).length];
  },

  /** The same for a text that a keyboard has composed: only those of its characters are refused that don't fit. */
  acceptComposed(mask: string, accepted: string, text: string, caret: number): [text: string, caret: number] {
    const whole = MaskUtils.acceptInput(mask, accepted, text, caret);
    if (whole[0] !== accepted) return whole;
    // As if its characters were typed one by one, between what the keyboard has left as it was.
    const after = accepted.endsWith(text.slice(caret)) ? text.slice(caret) : '';
    const end = text.length - after.length;
    let start = 0;
    while (start < Math.min(end, accepted.length - after.length) && text[start] === accepted[start]) start++;
    return Array.from(text.slice(start, end)).reduce(
      ([done, at], typed) =>
        MaskUtils.acceptInput(mask, done, done.slice(0, at) + typed + done.slice(at), at + 1),
      MaskUtils.acceptInput(mask, accepted, accepted.slice(0, start) + after, start),
    );
  },
};
