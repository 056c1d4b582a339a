import type { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { Call } from '@/rest/ask';
import type { ReferencesDataForSearch } from '@/rest/model/common/dataForSearch';
import type { Reference, ReferenceStatistics } from '@/rest/model/messaging/Reference';
import { RatingStatisticsPanel } from './RatingStatisticsPanel';
import { ReferenceDataList, type UserRatingQuery } from './ReferenceDataList';
import { ReferenceFiltersPanel } from './ReferenceFiltersPanel';
import type { ReferenceDirectionEnumUsage } from './referenceTexts';

/** What tells the search for references from that for payment feedbacks. */
export interface RatingKind {
  readonly usage: ReferenceDirectionEnumUsage;
  readonly icon: Icon;
  readonly details: MobilePageAnchor;
  readonly getData: Call<{ user: string }, ReferencesDataForSearch>;
  readonly getStatistics: Call<Pick<UserRatingQuery, 'user' | 'direction'>, ReferenceStatistics>;
  readonly search: Call<UserRatingQuery, readonly Reference[]>;
}

/** The ratings that a user gave or received, under their score. */
export abstract class RatingsSearchPage extends SearchPage<Reference> {
  protected abstract readonly kind: RatingKind;
  private showStatistics = async () => {};

  protected override async createSearch(): Promise<Search<Reference>> {
    const { usage, icon, details, getData, getStatistics, search } = this.kind;
    const user = this.parameters.getText('userId') || 'self';
    const data = await this.load(getData, { user });
    const query = { ...data.query, user };
    const statistics = new RatingStatisticsPanel(usage, icon);
    this.showStatistics = async () => {
      const { direction } = query;
      statistics.update(await this.load(getStatistics, { user, direction }), direction);
    };
    await this.showStatistics();
    const list = new ReferenceDataList(search, query, details);
    return { head: statistics, filters: new ReferenceFiltersPanel(query, data), list };
  }

  /** Without their own score the rows would stand under the wrong heading: they wait for it. */
  protected override async onSearch(): Promise<void> {
    await this.showStatistics();
    this.reloadList();
  }
}
