import { Icon } from '@/client/model/Icon';
import { formatMoment } from '@/client/utils/format/serverDates';
import { createPart } from '@/client/widgets/core/parts';
import { pictureOf } from '@/client/widgets/images/createPicture';
import { MailRow } from '@/client/widgets/lists/MailRow';
import type { UserNotification } from '@/rest/model/messaging/UserNotification';

export class NotificationRow extends MailRow {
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
