/** Whether each character stands for a byte. */
export function isByteText(text: string): boolean {
  return !/[\u0100-\uffff]/.test(text);
}

/**
 * One byte for each character: the form in which plugins and base64 put bytes into a text. Throws for any other text:
 * if its characters were cut, different texts would have the same bytes.
 */
export function toBytes(text: string): Uint8Array<ArrayBuffer> {
  if (!isByteText(text)) throw new RangeError('The text has characters that are no bytes.');
  return Uint8Array.from(text, (character) => character.charCodeAt(0));
}

export function toBase64(bytes: Uint8Array): string {
  let text = '';
  for (const byte of bytes) text += String.fromCharCode(byte);
  return btoa(text);
}

/** Accepts line breaks in the text. */
export function fromBase64(text: string): Uint8Array<ArrayBuffer> {
  return toBytes(atob(text.replace(/\s/g, '')));
}
