import type { FeaturePages } from '@/client/ui/pageFactory';
import { WelcomePage } from './WelcomePage';

export const loginPages: FeaturePages = {
  LOGIN: () => import('./LoginPage'),
  WELCOME: () => WelcomePage,
};
