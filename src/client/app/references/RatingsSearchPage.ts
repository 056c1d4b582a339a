import type { Icon } from '@/client/model/Icon';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { Call } from '@/rest/ask';
import type { ReferencesDataForSearch } from '@/rest/model/common/dataForSearch';
import type { Reference, ReferenceStatistics } from '@/rest/model/messaging/Reference';
import type { RatingDataList, UserRatingQuery } from './RatingDataList';
import { RatingStatisticsPanel } from './RatingStatisticsPanel';
import { ReferenceFiltersPanel } from './ReferenceFiltersPanel';
import type { ReferenceDirectionEnumUsage } from './referenceTexts';

/** What differs between the search for references and the search for payment feedbacks. */
export interface RatingKind {
  readonly usage: ReferenceDirectionEnumUsage;
  readonly icon: Icon;
  readonly getData: Call<{ user: string }, ReferencesDataForSearch>;
  readonly getStatistics: Call<Pick<UserRatingQuery, 'user' | 'direction'>, ReferenceStatistics>;
  readonly createList: (query: UserRatingQuery) => RatingDataList;
}

/** The ratings that a user gave or received, under their score. */
export abstract class RatingsSearchPage extends SearchPage<Reference> {
  protected abstract readonly kind: RatingKind;
  private showStatistics = async (_isNewSearch: boolean) => {};

  protected override async createSearch(): Promise<Search<Reference>> {
    const { usage, icon, getData, getStatistics, createList } = this.kind;
    const user = this.parameters.getText('userId') || 'self';
    const data = await this.load(getData, { user });
    const query = { ...data.query, user };
    const statistics = new RatingStatisticsPanel(usage, icon);
    let { direction } = query;
    this.showStatistics = async (isNewSearch) => {
      // Until the next search, the list stays as it is, even if the user has changed the filters.
      if (isNewSearch) direction = query.direction;
      statistics.update(await this.load(getStatistics, { user, direction }), direction);
    };
    await this.showStatistics(true);
    const list = createList(query);
    return { head: statistics, filters: new ReferenceFiltersPanel(query, data), list };
  }

  /** Loads the score before the list, so that given ratings never appear under the score of received ones. */
  protected override async onSearch(): Promise<void> {
    await this.showStatistics(true);
    this.reloadList();
  }

  protected override renewHead(): Promise<void> {
    return this.showStatistics(false);
  }
}
