import { boolean, dateTime, object, PAGING, required, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import { MessageBoxEnum, MessageDestinationEnum } from '@/rest/model/enums';
import type {
  Message,
  MessageDataForReply,
  MessageDataForSend,
  MessageResult,
  MessagesDataForSearch,
} from '@/rest/model/messaging/Message';

export interface SendMessage {
  readonly subject?: string | null;
  readonly body?: string | null;
  readonly destination?: MessageDestinationEnum | null;
  readonly category?: string | null;
  readonly toGroups?: readonly string[] | null;
  readonly toUsers?: readonly string[] | null;
}

export const MessagesApi = operations('MessagesApi', {
  deleteMessage: { send: 'DELETE /messages/{id}', once: true },
  getMessageDataForReply: {
    send: 'GET /messages/{id}/data-for-reply',
    result: object<MessageDataForReply>,
  },
  getMessagesDataForSearch: {
    send: 'GET /messages/data-for-search',
    result: object<MessagesDataForSearch>,
  },
  getMessagesDataForSend: {
    send: 'GET /messages/data-for-send',
    query: { user: text },
    result: object<MessageDataForSend>,
  },
  markMessagesAsUnread: { send: 'POST /messages/mark-as-unread', query: { ids: required([text]) } },
  messagesStatus: { send: 'GET /messages/status', result: object<{ newMessages?: number }> },
  moveMessagesToTrash: { send: 'POST /messages/move-to-trash', query: { ids: required([text]) } },
  replyMessage: {
    send: 'POST /messages/{id}/reply',
    body: { replyMessage: object<{ subject?: string | null; body?: string | null }> },
    once: true,
    result: text,
  },
  restoreMessagesFromTrash: { send: 'POST /messages/restore-from-trash', query: { ids: required([text]) } },
  searchMessages: {
    send: 'GET /messages',
    query: {
      category: text,
      destination: MessageDestinationEnum,
      keywords: text,
      messageBox: MessageBoxEnum,
      onlyUnread: boolean,
      ...PAGING,
      period: [dateTime],
      user: text,
    },
    result: [object<MessageResult>],
  },
  sendMessage: {
    send: 'POST /messages',
    body: { sendMessage: object<SendMessage> },
    once: true,
    result: text,
  },
  setMessagesViewed: { send: 'POST /messages/viewed' },
  viewMessage: { send: 'GET /messages/{id}', result: object<Message> },
});
