import { object } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type {
  NotificationSettings,
  NotificationSettingsDataForEdit,
} from '@/rest/model/messaging/NotificationSettings';

export const NotificationSettingsApi = operations('NotificationSettingsApi', {
  getNotificationSettingsDataForEdit: {
    send: 'GET /{user}/notification-settings/data-for-edit',
    result: object<NotificationSettingsDataForEdit>,
  },
  saveNotificationSettings: {
    send: 'POST /{user}/notification-settings',
    body: { notificationSettingsEdit: object<NotificationSettings> },
  },
});
