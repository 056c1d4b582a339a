/*
 * Declares the calls to search notifications, count new ones and mark them. Marking as read names
 * the notifications by `ids` in the query, while `setNotificationsViewed` takes none. The count
 * `newNotifications` may be missing, so callers must handle undefined.
 */
import type { UserNotification } from '@/rest/model/messaging/UserNotification';
import { boolean, integer, object, text } from './kinds';
import { operations } from './operations';

export const NotificationsApi = operations('NotificationsApi', {
  markNotificationsAsRead: { send: 'POST /notifications/mark-as-read', query: { ids: [text] } },
  notificationsStatus: { send: 'GET /notifications/status', result: object<{ newNotifications?: number }> },
  searchNotifications: {
    send: 'GET /notifications',
    query: {
      fields: [text],
      onlyNew: boolean,
      onlyUnread: boolean,
      page: integer,
      pageSize: integer,
      skipTotalCount: boolean,
    },
    result: [object<UserNotification>],
  },
  setNotificationsViewed: { send: 'POST /notifications/viewed' },
});
