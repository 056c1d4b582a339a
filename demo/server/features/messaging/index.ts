import { MessagesApi } from '@/rest/api/MessagesApi';
import { NotificationsApi } from '@/rest/api/NotificationsApi';
import type { Member } from '../../bank/Members';
import { notificationView } from '../../bank/Notifications';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';

export class Mailboxes {
  /** How many messages came since each member last looked. */
  readonly newMessages = new Map<Member, number>();
}

export const messaging: Feature = (bank, routes) => {
  const { notifications, views } = bank;
  const { newMessages } = bank.use(Mailboxes);
  newMessages.set(bank.members.get('demo'), 2);
  const messagesStatus = (member: Member) => ({ newMessages: newMessages.get(member) ?? 0 });
  const notificationsStatus = (member: Member) => ({ newNotifications: notifications.countNew(member) });

  views.permissions.add(({ role }) => ({
    notifications: { enable: true },
    messages: { my: { view: true }, system: { view: role === 'administrator' } },
  }));
  views.userData.add((member) => ({
    messagesStatus: messagesStatus(member),
    notificationsStatus: notificationsStatus(member),
  }));

  routes.on(MessagesApi.messagesStatus, (_, { member }) => messagesStatus(member));
  routes.on(NotificationsApi.notificationsStatus, (_, { member }) => notificationsStatus(member));
  routes.on(NotificationsApi.searchNotifications, (query, { member }) => {
    const wanted = notifications
      .of(member)
      .filter(({ isNew, read }) => (isNew || !query.onlyNew) && !(read && query.onlyUnread));
    return paged(wanted, query, notificationView);
  });
  routes.on(NotificationsApi.setNotificationsViewed, (_, { member }) => {
    for (const notification of notifications.of(member)) notification.isNew = false;
  });
  routes.on(NotificationsApi.markNotificationsAsRead, ({ ids }, { member }) => {
    for (const notification of notifications.of(member)) notification.read ||= ids.includes(notification.id);
  });
};
