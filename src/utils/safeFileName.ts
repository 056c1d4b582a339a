/**
 * Characters that phones refuse in file names, and marks of the writing direction, by which a program's name seems to end
 * like that of a document.
 */
const REFUSED = /[\p{Cc}:*?"<>|\u202a-\u202e\u2066-\u2069]/gu;

/** The longest name that the file systems of phones accept, in bytes. */
const LONGEST_NAME = 255;

/** Cuts off the end of the base if the whole name would be too long. */
export function joinFileName(base: string, ending: string): string {
  const space = LONGEST_NAME - new TextEncoder().encode(ending).length;
  const bytes = new TextEncoder().encode(base).subarray(0, space);
  // As in a stream, the decoder leaves out a character of which only the first bytes are there.
  return new TextDecoder().decode(bytes, { stream: true }) + ending;
}

/** The last part of a path as a plain, visible file name; the extension stays. */
export function safeFileName(path: string): string {
  const name = (path.split(/[/\\]/).pop() ?? '').replace(REFUSED, '').trim();
  const extension = /\.[^.]{1,30}$/.exec(name)?.[0] ?? '';
  const base = name.slice(0, name.length - extension.length).replace(/^\.+/, '');
  return joinFileName(base || 'file', extension);
}
