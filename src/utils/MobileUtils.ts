import { Decimal } from './Decimal';

/** The text form of a value without blanks and control characters at its ends; U+00A0 stays. */
export function trimToEmpty(value: unknown): string {
  const text = value == null ? '' : String(value);
  let start = 0;
  let end = text.length;
  while (start < end && text.charCodeAt(start) <= 0x20) start++;
  while (end > start && text.charCodeAt(end - 1) <= 0x20) end--;
  return text.slice(start, end);
}

/** What counts as "no value" for texts in the whole application. */
export function isBlank(value: unknown): boolean {
  return trimToEmpty(value) === '';
}

/** The first text that isn't blank, or an empty text. */
export function firstPresent(...texts: readonly (string | null | undefined)[]): string {
  return texts.find((text) => !isBlank(text)) ?? '';
}

/** True for `true` and for the text "true" in capital or small letters; anything else is false. */
export function isTrue(value: unknown): boolean {
  return String(value).toLowerCase() === 'true';
}

/** Unlike JavaScript's own `split`, drops empty parts. */
export function split(text: string | null | undefined, separator: string): string[] {
  return (text ?? '').split(separator).filter((part) => part !== '');
}

export function splitAndTrim(text: string | null | undefined, separator: string): string[] {
  return (text ?? '')
    .split(separator)
    .map(trimToEmpty)
    .filter((part) => part !== '');
}

/** Compares by code units; a missing text comes last. */
export function compareNullsLast(
  one: string | null | undefined,
  other: string | null | undefined,
): -1 | 0 | 1 {
  if (one == null) return other == null ? 0 : 1;
  if (other == null) return -1;
  return one < other ? -1 : one > other ? 1 : 0;
}

/** True for a text of the digits 0 to 9 alone. */
export function isNumeric(text: string | null | undefined): boolean {
  return /^\d+$/.test(text ?? '');
}

/** The whole number of 32 bits that a text of digits stands for, with or without a sign; null for any other text. */
export function parseInteger(text: string | null | undefined): number | null {
  const value = /^[+-]?\d+$/.test(text ?? '') ? Number(text) : Number.NaN;
  return (value | 0) === value ? value : null;
}

/** Fills up with zeros in front: 7 becomes "07". */
export function pad(value: number, width = 2): string {
  return String(value).padStart(width, '0');
}

export function containsIgnoreCase(
  text: string | null | undefined,
  search: string | null | undefined,
): boolean {
  return text != null && search != null && text.toLowerCase().includes(search.toLowerCase());
}

/** "hELLO" becomes "Hello". */
export function capitalize(text: string): string {
  return upperCaseFirst(text.toLowerCase());
}

export function upperCaseFirst(text: string): string {
  return text.charAt(0).toUpperCase() + text.slice(1);
}

export function lowerCaseFirst(text: string): string {
  return text.charAt(0).toLowerCase() + text.slice(1);
}

/** PAYMENT_REQUEST becomes "paymentRequest". Blanks and "|" are kept. */
export function toCamelCase(name: string): string {
  const rest = name.slice(1).toLowerCase();
  return (
    name.charAt(0).toLowerCase() +
    rest.replace(/[!-/:-@[-`{}~]+(.?)/gs, (_, next: string) => next.toUpperCase())
  );
}

export function stripAccents(text: string): string {
  return text.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
}

/** Turns simple markup into text: ends of lines and paragraphs become line breaks, other tags are removed. */
export function stripHtml(html: string, lineBreaksToSpaces = false): string {
  const text = (lineBreaksToSpaces ? html.replace(/\n/g, ' ') : html)
    .replace(/<\s?(?:br|BR|\/p|\/P|\/div|\/DIV)>/g, '\n')
    .replace(/&nbsp;/g, ' ');
  // Behind the last ">" no tag ends: looking for one after each "<" there would take seconds in a long text.
  const end = text.lastIndexOf('>') + 1;
  return text.slice(0, end).replace(/<[^>]+>/g, '') + text.slice(end);
}

export function isBlankHtml(html: string | null | undefined): boolean {
  return !/\S/.test(stripHtml(html ?? '', true));
}

/** Shortens a text for one line. Cuts it between two words, if a word ends near the maximum. */
export function truncate(text: string, maximum: number): string {
  let line = text.replace(/\r\n|\n|\r/g, ' ').replace(/ {2}/g, ' ');
  if (maximum >= 0 && line.length > maximum) {
    const end = wordEnd(line, maximum - 3);
    line = end <= 0 ? line.slice(0, maximum) : `${trimToEmpty(line.slice(0, end))}...`;
  }
  return line.length > 50 && !line.includes(' ') ? `${line.slice(0, 50)}...` : line;
}

/** Where to cut a text: at the last blank or punctuation mark of the ten characters up to `end`, else at `end`. */
function wordEnd(text: string, end: number): number {
  for (let at = end; at > end - 10; at--) {
    if (at < 0 || ' \t.,()!?'.includes(text.charAt(at))) return at;
  }
  return end;
}

/**
 * Scores a list of texts by the first one that contains the query: the earlier its place, the higher. 0 if none does.
 */
export function matchScore(query: string, texts: readonly (string | null | undefined)[]): number {
  if (texts.length === 0) return 0;
  if (isBlank(query)) return 0.1;
  const match = texts.findIndex(
    (text) => text != null && containsIgnoreCase(stripAccents(text), trimToEmpty(query)),
  );
  return match < 0 ? 0 : texts.length - match;
}

/** Decimals closer to each other than this count as equal. */
const EPSILON = Decimal.parse('0.000000001');

/** A missing number is neither zero nor positive nor negative. */
export function isZero(value: Decimal | null | undefined): boolean {
  return value != null && value.abs().compareTo(EPSILON) < 0;
}

export function isPositive(value: Decimal | null | undefined): boolean {
  return value != null && value.compareTo(EPSILON) >= 0;
}

export function isNegative(value: Decimal | null | undefined): boolean {
  return value != null && isPositive(value.negate());
}

export function compareDecimals(one: Decimal, other: Decimal): -1 | 0 | 1 {
  return isZero(one.subtract(other)) ? 0 : one.compareTo(other);
}
