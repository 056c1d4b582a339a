/*
 * Shows one message with its details, links to its neighbours in the conversation, and buttons for
 * what the server permits. `createWidget` loads the message by the id from the page's parameters
 * and passes the result to the functions that build the parts. The actions need only the id.
 * Opening a message that isn't outgoing also adds its id to `readMessages`, from which the list
 * page learns which rows to mark when it is displayed again.
 */
import { Icon } from '@/client/model/Icon';
import { reloadWithNotice } from '@/client/ui/notices/reloadWithNotice';
import { Page } from '@/client/ui/Page';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import { cleanHtml } from '@/client/utils/text/cleaner';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock, createPart, type Optional, type Part } from '@/client/widgets/core/parts';
import { ContentHTML } from '@/client/widgets/display/ContentHTML';
import { ProfileLink } from '@/client/widgets/fields/text/ProfileLink';
import { column } from '@/client/widgets/forms/column';
import { DetailsBox, type DetailsRow } from '@/client/widgets/forms/DetailsBox';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { MessagesApi } from '@/rest/api/messaging/MessagesApi';
import type { Call } from '@/rest/ask';
import { MessageDestinationEnum, MessageKind, MessageOwnerEnum } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { Message, MessageResult } from '@/rest/model/messaging/Message';
import { isBlank } from '@/utils/MobileUtils';
import { getAdministrationName, MessageDestinationEnumTranslationHandler } from './messageTexts';
import { readMessages } from './readMessages';

export class ViewMessagePage extends Page {
  protected override readonly title = 'MESSAGES.detailsHeading';
  private readonly id = this.parameters.getString('id') ?? '';

  protected override async createWidget(): Promise<Content> {
    // Checked before the load, so no request goes out with a blank id.
    if (isBlank(this.id)) throw new PageNotAvailableException('No message is named');
    const shown = await this.load(MessagesApi.viewMessage, { id: this.id });
    // Comes after the load, so a message that failed to load isn't marked as read in the list.
    // Outgoing messages are left out.
    if (shown.kind !== MessageKind.OUTGOING) readMessages.add(this.id);
    // Kept in a variable because the cleaned text decides whether there is a note at all: a body
    // that is blank after cleaning adds none.
    const body = cleanHtml(shown.body);
    return column(
      createPart('messageSubject', element('h2', '', shown.subject ?? '')),
      new DetailsBox()
        .addFormStyle('mediumSpace')
        .addRows(
          [message('MESSAGES.category'), formatter().formatTrimmedName(shown.category)],
          [message('MESSAGES.date'), formatMoment(shown.date)],
          ...describeParties(shown),
        )
        .addNote(!body.isBlank() && new ContentHTML(body)),
      this.createConversation(shown),
      this.createActions(shown),
    );
  }

  /**
   * `replyPosition` points between two entries of `replies`: the next message is just before it,
   * the previous one is at it. With three replies and position 1, next is `replies[0]` and
   * previous is `replies[1]`. At position 0 there is no next message, at position 3 no previous
   * one. The default of -1 finds neither.
   */
  private createConversation({ replies = [], replyPosition = -1 }: Message): MenuList {
    const entry = (icon: Icon, key: PlainKey, other?: MessageResult) =>
      other && {
        icon,
        key,
        // Replaces this page instead of opening another on top, so going through a long
        // conversation doesn't fill the history with its messages.
        onTap: () => this.navigation.replace('VIEW_MESSAGE', { id: other.id }),
      };
    return new MenuList([
      entry(Icon.NEXT, 'MESSAGES.nextConversation', replies[replyPosition - 1]),
      entry(Icon.PREVIOUS, 'MESSAGES.previousConversation', replies[replyPosition]),
    ]).setDependentStyle('mediumSpace');
  }

  private createActions(shown: Message): Optional<ActionPanel> {
    const { restoreMessagesFromTrash: restore, moveMessagesToTrash: trash } = MessagesApi;
    // A permission that is false or absent leaves a falsy value in place of the button. The result
    // is optional, hence the `?.` before the style is added.
    return ActionPanel.ranked(
      shown.canReply && { key: 'MESSAGES.reply', onTap: () => this.reply() },
      shown.canMarkUnread && { key: 'MESSAGES.markAsUnread', onTap: () => this.markAsUnread() },
      shown.canRestore && {
        key: 'MESSAGES.restore',
        onTap: () => this.move(restore, 'MESSAGES.messageRestored'),
      },
      shown.canMoveToTrash && {
        key: 'MESSAGES.moveToTrash',
        // Also when it's the only button: after sending, it stands where "Send" was.
        isSecondary: true,
        onTap: () => this.move(trash, 'MESSAGES.messageMovedToTrash'),
      },
      shown.canRemove && { key: 'MESSAGES.remove', onTap: () => this.askToRemove() },
    )?.addFormStyle('mediumSpace');
  }

  private reply(): void {
    this.navigation.open('EDIT_MESSAGE', { replyId: this.id });
  }

  private async markAsUnread(): Promise<void> {
    await this.write(MessagesApi.markMessagesAsUnread, { ids: [this.id] });
    this.navigation.back();
  }

  /**
   * Serves both directions, to the trash and back, since the two calls take the same list of ids.
   * The notice and the reload follow only if the write succeeds.
   */
  private async move(call: Call<{ ids: string[] }, unknown>, notice: PlainKey): Promise<void> {
    await this.write(call, { ids: [this.id] });
    reloadWithNotice(message(notice));
  }

  private askToRemove(): void {
    // The message is deleted only from the callback, after the user has confirmed.
    this.notificationHandler.confirm(message('MESSAGES.messageRemoveConfirm'), () => this.remove());
  }

  private async remove(): Promise<void> {
    await this.write(MessagesApi.deleteMessage, { id: this.id });
    this.backWithInfo(message('MESSAGES.messageRemoved'));
  }
}

function describeParties(shown: Message): DetailsRow[] {
  const { kind, sentBy, fromOwnerKind, fromOwner } = shown;
  // An outgoing message names its addressees and the user who sent it. Other messages name only
  // where they come from.
  if (kind === MessageKind.OUTGOING) {
    return [
      [message('MESSAGES.sentTo'), describeAddressees(shown)],
      [message('MESSAGES.sentBy'), sentBy && new ProfileLink(sentBy)],
    ];
  }
  const isSystem = fromOwnerKind === MessageOwnerEnum.SYSTEM;
  // For a system message the administration's name is shown even if `fromOwner` is present.
  // Otherwise the owner becomes a link to the profile, or the value stays empty if there is no
  // owner.
  return [
    [message('MESSAGES.from'), isSystem ? getAdministrationName() : fromOwner && new ProfileLink(fromOwner)],
  ];
}

function describeAddressees({ destination, toUsers = [], toGroups = [] }: Message): Part {
  switch (destination) {
    case MessageDestinationEnum.USER:
      // Without users the result is false instead of an empty block.
      return toUsers.length > 0 && createBlock('', ...toUsers.map((user) => new ProfileLink(user)));
    case MessageDestinationEnum.GROUP:
      return toGroups.map(({ name }) => name).join(', ');
    case MessageDestinationEnum.SYSTEM:
      return getAdministrationName();
    // BROKERED has no case of its own: it names no single receivers, so the translated name of the
    // destination is shown.
    default:
      return MessageDestinationEnumTranslationHandler.translate(destination);
  }
}
