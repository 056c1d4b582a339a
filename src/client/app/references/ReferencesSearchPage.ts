import { Icon } from '@/client/model/Icon';
import { message } from '@/client/utils/text/TranslationHelper';
import { ReferencesApi } from '@/rest/api/users/ReferencesApi';
import { type RatingKind, RatingsSearchPage } from './RatingsSearchPage';

export class ReferencesSearchPage extends RatingsSearchPage {
  protected override readonly keptFor = ['REFERENCE_DETAILS'] as const;
  protected override readonly kind: RatingKind = {
    usage: 'REFERENCE',
    icon: Icon.STAR_OUTLINE,
    details: 'REFERENCE_DETAILS',
    getData: ReferencesApi.getUserReferencesDataForSearch,
    getStatistics: ReferencesApi.getUserReferenceStatistics,
    search: ReferencesApi.searchUserReferences,
  };

  override getTitle(): string {
    return message('REFERENCES.searchReferencesHeading');
  }
}
