/*
 * Searches the references of a user. The inherited page does the work, and `kind` supplies the
 * calls, the texts' usage, the icon and the list.
 */
import { Icon } from '@/client/model/Icon';
import { ReferencesApi } from '@/rest/api/users/ReferencesApi';
import { type RatingKind, RatingsSearchPage } from './RatingsSearchPage';
import { ReferenceDataList } from './ReferenceDataList';

export class ReferencesSearchPage extends RatingsSearchPage {
  protected override readonly title = 'REFERENCES.searchReferencesHeading';
  protected override readonly keptFor = ['REFERENCE_DETAILS'] as const;
  protected override readonly kind: RatingKind = {
    usage: 'REFERENCE',
    icon: Icon.STAR_OUTLINE,
    getData: ReferencesApi.getUserReferencesDataForSearch,
    getStatistics: ReferencesApi.getUserReferenceStatistics,
    // Called once the query is complete, as the list needs it at construction.
    createList: (query) => new ReferenceDataList(query),
  };
}
