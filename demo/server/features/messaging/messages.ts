/*
 * Registers the routes for reading, searching, sorting and sending messages, and shapes the stored
 * copies into responses. Requests go to the shared Mailboxes, which finds the member's own copies
 * and checks who owns them. New messages are first turned into a checked draft and then sent,
 * which creates the copies for all sides. The count of new messages is kept apart from the read
 * flag of each copy: viewing the list resets the count, while opening a message marks only that
 * copy as read.
 */
import { MessagesApi, type SendMessage } from '@/rest/api/messaging/MessagesApi';
import type { MessageBoxEnum, MessageDestinationEnum } from '@/rest/model/enums';
import type { Message, MessageResult } from '@/rest/model/messaging/Message';
import type { Context } from '../../bank/Context';
import { iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { findByKey, hasKeywords } from '../../bank/search';
import { userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { paged } from '../../http/paging';
import { permit } from '../../http/refusals';
import { Validation } from '../../http/Validation';
import { writeFirstMessages } from './firstMessages';
import { CATEGORIES, type Draft, Mailboxes, type MessageCopy, ownerOf } from './Mailboxes';

/**
 * The kinds of receivers that the member can choose from. The application preselects the first one, which may reach
 * many members at once, as on a real server.
 */
function destinationsOf({ role }: Member): MessageDestinationEnum[] {
  // The order matters, as the first entry is the preselected one. The list is also the rule for
  // sending, since readDraft refuses a destination that is not in it.
  if (role === 'administrator') return ['group', 'user'];
  return role === 'broker' ? ['brokered', 'system', 'user'] : ['user', 'system'];
}

/**
 * The trash flag outranks the kind, which itself never changes here. A restored copy therefore
 * returns to the inbox or to the sent messages without any record of where it was.
 */
const boxOf = ({ isTrashed, kind }: MessageCopy): MessageBoxEnum => {
  if (isTrashed) return 'trash';
  return kind === 'incoming' ? 'inbox' : 'sent';
};

/** A sent message names only its receivers, a received one only its sender. */
function summaryOf(copy: MessageCopy): MessageResult {
  const { id, date, subject, read, replied, kind, author, destination, toUsers, toGroups } = copy;
  const summary = { id, date: iso(date), subject, read, replied, destination };
  if (kind === 'outgoing') return { ...summary, toUsers: toUsers?.map(userView), toGroups };
  // ownerOf gives null for an administrator, so their messages appear as coming from the system,
  // without the name of the person who wrote them.
  return ownerOf(author)
    ? { ...summary, fromOwnerKind: 'user', fromOwner: userView(author) }
    : { ...summary, fromOwnerKind: 'system' };
}

function detailsOf(copy: MessageCopy, own: readonly MessageCopy[]): Message {
  const { kind, body, category, author, owner, isTrashed } = copy;
  // Messages belong together when they hold the very same conversation object, so it must be
  // passed on by reference and never cloned. As the member's copies come newest first, position 0
  // is the latest: in a conversation of three, the oldest has position 2. A message that stands
  // alone gets -1.
  const conversation = own.filter((other) => other.conversation === copy.conversation);
  const isOpen = kind === 'incoming' && !isTrashed;
  return {
    ...summaryOf(copy),
    kind,
    body,
    category,
    sentBy: kind === 'outgoing' && !owner ? userView(author) : undefined,
    replies: conversation.filter((other) => other !== copy).map(summaryOf),
    replyPosition: conversation.length > 1 ? conversation.indexOf(copy) : -1,
    canReply: isOpen,
    canMarkUnread: isOpen,
    canMoveToTrash: !isTrashed,
    canRestore: isTrashed,
    canRemove: isTrashed,
  };
}

function readText(validation: Validation, { subject, body }: SendMessage) {
  return {
    subject: validation.required('subject', 'Subject', subject),
    body: validation.required('body', 'Message', body),
  };
}

function readDraft({ bank, member: author }: Context, sent: SendMessage): Draft {
  const validation = new Validation();
  // The result is undefined if the requested destination is not open to this author, and the next
  // line then refuses the request.
  const destination = destinationsOf(author).find((allowed) => allowed === sent.destination);
  permit(destination !== undefined);
  const category = findByKey(CATEGORIES, sent.category);
  // The list stays undefined for other destinations. The checks below rely on this: undefined
  // passes, while an empty list, meaning that no receiver was chosen, fails.
  const toUsers =
    destination === 'user' ? (sent.toUsers ?? []).map((key) => bank.members.get(key)) : undefined;
  const toGroups =
    destination === 'group' ? (sent.toGroups ?? []).map((key) => bank.members.group(key)) : undefined;
  // A category is required for mail to the administration and for all mail that an administrator
  // writes. Between other members it may be missing.
  validation
    .check(!!category || (destination !== 'system' && !!ownerOf(author)), 'category', 'Category is required.')
    .check(toUsers?.length !== 0, 'toUsers', 'Send to is required.')
    .check(toGroups?.length !== 0, 'group', 'Group is required.');
  const text = readText(validation, sent);
  validation.done();
  return { ...text, author, destination, category, toUsers, toGroups };
}

export const messages: Feature = (bank, routes) => {
  const { views, members } = bank;
  const boxes = bank.use(Mailboxes);
  const status = (member: Member) => ({ newMessages: boxes.newMessages.get(member) ?? 0 });
  // Builds a handler that writes the same changes into each listed copy. Looking the copies up
  // through boxes.get keeps a member from changing those of another owner.
  const change =
    (changes: Partial<MessageCopy>) =>
    ({ ids }: { ids: readonly string[] }, { member }: Context) => {
      for (const id of ids) Object.assign(boxes.get(id, member), changes);
    };
  // Runs once, while the routes are being registered, so the first messages are there before any
  // request is answered.
  writeFirstMessages(bank);

  views.permissions.add(({ role }) => ({
    messages: { my: { view: true }, system: { view: role === 'administrator' } },
  }));
  views.userData.add((member) => ({ messagesStatus: status(member), applicationUsername: 'Administration' }));
  views.profile.add((user, { session }) => ({
    permissions: { messages: { send: !!session && session.member !== user } },
  }));

  routes.on(MessagesApi.messagesStatus, (_, { member }) => status(member));
  // Deleting the entry is enough, because status() reads a missing one as 0. The void drops the
  // boolean that delete returns, so the handler has no result.
  routes.on(MessagesApi.setMessagesViewed, (_, { member }) => void boxes.newMessages.delete(member));
  routes.on(MessagesApi.getMessagesDataForSearch, () => ({ query: {}, canSend: true }));
  routes.on(MessagesApi.searchMessages, (query, { member }) => {
    const user = query.user ? members.get(query.user) : null;
    // For a received message the destination filter is compared with the kind of sender, for a
    // sent one with its own destination. Filtering by 'system' thus finds mail from the
    // administration in the inbox and mail to it among the sent messages. The user filter switches
    // sides in the same way.
    const isWanted = (copy: MessageCopy) => {
      const isIncoming = copy.kind === 'incoming';
      const sender = ownerOf(copy.author) ? 'user' : 'system';
      return (
        boxOf(copy) === (query.messageBox ?? 'inbox') &&
        (!query.destination || query.destination === (isIncoming ? sender : copy.destination)) &&
        (!user || (isIncoming ? copy.author === user : copy.toUsers?.includes(user))) &&
        hasKeywords(query.keywords, copy.subject, copy.body)
      );
    };
    return paged(boxes.of(member).filter(isWanted), query, summaryOf);
  });
  routes.on(MessagesApi.viewMessage, ({ id }, { member }) => {
    const copy = boxes.get(id, member);
    // Set before the details are built, so the response already shows the message as read.
    // Administrators share the copies owned by null, so when one of them opens a message it is
    // read for all of them.
    copy.read = true;
    return detailsOf(copy, boxes.of(member));
  });
  routes.on(MessagesApi.markMessagesAsUnread, change({ read: false }));
  routes.on(MessagesApi.moveMessagesToTrash, change({ isTrashed: true }));
  routes.on(MessagesApi.restoreMessagesFromTrash, change({ isTrashed: false }));
  routes.on(MessagesApi.deleteMessage, ({ id }, { member }) => {
    // A message must be in the trash before it can be deleted for good. Only this owner's copy
    // goes; the other side keeps its own.
    permit(boxes.get(id, member).isTrashed);
    boxes.copies.delete(id);
  });

  routes.on(MessagesApi.getMessagesDataForSend, ({ user }, { member }) => {
    if (user) members.get(user);
    const groups = members.listedGroups();
    return {
      destinations: destinationsOf(member),
      categories: CATEGORIES,
      groups: ownerOf(member) ? undefined : groups,
    };
  });
  routes.on(
    MessagesApi.sendMessage,
    ({ sendMessage }, context) => boxes.send(readDraft(context, sendMessage)).id,
  );
  routes.on(MessagesApi.getMessageDataForReply, ({ id }, { member }) => {
    const { subject, date, author, body } = boxes.get(id, member);
    // An existing prefix is removed before the new one is added, so both "Plums" and "Re: Plums"
    // become "Re: Plums".
    return {
      reply: { subject: `Re: ${subject.replace(/^Re: /, '')}` },
      repliedMessage: { date: iso(date), from: userView(author), body },
    };
  });
  routes.on(MessagesApi.replyMessage, ({ id, replyMessage }, { member }) => {
    const replied = boxes.get(id, member);
    // The same condition as canReply in the details, enforced here because a request need not come
    // from the form.
    permit(replied.kind === 'incoming' && !replied.isTrashed);
    const validation = new Validation();
    const text = readText(validation, replyMessage);
    validation.done();
    // Marked only after the text has passed validation, so a rejected reply leaves the original
    // unchanged.
    replied.replied = true;
    const { category, conversation } = replied;
    // Null means that an administrator wrote the message. The answer then goes to the
    // administration as a whole and not to that person.
    const to = ownerOf(replied.author);
    const draft = { ...text, author: member, category, conversation };
    return boxes.send(
      to ? { ...draft, destination: 'user', toUsers: [to] } : { ...draft, destination: 'system' },
    ).id;
  });
};
