/*
 * Searches the messages of one message box and offers a button for writing a new one if the server
 * permits it. `createSearch` builds the list and the filters around one query object, so a box
 * chosen in the filters shows up in the list's title at the next search. When the page is
 * displayed again, the list marks the messages that were read in the meantime.
 */
import { Icon } from '@/client/model/Icon';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { shell } from '@/client/utils/shell';
import { opens } from '@/client/widgets/core/opens';
import { MessagesApi } from '@/rest/api/messaging/MessagesApi';
import { MessageBoxEnum } from '@/rest/model/enums';
import type { MessageResult } from '@/rest/model/messaging/Message';
import { MessageDataList } from './MessageDataList';
import { MessageSearchFiltersPanel } from './MessageSearchFiltersPanel';
import { MessageBoxEnumTranslationHandler } from './messageTexts';
import { readMessages } from './readMessages';

export class MessagesSearchPage extends SearchPage<MessageResult> {
  protected override readonly title = 'MESSAGES.heading';
  protected override readonly keptFor = ['VIEW_MESSAGE', 'EDIT_MESSAGE'] as const;
  private list: MessageDataList | null = null;
  private viewed: Promise<void> | null = null;
  private showBoxName = () => {};

  protected override async createSearch(): Promise<Search<MessageResult>> {
    // Starts before the load and isn't awaited, so the page doesn't wait for this request.
    this.reportViewed();
    const data = await this.load(MessagesApi.getMessagesDataForSearch, {});
    const messageBox = this.parameters.getEnum('messageBox', MessageBoxEnum) ?? MessageBoxEnum.INBOX;
    // The filters write into this object. `showBoxName` reads the box from it at each call and so
    // finds the latest choice.
    const query = { ...data.query, messageBox };
    const list = new MessageDataList(query);
    this.showBoxName = () => list.setTitle(MessageBoxEnumTranslationHandler.translate(query.messageBox));
    this.showBoxName();
    this.list = list;
    const write = opens('EDIT_MESSAGE');
    return {
      filters: new MessageSearchFiltersPanel(query),
      actions: [data.canSend && { icon: Icon.PENCIL, key: 'MESSAGES.newMessage', onTap: write }],
      list,
    };
  }

  override onShown(): void {
    super.onShown();
    this.viewed?.catch((error: unknown) => shell().handleError(error));
    // Cleared so that a later `onShown` doesn't report the same error again.
    this.viewed = null;
  }

  override onRedisplay(): Promise<unknown> | undefined {
    const reload = super.onRedisplay();
    this.list?.showAsRead(readMessages);
    // The ids have been applied to the rows, so the set starts empty for the next visit to a
    // message.
    readMessages.clear();
    return reload;
  }

  protected override onSearch(): void {
    this.showBoxName();
    super.onSearch();
  }

  /**
   * Tells the server that the user has seen the new messages. `onShown` handles an error of this request, because an
   * error before that would keep the page from opening.
   */
  private reportViewed(): void {
    this.viewed = this.load(MessagesApi.setMessagesViewed, {}, { progress: false }).then(() =>
      NotificationHelper.setMessageCount(0),
    );
    // Keeps a failure before `onShown` from counting as an unhandled rejection. `viewed` itself
    // still rejects, so `onShown` can report the error.
    this.viewed.catch(() => {});
  }
}
