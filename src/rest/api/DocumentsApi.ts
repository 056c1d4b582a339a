/*
 * Declares the calls that list a user's documents and fill in dynamic ones. For those, the data is
 * read first; the form fields are then posted, if there are any, and HTML comes back.
 */
import type { CustomValues } from '@/rest/model/common/CustomValues';
import { html, object, text } from './kinds';
import { operations } from './operations';

export const DocumentsApi = operations('DocumentsApi', {
  getDataForDynamicDocument: {
    send: 'GET /documents/{id}/dynamic/{user}',
    query: { fields: [text] },
    result: object,
  },
  listUserDocuments: { send: 'GET /{user}/documents', query: { fields: [text] }, result: [object] },
  processDynamicDocument: {
    send: 'POST /documents/{id}/dynamic/{user}',
    optionalBody: { processDynamicDocument: object<{ formFields: CustomValues }> },
    result: html,
  },
});
