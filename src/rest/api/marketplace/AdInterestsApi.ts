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
    result: object<AdInterestData>,
  },
  getAdInterestDataForNew: {
    send: 'GET /{user}/marketplace-interests/data-for-new',
    result: object<AdInterestData>,
  },
  getUserAdInterestsListData: {
    send: 'GET /{user}/marketplace-interests/list-data',
    result: object<AdInterestsListData>,
  },
  updateAdInterest: {
    send: 'PUT /marketplace-interests/{id}',
    body: { adInterestEdit: object<AdInterestEdit> },
    once: true,
  },
});
