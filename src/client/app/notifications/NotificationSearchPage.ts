import type { Parameters } from '@/client/model/Parameters';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import {
  type EntityPage,
  resolveEntityPage,
  resolveLinkedEntityPage,
} from '@/client/ui/links/resolveEntityPage';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { LEADS_ON, type PageConfiguration } from '@/client/ui/PageConfiguration';
import { message } from '@/client/utils/text/TranslationHelper';
import { type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { whileShown } from '@/client/widgets/core/whileShown';
import { NotificationsApi } from '@/rest/api/messaging/NotificationsApi';
import type { UserNotification } from '@/rest/model/messaging/UserNotification';
import { NotificationDataList } from './NotificationDataList';

const ignore = () => {};

/**
 * Lists the notifications. If a push notification opened this page, the page that the notification is about opens at
 * once.
 */
export class NotificationSearchPage extends SearchPage<UserNotification> {
  protected override readonly keptFor = [];
  private target: EntityPage | null = null;

  override getTitle(): string {
    return message('NOTIFICATION.heading');
  }

  protected override createWidget(): Promise<Content> {
    const { parameters } = this;
    this.target = resolveLinkedEntityPage(parameters);
    NotificationHelper.setNotificationCount(0);
    markAsRead(parameters.getString('notificationId'));
    // A user who comes back gets the list, and isn't sent to the notification's page again.
    parameters.removeAll('notificationId', 'entityId', 'entityType');
    return this.target ? Promise.resolve(this.createStandIn()) : super.createWidget();
  }

  protected override createSearch(): Search<UserNotification> {
    const list = new NotificationDataList((notification) => this.open(notification));
    reportViewed();
    list.setDataHandler(reportViewed);
    return { list };
  }

  override getPageConfiguration(): PageConfiguration | null {
    return this.target && LEADS_ON;
  }

  override onShown(): void {
    if (this.target) {
      this.navigation.open(this.target.anchor, this.target.parameters);
      return;
    }
    super.onShown();
    this.setResumeHandler(() => {
      if (!this.navigation.switching) this.layout.reload();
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

  /** An empty element that is seen only when the notification's page fails to open. The list is then loaded into it. */
  private createStandIn(): HTMLElement {
    const standIn = element('div');
    whileShown(standIn, () => {
      if (this.target) {
        this.target = null;
        super.createWidget().then((list) => {
          standIn.append(elementOf(list));
          this.onShown();
        });
      }
      return ignore;
    });
    return standIn;
  }

  private open({ id, read, entityId, entityType, type }: UserNotification): void {
    if (!read) markAsRead(id);
    const target = resolveEntityPage(entityId, entityType, type);
    if (target) this.navigation.open(target.anchor, target.parameters);
  }
}

function markAsRead(id: string | null | undefined): void {
  if (id?.trim()) NotificationsApi.markNotificationsAsRead({ ids: [id] }).catch(ignore);
}

function reportViewed(): void {
  NotificationsApi.setNotificationsViewed({}).catch(ignore);
}
