import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { CustomRecord } from '@/rest/model/operations/CustomRecord';
import { boolean, dateTime, integer, object, text } from './kinds';
import { operations } from './operations';

export const RecordsApi = operations('RecordsApi', {
  createRecord: {
    send: 'POST /{owner}/records/{type}',
    body: { recordNew: object<{ customValues?: CustomValues | null }> },
    confirmed: true,
    result: text,
  },
  deleteRecord: { send: 'DELETE /records/{id}', confirmed: true },
  getRecordDataForEdit: {
    send: 'GET /records/{id}/data-for-edit',
    query: { fields: [text] },
    result: object,
  },
  getRecordDataForNew: {
    send: 'GET /{owner}/records/{type}/data-for-new',
    query: { fields: [text] },
    result: object,
  },
  getRecordDataForOwnerSearch: {
    send: 'GET /{owner}/records/{type}/data-for-search',
    query: { fields: [text] },
    result: object,
  },
  searchOwnerRecords: {
    send: 'GET /{owner}/records/{type}',
    query: {
      fields: [text],
      createdBy: text,
      creationPeriod: [dateTime],
      customFields: [text],
      keywords: text,
      page: integer,
      pageSize: integer,
      profileFields: [text],
      skipTotalCount: boolean,
    },
    result: [object],
  },
  updateRecord: {
    send: 'PUT /records/{id}',
    body: { recordEdit: object<{ customValues?: CustomValues | null }> },
    confirmed: true,
  },
  viewRecord: { send: 'GET /records/{id}', query: { fields: [text] }, result: object<CustomRecord> },
});
