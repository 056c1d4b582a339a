import { object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import { AdKind } from '@/rest/model/enums';
import type { AdQuestion } from '@/rest/model/marketplace/Advertisement';

export const AdQuestionsApi = operations('AdQuestionsApi', {
  answerAdQuestion: { send: 'POST /questions/{id}/answer', body: { body: text }, once: true },
  createAdQuestion: {
    send: 'POST /marketplace/{ad}/questions',
    body: { body: text },
    once: true,
    result: text,
  },
  deleteAdQuestion: { send: 'DELETE /questions/{id}', once: true },
  getAdQuestion: { send: 'GET /questions/{id}', result: object<AdQuestion> },
  searchUnansweredAdQuestions: {
    send: 'GET /{user}/unanswered-questions',
    query: { kind: AdKind, ...PAGING },
    result: [object<AdQuestion>],
  },
});
