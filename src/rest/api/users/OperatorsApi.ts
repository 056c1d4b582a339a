/*
 * Declares one paged search for the operators of a user, whose rows have the general `User` type.
 * The filters for groups, statuses and the creation period are given as arrays.
 */
import { boolean, dateTime, object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import { UserStatusEnum } from '@/rest/model/enums';
import type { User } from '@/rest/model/users/User';

export const OperatorsApi = operations('OperatorsApi', {
  searchUserOperators: {
    send: 'GET /{user}/operators',
    query: {
      creationPeriod: [dateTime],
      ignoreProfileFieldsInList: boolean,
      keywords: text,
      operatorGroups: [text],
      ...PAGING,
      statuses: [UserStatusEnum],
    },
    result: [object<User>],
  },
});
