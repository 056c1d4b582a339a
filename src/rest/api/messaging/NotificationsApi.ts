import { boolean, object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { UserNotification } from '@/rest/model/messaging/UserNotification';

export const NotificationsApi = operations('NotificationsApi', {
  markNotificationsAsRead: { send: 'POST /notifications/mark-as-read', query: { ids: [text] } },
  notificationsStatus: { send: 'GET /notifications/status', result: object<{ newNotifications?: number }> },
  searchNotifications: {
    send: 'GET /notifications',
    query: {
      onlyNew: boolean,
      onlyUnread: boolean,
      ...PAGING,
    },
    result: [object<UserNotification>],
  },
  setNotificationsViewed: { send: 'POST /notifications/viewed' },
});
