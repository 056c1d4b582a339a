import { html, object } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import type { DynamicDocumentData, UserDocument } from '@/rest/model/operations/UserDocument';

export const DocumentsApi = operations('DocumentsApi', {
  getDataForDynamicDocument: {
    send: 'GET /documents/{id}/dynamic/{user}',
    result: object<DynamicDocumentData>,
  },
  listUserDocuments: {
    send: 'GET /{user}/documents',
    result: [object<UserDocument>],
  },
  processDynamicDocument: {
    send: 'POST /documents/{id}/dynamic/{user}',
    optionalBody: { processDynamicDocument: object<{ formFields?: CustomValues }> },
    result: html,
  },
});
