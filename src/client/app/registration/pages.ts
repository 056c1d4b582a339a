/*
 * Maps page names to functions that import a page's module on demand; the PUBLIC and USER variants
 * share one module.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const registrationPages: FeaturePages = {
  PUBLIC_INITIAL_GROUP_SELECT: () => import('./InitialGroupSelectionPage'),
  PUBLIC_REGISTRATION: () => import('./RegistrationPage'),
  REGISTER_TYPE_SELECT: () => import('./RegisterTypeSelectionPage'),
  USER_INITIAL_GROUP_SELECT: () => import('./InitialGroupSelectionPage'),
  USER_REGISTRATION: () => import('./RegistrationPage'),
};
