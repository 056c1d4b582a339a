/*
 * Declares the calls to create, edit, list and delete a user's interests in advertisements.
 * Creating and listing go through the user's path, while an existing interest is addressed by its
 * own id. Creating returns a text, updating nothing.
 */
import type { AdKind } from '@/rest/model/enums';
import type { Decimal } from '@/utils/Decimal';
import { object, text } from './kinds';
import { operations } from './operations';

/**
 * Used for both creating and updating. The compiler demands no field, so a caller must see to the
 * needed ones itself.
 */
export interface AdInterestEdit {
  readonly name?: string | null;
  readonly keywords?: readonly string[] | null;
  readonly kind?: AdKind | null;
  readonly category?: string | null;
  readonly user?: string | null;
  /**
   * A text keeps its digits: "0.10" stays as it is, while a number would become 0.1.
   */
  readonly minPrice?: Decimal | string | null;
  readonly maxPrice?: Decimal | string | null;
  readonly currency?: string | null;
}

export const AdInterestsApi = operations('AdInterestsApi', {
  createAdInterest: {
    send: 'POST /{user}/marketplace-interests',
    body: { adInterestNew: object<AdInterestEdit> },
    result: text,
  },
  deleteAdInterest: { send: 'DELETE /marketplace-interests/{id}' },
  getAdInterestDataForEdit: {
    send: 'GET /marketplace-interests/{id}/data-for-edit',
    query: { fields: [text] },
    result: object,
  },
  getAdInterestDataForNew: {
    send: 'GET /{user}/marketplace-interests/data-for-new',
    query: { fields: [text] },
    result: object,
  },
  getUserAdInterestsListData: {
    send: 'GET /{user}/marketplace-interests/list-data',
    query: { fields: [text] },
    result: object,
  },
  updateAdInterest: {
    send: 'PUT /marketplace-interests/{id}',
    body: { adInterestEdit: object<AdInterestEdit> },
  },
});
