import type { Parameters } from '@/client/model/Parameters';
import { hideConnectionError } from '@/client/ui/errors/connectionErrors';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { resolveEntityPage, resolveLinkedEntityPage } from '@/client/ui/links/resolveEntityPage';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { NotificationsApi } from '@/rest/api/messaging/NotificationsApi';
import type { UserNotification } from '@/rest/model/messaging/UserNotification';
import { NotificationDataList } from './NotificationDataList';

const ignore = () => {};

/**
 * Lists the notifications. If a push notification opened this page, the page that the notification is about opens at
 * once.
 */
export class NotificationSearchPage extends SearchPage<UserNotification> {
  protected override readonly title = 'NOTIFICATION.heading';
  protected override readonly keptFor = [];
  /** Empty, for the list: the user sees it only if the notification's page fails to open. */
  private standIn: HTMLElement | null = null;
  private list: NotificationDataList | null = null;

  protected override async createWidget(): Promise<PageContent> {
    const { parameters } = this;
    const target = resolveLinkedEntityPage(parameters);
    markAsRead(parameters.getString('notificationId'));
    // A user who comes back gets the list, and isn't sent to the notification's page again.
    parameters.removeAll('notificationId', 'entityId', 'entityType');
    if (!target) return this.loadSearch();
    this.standIn = element('div');
    const leadOn = () => this.navigation.open(target.anchor, target.parameters);
    return { becomesCurrent: true, leadOn, widget: this.standIn };
  }

  protected override createSearch(): Search<UserNotification> {
    const list = new NotificationDataList((notification) => this.open(notification));
    reportViewed();
    list.setDataHandler(() => {
      hideConnectionError();
      NotificationHelper.setNotificationCount(0);
      reportViewed();
    });
    this.list = list;
    return { list };
  }

  override onShown(): void {
    super.onShown();
    this.setResumeHandler(() => void this.list?.catchUp());
  }

  /** The list catches up by itself. What has changed on the pages that it led to doesn't change it. */
  override onRedisplay(): undefined {}

  override onStay(): void {
    const { standIn } = this;
    this.standIn = null;
    if (!standIn) return;
    this.loadSearch().then((list) => {
      standIn.append(elementOf(list));
      this.onShown();
    });
  }

  /**
   * Called for a link to this page while the page is on screen. Replaces the page, so that the history doesn't hold the
   * list twice.
   */
  override handleUrl(_command: string, parameters: Parameters): () => void {
    return () => {
      this.removeResumeHandler();
      this.navigation.replace(this.anchor, parameters);
    };
  }

  private open(notification: UserNotification): void {
    const { id, read, entityId, entityType, type } = notification;
    if (!read) markAsRead(id);
    Object.assign(notification, { read: true });
    const target = resolveEntityPage(entityId, entityType, type);
    if (!target) return;
    target.parameters.setValue('keepsFormer', true);
    this.navigation.open(target.anchor, target.parameters);
  }
}

function markAsRead(id: string | null | undefined): void {
  if (id?.trim()) NotificationsApi.markNotificationsAsRead({ ids: [id] }).catch(ignore);
}

function reportViewed(): void {
  NotificationsApi.setNotificationsViewed({}).catch(ignore);
}
