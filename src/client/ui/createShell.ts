/*
 * Hands one layout to navigation, notices and popups, so that all three act on the same screen,
 * and adds error handling and logout as plain function references.
 */
import type { Shell } from '@/client/utils/shell';
import { MobileErrorHandler } from './errors/MobileErrorHandler';
import { LoggedUser } from './LoggedUser';
import { getLayout } from './MainLayout';
import { Navigation } from './Navigation';
import { NotificationHandler } from './notices/NotificationHandler';
import { PopupHandler } from './notices/PopupHandler';

/** Creates the shell, through which all layers reach navigation, notices, popups and error handling. */
export function createShell(): Shell {
  const layout = getLayout();
  return {
    navigation: new Navigation(layout),
    notices: new NotificationHandler(layout),
    popups: new PopupHandler(layout),
    handleError: MobileErrorHandler.handle,
    logout: LoggedUser.logout,
    // Looks up the main panel only when called, and keeps it as the receiver.
    hideReloadLabel: () => layout.mainPanel.hideReloadLabel(),
  };
}
