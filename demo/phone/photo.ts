/** Sky over a meadow, as a JPEG in base64: what the pretend camera sees. */
export const PHOTO = '';
