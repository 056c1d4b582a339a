/*
 * Declares the calls that read a user's notification settings for a form and save them. The two
 * use different types: what is read can't simply be assumed to fit what is saved.
 */
import type {
  NotificationSettings,
  NotificationSettingsDataForEdit,
} from '@/rest/model/messaging/NotificationSettings';
import { object, text } from './kinds';
import { operations } from './operations';

export const NotificationSettingsApi = operations('NotificationSettingsApi', {
  getNotificationSettingsDataForEdit: {
    send: 'GET /{user}/notification-settings/data-for-edit',
    query: { fields: [text] },
    result: object<NotificationSettingsDataForEdit>,
  },
  saveNotificationSettings: {
    send: 'POST /{user}/notification-settings',
    body: { notificationSettingsEdit: object<NotificationSettings> },
  },
});
