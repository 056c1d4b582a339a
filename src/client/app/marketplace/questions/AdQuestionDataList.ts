/*
 * Shows unanswered questions about advertisements as rows, and opens the details page when one is
 * tapped. The query comes from the caller, who can share it with a filter panel.
 */
import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { opens } from '@/client/widgets/core/opens';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { AdQuestionsApi } from '@/rest/api/marketplace/AdQuestionsApi';
import type { AdKind } from '@/rest/model/enums';
import type { AdQuestion } from '@/rest/model/marketplace/Advertisement';

/**
 * The user stays fixed, while the kind is writable because AdQuestionSearchFiltersPanel changes it
 * in place.
 */
export interface AdQuestionQuery {
  readonly user: string;
  kind?: AdKind | null;
}

/** The questions that wait for an answer. */
export class AdQuestionDataList extends QueryDataList<AdQuestionQuery, AdQuestion> {
  constructor(query: AdQuestionQuery) {
    super({
      search: AdQuestionsApi.searchUnansweredAdQuestions,
      query,
      // The id of the tapped question becomes the page parameter that AdQuestionDetailsPage
      // requires.
      createRow: (question) => new AdQuestionRow(question),
      onTap: opens('AD_QUESTION_DETAILS', ({ id }) => ({ id })),
    });
    this.addStyleName('extendedInfo');
  }
}

/**
 * Copes with a question that has no advertisement: image and title are then undefined, and the row
 * is still created.
 */
class AdQuestionRow extends ListRow {
  constructor(question: AdQuestion) {
    super({
      picture: { image: question.advertisement?.image, icon: Icon.NO_IMAGE },
      hasBigPicture: true,
      title: question.advertisement?.name,
      sub: formatter().formatDisplayName(question.user),
      description: question.question,
      caption: formatDay(question.questionDate),
    });
  }
}
