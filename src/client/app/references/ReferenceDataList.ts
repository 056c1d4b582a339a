/*
 * Lists references, and opens the reference details page on a tap.
 */
import { ReferencesApi } from '@/rest/api/users/ReferencesApi';
import { RatingDataList, type UserRatingQuery } from './RatingDataList';

export class ReferenceDataList extends RatingDataList {
  constructor(query: UserRatingQuery) {
    super(ReferencesApi.searchUserReferences, query, 'REFERENCE_DETAILS');
  }
}
