import { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { MessagesApi } from '@/rest/api/messaging/MessagesApi';
import type { MessageQuery, MessageResult } from '@/rest/model/messaging/Message';
import { MessageRow } from './MessageRow';

export class MessageDataList extends QueryDataList<MessageQuery, MessageResult> {
  constructor(query: MessageQuery) {
    super({
      search: MessagesApi.searchMessages,
      query,
      createRow: (summary) => new MessageRow(summary),
      onTap: ({ id }) => shell().navigation.open('VIEW_MESSAGE', Parameters.ofIds(id)),
    });
    this.setDependentStyle('smallSpace');
  }
}
