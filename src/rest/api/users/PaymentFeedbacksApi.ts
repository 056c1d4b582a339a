/*
 * Declares the requests for feedback on payments. Searches, statistics and the list of ignored
 * users go through `{user}`, while giving, replying to, editing, viewing and removing a feedback
 * use a `{key}`. Each of the three forms has its own request that loads its data before the
 * matching write. The writing operations declare no result, so a caller that needs the new state
 * has to load it again.
 */
import { boolean, dateTime, object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import type { ReferencesDataForSearch } from '@/rest/model/common/dataForSearch';
import { ReferenceDirectionEnum, ReferenceLevelEnum } from '@/rest/model/enums';
import type { PaymentFeedback, PaymentFeedbackDataForGive } from '@/rest/model/messaging/PaymentFeedback';
import type { Reference, ReferenceStatistics } from '@/rest/model/messaging/Reference';
import type { User } from '@/rest/model/users/User';

/**
 * Used in both directions: `getPaymentFeedbackDataForEdit` returns it inside `feedback`, and
 * `updatePaymentFeedback` sends it back. The enclosing `feedback` is optional, so a caller has to
 * handle its absence.
 */
export interface PaymentFeedbackEdit {
  readonly level?: ReferenceLevelEnum | null;
  /**
   * Giving a feedback sends this text as `comments`, not under the name used here.
   */
  readonly giveComments?: string | null;
  readonly replyComments?: string | null;
  readonly managerComments?: string | null;
}

/**
 * Adding an ignored user and replying send a bare text as the body, not an object with fields.
 * Removing an ignored user needs two path parameters, `{user}` for the owner of the list and
 * `{ignored}` for the entry.
 */
export const PaymentFeedbacksApi = operations('PaymentFeedbacksApi', {
  addPaymentFeedbackIgnoredUser: {
    send: 'POST /{user}/payment-feedback-ignored-users',
    body: { body: text },
  },
  getPaymentFeedbackDataForEdit: {
    send: 'GET /payment-feedbacks/{key}/data-for-edit',
    result: object<{ feedback?: PaymentFeedbackEdit }>,
  },
  getPaymentFeedbackStatistics: {
    send: 'GET /{user}/payment-feedbacks/statistics',
    query: { direction: ReferenceDirectionEnum, periods: [text] },
    result: object<ReferenceStatistics>,
  },
  getPaymentFeedbacksDataForGive: {
    send: 'GET /payment-feedbacks/{key}/data-for-give',
    result: object<PaymentFeedbackDataForGive>,
  },
  getPaymentFeedbacksDataForReply: {
    send: 'GET /payment-feedbacks/{key}/data-for-reply',
    result: object<{ deadline?: string }>,
  },
  getPaymentFeedbacksDataForSearch: {
    send: 'GET /{user}/payment-feedbacks/data-for-search',
    result: object<ReferencesDataForSearch>,
  },
  givePaymentFeedback: {
    send: 'POST /payment-feedbacks/{key}/give',
    body: { paymentFeedbackGive: object<{ level?: ReferenceLevelEnum | null; comments?: string | null }> },
    once: true,
  },
  listPaymentFeedbackIgnoredUsers: {
    send: 'GET /{user}/payment-feedback-ignored-users',
    result: [object<User>],
  },
  removePaymentFeedback: { send: 'DELETE /payment-feedbacks/{key}', once: true },
  removePaymentFeedbackIgnoredUser: { send: 'DELETE /{user}/payment-feedback-ignored-users/{ignored}' },
  replyPaymentFeedback: { send: 'POST /payment-feedbacks/{key}/reply', body: { body: text }, once: true },
  searchPaymentAwaitingFeedback: {
    send: 'GET /{user}/payments-awaiting-feedback',
    query: { ...PAGING, relatedUser: text },
    result: [object<TransactionResult>],
  },
  searchPaymentFeedbacks: {
    send: 'GET /{user}/payment-feedbacks',
    query: {
      direction: ReferenceDirectionEnum,
      levels: [ReferenceLevelEnum],
      noReplied: boolean,
      ...PAGING,
      period: [dateTime],
      relatedUser: text,
    },
    result: [object<Reference>],
  },
  updatePaymentFeedback: {
    send: 'PUT /payment-feedbacks/{key}',
    body: { paymentFeedbackEdit: object<PaymentFeedbackEdit> },
  },
  viewPaymentFeedback: {
    send: 'GET /payment-feedbacks/{key}',
    result: object<PaymentFeedback>,
  },
});
