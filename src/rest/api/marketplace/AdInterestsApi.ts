import { object, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import type {
  AdInterestData,
  AdInterestEdit,
  AdInterestsListData,
} from '@/rest/model/marketplace/AdInterest';

export const AdInterestsApi = operations('AdInterestsApi', {
  createAdInterest: {
    send: 'POST /{user}/marketplace-interests',
    body: { adInterestNew: object<AdInterestEdit> },
    once: true,
    result: text,
  },
  deleteAdInterest: { send: 'DELETE /marketplace-interests/{id}', once: true },
  getAdInterestDataForEdit: {
    send: 'GET /marketplace-interests/{id}/data-for-edit',
    query: { fields: [text] },
    result: object<AdInterestData>,
  },
  getAdInterestDataForNew: {
    send: 'GET /{user}/marketplace-interests/data-for-new',
    query: { fields: [text] },
    result: object<AdInterestData>,
  },
  getUserAdInterestsListData: {
    send: 'GET /{user}/marketplace-interests/list-data',
    query: { fields: [text] },
    result: object<AdInterestsListData>,
  },
  updateAdInterest: {
    send: 'PUT /marketplace-interests/{id}',
    body: { adInterestEdit: object<AdInterestEdit> },
    once: true,
  },
});
