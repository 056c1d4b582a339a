import { parseInteger } from '@/utils/MobileUtils';
import { restSettings } from './restHooks';

/** Whether the server is older than 4.minor.patch. A version that is missing or unreadable counts as the oldest. */
export function isOlderThan(
  minor: number,
  patch: number,
  version = restSettings.getServerVersion(),
): boolean {
  const [core = ''] = (version ?? '').split('-');
  const parts = core.replace(/\.+$/, '').split('.');
  if ((parseInteger(parts[0]) ?? 0) > 4) return false;
  const serverMinor = parseInteger(parts[1]);
  const serverPatch = parts.length === 3 ? parseInteger(parts[2]) : 0;
  if (serverMinor === null || serverPatch === null) return true;
  return serverMinor === minor ? serverPatch < patch : serverMinor < minor;
}
