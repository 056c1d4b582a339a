/*
 * Shows the messages that a query finds as rows, and opens a message when its row is tapped. A row
 * takes its picture and title from the other party of the message, which `describeCounterpart`
 * picks: one user first, then the administration, then groups or several users. `showAsRead`
 * changes the message object and the row's element together, so rows that are already displayed
 * can change without a new search.
 */
import { Icon } from '@/client/model/Icon';
import { formatMoment } from '@/client/utils/format/serverDates';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { opens } from '@/client/widgets/core/opens';
import { pictureOf } from '@/client/widgets/images/createPicture';
import type { ListRowOptions } from '@/client/widgets/lists/ListRow';
import { MailRow } from '@/client/widgets/lists/MailRow';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { MessagesApi } from '@/rest/api/messaging/MessagesApi';
import { MessageDestinationEnum, MessageOwnerEnum } from '@/rest/model/enums';
import type { MessageQuery, MessageResult } from '@/rest/model/messaging/Message';
import { getAdministrationName } from './messageTexts';

export class MessageDataList extends QueryDataList<MessageQuery, MessageResult> {
  constructor(query: MessageQuery) {
    super({
      search: MessagesApi.searchMessages,
      query,
      createRow: (summary) => new MessageRow(summary),
      onTap: opens('VIEW_MESSAGE', ({ id }) => ({ id })),
    });
    this.setDependentStyle('smallSpace');
    this.catchUpOnReturn();
  }

  showAsRead(ids: ReadonlySet<string>): void {
    for (const [{ firstElementChild: row }, summary] of this.rows) {
      // Because the message object is marked below as well, a second call with the same ids skips
      // its row here.
      if (!row || summary.read || !ids.has(summary.id ?? '')) continue;
      Object.assign(summary, { read: true });
      MailRow.showAsRead(row);
    }
  }
}

class MessageRow extends MailRow {
  constructor(summary: MessageResult) {
    const subject = element('div', 'textEllipsis');
    subject.append(element('span', '', summary.subject ?? ''));
    if (summary.replied) subject.prepend(glyph(Icon.PREVIOUS, 'rowInfoIcon'));
    super(summary.read, {
      ...describeCounterpart(summary),
      sub: formatMoment(summary.date),
      lines: [subject],
    });
  }
}

function describeCounterpart(summary: MessageResult): ListRowOptions {
  const { fromOwnerKind, fromOwner, destination, toUsers = [], toGroups = [] } = summary;
  const sender = fromOwnerKind === MessageOwnerEnum.USER ? fromOwner : undefined;
  // A user who sent the message comes before the addressees. Without one, a single entry in
  // `toUsers` is taken; with two entries, `user` stays undefined and the cases below decide.
  const user = sender ?? (toUsers.length === 1 ? toUsers[0] : undefined);
  if (user) return { picture: pictureOf(user), title: user.display };
  if (fromOwnerKind === MessageOwnerEnum.SYSTEM || destination === MessageDestinationEnum.SYSTEM)
    return { picture: { icon: Icon.MESSAGE }, title: getAdministrationName() };
  // Groups come before users. Two groups named A and B give the title "A, B". Without names the
  // title is empty, and the icon is the one for a message.
  const names =
    toGroups.length > 0 ? toGroups.map(({ name }) => name) : toUsers.map(({ display }) => display);
  return { picture: { icon: names.length > 0 ? Icon.USERS : Icon.MESSAGE }, title: names.join(', ') };
}
