import { UserStatusEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';
import { boolean, dateTime, integer, object, text } from './kinds';
import { operations } from './operations';

export const OperatorsApi = operations('OperatorsApi', {
  searchUserOperators: {
    send: 'GET /{user}/operators',
    query: {
      fields: [text],
      creationPeriod: [dateTime],
      ignoreProfileFieldsInList: boolean,
      keywords: text,
      operatorGroups: [text],
      page: integer,
      pageSize: integer,
      skipTotalCount: boolean,
      statuses: [UserStatusEnum],
    },
    result: [object<User>],
  },
});
