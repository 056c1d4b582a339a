import { MailRow } from '@/client/widgets/lists/MailRow';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { NotificationsApi } from '@/rest/api/messaging/NotificationsApi';
import type { UserNotification } from '@/rest/model/messaging/UserNotification';
import { NotificationRow } from './NotificationRow';

export class NotificationDataList extends QueryDataList<object, UserNotification> {
  constructor(onTap: (notification: UserNotification) => void) {
    super({
      search: NotificationsApi.searchNotifications,
      query: {},
      createRow: (notification) => new NotificationRow(notification),
      onTap,
    });
    this.setDependentStyle('smallSpace');
    this.addStyleName('extendedInfo', 'extendedInfo-large');
    this.setRowWidgetClickHandler(MailRow.showAsRead);
  }
}
