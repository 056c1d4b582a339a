/**
 * For numbers and codes: replaces digits and decimal marks of other scripts, such as "٣" or "３", and removes the invisible
 * marks of the writing direction, with which numbers are copied.
 */
export function toPlainText(text: string): string {
  return text
    .replace(/[！-～]/g, (wide) => String.fromCharCode(wide.charCodeAt(0) - 0xfee0))
    .replace(/[٠-٩۰-۹๐-๙០-៩]/g, (digit) => String(digit.charCodeAt(0) % 16))
    .replace(/٫/g, '.')
    .replace(/[\u061c\u200e\u200f\u202a-\u202e\u2066-\u2069]/g, '');
}
