import { restSettings } from './restHooks';

/**
 * Whether the server is older than 4.minor.patch. The first number of its version plays no role;
 * a version that is missing or unreadable counts as the oldest.
 */
export function isOlderThan(
  minor: number,
  patch: number,
  version = restSettings.getServerVersion(),
): boolean {
  const [core = ''] = (version ?? '').split('-');
  const parts = core.replace(/\.+$/, '').split('.');
  const serverMinor = toInteger(parts[1]);
  const serverPatch = parts.length === 3 ? toInteger(parts[2]) : 0;
  if (serverMinor === null || serverPatch === null) return true;
  return serverMinor === minor ? serverPatch < patch : serverMinor < minor;
}

function toInteger(text = ''): number | null {
  const value = Number(text);
  return /^[+-]?\d+$/.test(text) && (value | 0) === value ? value : null;
}
