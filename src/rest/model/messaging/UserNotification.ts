/*
 * Holds one notification with its text and read mark; `entityType` and `entityId` belong together,
 * since the identifier alone doesn't tell the kind of object.
 */
import type { NotificationEntityTypeEnum, NotificationTypeEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';

/** A notification that the server sent to the user. */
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
