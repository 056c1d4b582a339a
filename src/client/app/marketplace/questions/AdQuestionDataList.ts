import { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { AdQuestionsApi } from '@/rest/api/marketplace/AdQuestionsApi';
import type { AdKind } from '@/rest/model/enums';
import type { AdQuestion } from '@/rest/model/marketplace/Advertisement';
import { AdQuestionRow } from './AdQuestionRow';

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
      createRow: (question) => new AdQuestionRow(question),
      onTap: ({ id }) => shell().navigation.open('AD_QUESTION_DETAILS', Parameters.ofIds(id)),
    });
    this.addStyleName('extendedInfo');
  }
}
