/*
 * Maps page keys to loaders: WelcomePage comes with this module, the others are imported when
 * first needed.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';
import { WelcomePage } from './WelcomePage';

export const loginPages: FeaturePages = {
  CONFIRM_OPERATION: () => import('./ConfirmOperationPage'),
  PENDING_AGREEMENTS: () => import('./PendingAgreementsPage'),
  LOGIN: () => import('./LoginPage'),
  WELCOME: () => WelcomePage,
};
