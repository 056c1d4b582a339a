/** One byte for each character: the form in which plugins and base64 put bytes into a text. */
export function toBytes(text: string): Uint8Array<ArrayBuffer> {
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
