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

/** Unlike the language's own split, empty parts are dropped. */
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
