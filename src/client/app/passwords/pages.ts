/*
 * Maps the names of the password pages to functions that import them, so a page's module is loaded
 * when its function is called.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const passwordsPages: FeaturePages = {
  CHANGE_EXPIRED_PASSWORD: () => import('./ChangeExpiredPasswordPage'),
  CHANGE_FORGOTTEN_PASSWORD: () => import('./ChangeForgottenPasswordPage'),
  CHANGE_PASSWORD: () => import('./ChangePasswordPage'),
  FORGOT_PASSWORD_REQUEST: () => import('./ForgotPasswordPage'),
};
