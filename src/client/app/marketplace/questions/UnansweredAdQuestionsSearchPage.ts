/*
 * Lists the unanswered questions about the user's advertisements. The filter panel and the list
 * share one query, so a kind chosen in the panel applies to the next search.
 */
import type { Search } from '@/client/ui/frames/SearchPage';
import { SearchPage } from '@/client/ui/frames/SearchPage';
import { Configuration } from '@/client/utils/store/Configuration';
import type { AdQuestion } from '@/rest/model/marketplace/Advertisement';
import { AdQuestionDataList } from './AdQuestionDataList';
import { AdQuestionSearchFiltersPanel } from './AdQuestionSearchFiltersPanel';

/** The unanswered questions about the user's advertisements. */
export class UnansweredAdQuestionsSearchPage extends SearchPage<AdQuestion> {
  protected override readonly title = 'MARKETPLACE.questionsHeading';
  protected override readonly keptFor = ['AD_QUESTION_DETAILS'] as const;

  protected override createSearch(): Search<AdQuestion> {
    const query = { user: 'self' };
    // Without a login or marketplace permissions, both values are undefined and the panel is left
    // out.
    const { mySimple, myWebshop } = Configuration.getAuth()?.permissions?.marketplace ?? {};
    // A choice of kind makes sense only for users who may handle questions of both kinds.
    return {
      filters: mySimple?.questions && myWebshop?.questions && new AdQuestionSearchFiltersPanel(query),
      list: new AdQuestionDataList(query),
    };
  }
}
