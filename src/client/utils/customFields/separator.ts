/** Separates the parts of a custom field's value, such as its options. It can't be escaped, so no part can hold it. */
export const SEPARATOR = '|';

/** The text before the first separator, and all that follows it; null without a separator. */
export function splitAtFirst(text: string, separator: string): [first: string, rest: string | null] {
  const at = text.indexOf(separator);
  return at < 0 ? [text, null] : [text.slice(0, at), text.slice(at + separator.length)];
}
