/*
 * Gives members access to their own notifications: how many are new, a filtered and paged list,
 * and two ways to update them. New and read are separate marks. Viewing the list clears the first,
 * and only an explicit request sets the second.
 */
import { NotificationsApi } from '@/rest/api/messaging/NotificationsApi';
import type { Member } from '../../bank/Members';
import { notificationView } from '../../bank/Notifications';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';

export const notifications: Feature = (bank, routes) => {
  const { notifications, views } = bank;
  const status = (member: Member) => ({ newNotifications: notifications.countNew(member) });

  views.permissions.add(() => ({ notifications: { enable: true } }));
  views.userData.add((member) => ({ notificationsStatus: status(member) }));

  routes.on(NotificationsApi.notificationsStatus, (_, { member }) => status(member));
  routes.on(NotificationsApi.searchNotifications, (query, { member }) => {
    // Both filters are off unless requested. A notification that was seen but not read passes
    // onlyUnread and fails onlyNew.
    const wanted = notifications
      .of(member)
      .filter(({ isNew, read }) => (isNew || !query.onlyNew) && !(read && query.onlyUnread));
    return paged(wanted, query, notificationView);
  });
  routes.on(NotificationsApi.setNotificationsViewed, (_, { member }) => {
    for (const notification of notifications.of(member)) notification.isNew = false;
  });
  routes.on(NotificationsApi.markNotificationsAsRead, ({ ids }, { member }) => {
    // Once read, a notification stays read even if its id is not listed. Ids of other members'
    // notifications have no effect, as the loop only visits the member's own.
    for (const notification of notifications.of(member)) notification.read ||= ids.includes(notification.id);
  });
};
