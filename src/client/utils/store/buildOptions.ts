import type { PaymentFlow } from '@/client/model/payments/PaymentFlow';
import { host } from '@/host/HostLibrary';
import { type ConstantOf, serverEnum } from '@/rest/model/enums/serverEnum';
import { isBlank, isTrue, parseInteger } from '@/utils/MobileUtils';

/** The options of a build. Each constant is the name of an option in the host page. */
export const Property = serverEnum(
  'VERSION',
  'BUILD_NUMBER',
  'HOST_URL',
  'PAYMENT_FLOW',
  'PIN_PROMPT',
  'TRUSTED_DEVICE_PROMPT',
  'ALLOW_SCREEN_CAPTURING',
  'USE_BUILTIN_IMAGE',
  'USE_ONLY_BUILTIN_TRANSLATIONS',
  'DEBUG',
  'PHONES_ADDRESS_ABOVE_FIELDS',
  'FIREBASE_ENABLED',
  'PAGE_SIZE',
  'COMPATIBILITY_URL',
  'CARD_FORMAT_KEY',
  'MAPS_URL',
);
export type Property = ConstantOf<typeof Property>;

/** The option as text; one that is absent or blank is null. */
export function getProperty(property: Property): string | null {
  const value = host.options?.[property];
  return isBlank(value) ? null : String(value);
}

/** Whether an option is set to true; any other value counts as off. */
export function isPropertyOn(property: Property): boolean {
  return isTrue(getProperty(property));
}

export function getVersion(): string {
  return getProperty(Property.VERSION) ?? '';
}

export function getBuildNumber(): string {
  return getProperty(Property.BUILD_NUMBER) ?? '';
}

/** How many entries a list loads at once; null lets the server choose. */
export function getPageSize(): number | null {
  const size = getIntegerProperty(Property.PAGE_SIZE) ?? 0;
  return size > 0 ? size : null;
}

export function getPaymentFlowOption(): PaymentFlow | null {
  const option = getProperty(Property.PAYMENT_FLOW);
  if (option === 'user_first') return 'USER_FIRST';
  return option === 'amount_first' ? 'AMOUNT_FIRST' : null;
}

export function getIntegerProperty(property: Property): number | null {
  return parseInteger(getProperty(property));
}

/** Push messages need a phone, and a build that enables them. */
export function isPushMessagingEnabled(): boolean {
  return host.isMobile && isPropertyOn(Property.FIREBASE_ENABLED);
}
