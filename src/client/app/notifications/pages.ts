/*
 * Maps the names of the notification pages to functions that import their modules on demand.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

export const notificationsPages: FeaturePages = {
  NOTIFICATIONS: () => import('./NotificationSearchPage'),
  NOTIFICATION_SETTINGS: () => import('./settings/NotificationSettingsPage'),
};
