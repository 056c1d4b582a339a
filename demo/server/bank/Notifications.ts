import type { NotificationEntityTypeEnum, NotificationTypeEnum } from '@/rest/model/enums';
import type { Bank } from './Bank';
import { iso, newestFirst } from './dates';
import type { Member } from './Members';
import { userView } from './views';

export interface NewNotification {
  readonly type: NotificationTypeEnum;
  readonly subject: string;
  /** Plain text. */
  readonly message: string;
  readonly entityType?: NotificationEntityTypeEnum;
  readonly entityId?: string;
  readonly relatedUser?: Member | null;
  readonly date?: Date;
  /** Whether the member has already read it. True only for old notifications in the initial data. */
  readonly read?: boolean;
}

export interface Notification extends NewNotification {
  readonly id: string;
  readonly date: Date;
  read: boolean;
  /** True until the owner has seen the list of notifications. */
  isNew: boolean;
}

export function notificationView({
  id,
  date,
  type,
  subject,
  message,
  entityType,
  entityId,
  read,
  relatedUser,
}: Notification) {
  const related = relatedUser ? userView(relatedUser) : undefined;
  return { id, date: iso(date), type, subject, message, entityType, entityId, read, relatedUser: related };
}

export class Notifications {
  private readonly byMember = new Map<Member, Notification[]>();

  constructor(private readonly bank: Bank) {}

  /** Stores a notification, and pushes it to the applications where the member is logged in. */
  send(member: Member, { date = new Date(), read = false, ...given }: NewNotification): Notification {
    const notification = { ...given, id: this.bank.nextId(), date, read, isNew: !read };
    const all = [notification, ...this.of(member)].sort(newestFirst);
    this.byMember.set(member, all);
    this.bank.push.send(member, 'newNotification', {
      newNotifications: this.countNew(member),
      notification: notificationView(notification),
    });
    return notification;
  }

  /** The member's notifications, the newest first. */
  of(member: Member): readonly Notification[] {
    return this.byMember.get(member) ?? [];
  }

  countNew(member: Member): number {
    return this.of(member).filter(({ isNew }) => isNew).length;
  }
}
