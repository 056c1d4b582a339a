/** Decodes the escapes of an address. A text with a "%" that begins no escape, such as a name, stays as it is. */
export function decodeEscapes(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
