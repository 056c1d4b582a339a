import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { getLayout } from './MainLayout';

/** What is typed there is soon typed again. */
const LOGIN_PAGES: readonly MobilePageAnchor[] = [
  'GUEST_CONFIGURATION',
  'FORGOT_PASSWORD_REQUEST',
  'CHANGE_FORGOTTEN_PASSWORD',
];

/**
 * For browsers, where one key reloads or closes the application: has them ask first while something is sent, since its
 * outcome would be lost, and on a form that the user has changed. The application's own reloads remove this handler.
 */
export function askBeforeLeaving(): void {
  window.onbeforeunload = () => {
    const { sending, mainPanel } = getLayout();
    const page = mainPanel.currentPage;
    const isUnsent = page?.inputs.isUnsent() && !LOGIN_PAGES.includes(page.anchor);
    // Any value makes the browser ask, even false.
    return sending.isUnderWay || isUnsent ? true : undefined;
  };
}
