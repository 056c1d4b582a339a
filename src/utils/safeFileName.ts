/** Characters that phones refuse in file names. */
const REFUSED = /[\p{Cc}:*?"<>|]/gu;

/** The last part of a path as a plain, visible file name; the extension stays. */
export function safeFileName(path: string): string {
  const name = (path.split(/[/\\]/).pop() ?? '').replace(REFUSED, '').trim();
  const extension = /\.[^.]+$/.exec(name)?.[0] ?? '';
  const base = name.slice(0, name.length - extension.length).replace(/^\.+/, '');
  return (base || 'file') + extension;
}
