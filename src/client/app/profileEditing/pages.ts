/*
 * Maps page names to functions with dynamic imports: a function requests its page's module when
 * it's called, not when this map is created.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const profileEditingPages: FeaturePages = {
  DISABLE_PHONE_FOR_SMS: () => import('./DisablePhoneForSmsPage'),
  EDIT_ADDRESS: () => import('./EditAddressPage'),
  EDIT_CONTACT_INFO: () => import('./EditContactInfoPage'),
  EDIT_PHONE: () => import('./EditPhonePage'),
  EDIT_USER: () => import('./EditUserPage'),
  ENABLE_PHONE_FOR_SMS: () => import('./EnablePhoneForSmsPage'),
};
