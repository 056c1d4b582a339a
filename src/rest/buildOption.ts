import { host } from '@/host/HostLibrary';
import { trimToEmpty } from '@/utils/MobileUtils';

/** A setting that an installation makes in `js/properties`; null when it is left out or blank. */
export function buildOption(name: string): string | null {
  return trimToEmpty(host.options?.[name]) || null;
}
