/*
 * Shows the notifications that a search without criteria finds, with the related user's picture,
 * the subject, the date and the message. What a tap leads to is decided by the creator of the list
 * through `onTap`. The list itself only makes the tapped row look read.
 */
import { Icon } from '@/client/model/Icon';
import { formatMoment } from '@/client/utils/format/serverDates';
import { createPart } from '@/client/widgets/core/parts';
import { pictureOf } from '@/client/widgets/images/createPicture';
import { MailRow } from '@/client/widgets/lists/MailRow';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { NotificationsApi } from '@/rest/api/messaging/NotificationsApi';
import type { UserNotification } from '@/rest/model/messaging/UserNotification';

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
    // This changes just the look of the row. The notification object stays as it is, so the
    // `onTap` handler has to set its `read` member for later taps.
    this.setRowWidgetClickHandler(MailRow.showAsRead);
    this.catchUpOnReturn();
  }
}

class NotificationRow extends MailRow {
  constructor(notification: UserNotification) {
    super(notification.read, {
      picture: pictureOf(notification.relatedUser, Icon.MESSAGE),
      title: notification.subject,
      sub: formatMoment(notification.date),
      // An element, because a row cuts plain texts short, and no other page shows the whole message.
      description: createPart('', notification.message),
    });
  }
}
