import { host } from '@/host/HostLibrary';
import { trimToEmpty } from '@/utils/MobileUtils';
import { restSettings } from './restHooks';

/** The server's address, to which "/api" and a path are appended; null before a server is known. */
export function getRootAddress(): string | null {
  return withoutSlash(restSettings.getRootUrl() ?? '') || null;
}

/** The address that the build option names. Without a scheme it is taken for https. */
export function getHostUrl(): string | null {
  const address = trimToEmpty(host.options?.hostUrl);
  if (address === '') return null;
  return address.includes('://') ? address : `https://${address}`;
}

export function withoutSlash(address: string): string {
  return address.replace(/\/$/, '');
}

export function isHttps(address: string): boolean {
  return /^https:/i.test(address);
}

/** Normalizes an address for comparing, with a "/" at its end. Null if it isn't an address. */
function normalize(address: string): string | null {
  try {
    const { href } = new URL(address);
    return href.endsWith('/') ? href : `${href}/`;
  } catch {
    return null;
  }
}

export function isSameServer(one: string, other: string): boolean {
  return normalize(one) === normalize(other);
}

/** Whether the server is the former one, also if only https has replaced http. */
export function isFormerServer(address: string, former: string): boolean {
  return (
    isSameServer(address, former) || normalize(address) === normalize(former)?.replace(/^http:/, 'https:')
  );
}

/** Whether an address is on the server itself: only then may credentials be sent to it. */
export function isOnServer(address: string): boolean {
  const root = normalize(getRootAddress() ?? '');
  return root !== null && (normalize(address)?.startsWith(root) ?? false);
}
