import type { NotificationEntityTypeEnum, NotificationTypeEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';

/** What the server tells a user of. */
export interface UserNotification {
  readonly id?: string;
  readonly date?: string;
  readonly read?: boolean;
  readonly subject?: string;
  readonly message?: string;
  readonly relatedUser?: User;
  readonly type?: NotificationTypeEnum;
  readonly entityType?: NotificationEntityTypeEnum;
  readonly entityId?: string;
}
