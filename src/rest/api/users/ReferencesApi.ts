/*
 * Declares the requests for references that one user gives another. Setting a reference and
 * loading the data for it name the pair `{from}` and `{to}`, so no identifier is needed
 * beforehand. Viewing, editing and deleting use the `{id}` of the reference, and searches and
 * statistics go through `{user}`.
 */
import { dateTime, object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { ReferencesDataForSearch } from '@/rest/model/common/dataForSearch';
import { ReferenceDirectionEnum, ReferenceLevelEnum } from '@/rest/model/enums';
import type { Reference, ReferenceDataForSet, ReferenceStatistics } from '@/rest/model/messaging/Reference';

/**
 * Sent both by `setReference` and by `updateReference`, so a new field reaches both requests.
 */
export interface ReferenceSet {
  readonly level?: ReferenceLevelEnum | null;
  readonly comments?: string | null;
}

/**
 * Statistics take `periods` as texts, while the search takes `period` as date-times. The two keys
 * differ by one letter and aren't interchangeable.
 */
export const ReferencesApi = operations('ReferencesApi', {
  deleteReference: { send: 'DELETE /references/{id}', once: true },
  getReferenceDataForEdit: {
    send: 'GET /references/{id}/data-for-edit',
    result: object<ReferenceDataForSet>,
  },
  getReferenceDataForSet: {
    send: 'GET /{from}/reference/{to}/data-for-set',
    result: object<ReferenceDataForSet>,
  },
  getUserReferenceStatistics: {
    send: 'GET /{user}/references/statistics',
    query: { direction: ReferenceDirectionEnum, periods: [text] },
    result: object<ReferenceStatistics>,
  },
  getUserReferencesDataForSearch: {
    send: 'GET /{user}/references/data-for-search',
    result: object<ReferencesDataForSearch>,
  },
  searchUserReferences: {
    send: 'GET /{user}/references',
    query: {
      direction: ReferenceDirectionEnum,
      levels: [ReferenceLevelEnum],
      ...PAGING,
      period: [dateTime],
      relatedUser: text,
    },
    result: [object<Reference>],
  },
  setReference: {
    send: 'POST /{from}/reference/{to}',
    body: { referenceSet: object<ReferenceSet> },
    result: text,
  },
  updateReference: { send: 'PUT /references/{id}', body: { referenceSet: object<ReferenceSet> } },
  viewReference: { send: 'GET /references/{id}', result: object<Reference> },
});
