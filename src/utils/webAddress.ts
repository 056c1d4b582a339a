import { isBlank, trimToEmpty } from './MobileUtils';

const LINK = /^(?:https?|ftp|mailto|tel):/i;

/** Whether an address that a member wrote may be opened. Other kinds of addresses could run scripts. */
export function isLink(address: string): boolean {
  return LINK.test(address);
}

export function isWebAddress(address: string): boolean {
  return /^https?:\/\//i.test(address);
}

/** Completes a host name that was written without a scheme. */
export function withScheme(address: string): string {
  if (isBlank(address) || address.includes('://') || isLink(address)) return address;
  return `http://${trimToEmpty(address)}`;
}
