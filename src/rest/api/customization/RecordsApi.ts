import { dateTime, object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type {
  CustomRecord,
  RecordData,
  RecordResult,
  RecordsDataForSearch,
  RecordValues,
} from '@/rest/model/operations/CustomRecord';

export const RecordsApi = operations('RecordsApi', {
  createRecord: {
    send: 'POST /{owner}/records/{type}',
    body: { recordNew: object<RecordValues> },
    confirmed: true,
    result: text,
  },
  deleteRecord: { send: 'DELETE /records/{id}', confirmed: true },
  getRecordDataForEdit: {
    send: 'GET /records/{id}/data-for-edit',
    result: object<RecordData>,
  },
  getRecordDataForNew: {
    send: 'GET /{owner}/records/{type}/data-for-new',
    result: object<RecordData>,
  },
  getRecordDataForOwnerSearch: {
    send: 'GET /{owner}/records/{type}/data-for-search',
    result: object<RecordsDataForSearch>,
  },
  searchOwnerRecords: {
    send: 'GET /{owner}/records/{type}',
    query: {
      createdBy: text,
      creationPeriod: [dateTime],
      customFields: [text],
      keywords: text,
      ...PAGING,
      profileFields: [text],
    },
    result: [object<RecordResult>],
  },
  updateRecord: {
    send: 'PUT /records/{id}',
    body: { recordEdit: object<RecordValues> },
    confirmed: true,
  },
  viewRecord: { send: 'GET /records/{id}', result: object<CustomRecord> },
});
