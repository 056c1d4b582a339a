/*
 * Declares the requests for reading and accepting agreements. Both accepting operations are POST
 * requests that carry their list in the query and have no body.
 */
import { integer, object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { Agreement, UserAgreements } from '@/rest/model/access/Agreement';

/**
 * `getAgreementContent` may resolve to an object without `content`, so callers have to handle a
 * missing text.
 */
export const AgreementsApi = operations('AgreementsApi', {
  acceptOptionalAgreements: { send: 'POST /agreements/optional', query: { agreements: [text] } },
  acceptPendingAgreements: { send: 'POST /agreements/accept', query: { agreements: [text] } },
  getAgreementContent: {
    send: 'GET /agreements/{key}/content',
    query: { version: integer },
    result: object<{ readonly content?: string }>,
  },
  getUserAgreements: {
    send: 'GET /{user}/agreements',
    result: object<UserAgreements>,
  },
  /** For servers older than 4.14. */
  listPendingAgreements: { send: 'GET /agreements/pending', result: [object<Agreement>] },
});
