/*
 * Lists the user's own simple advertisements, with filters and, if allowed, a button to create
 * one. The search data is loaded first, because the statuses to offer, the currencies and the
 * permission to create all come from it. One query object then links the filters to the list.
 */
import { Icon } from '@/client/model/Icon';
import type { Search } from '@/client/ui/frames/SearchPage';
import { SearchPage } from '@/client/ui/frames/SearchPage';
import { CompatibilityHelper } from '@/client/utils/compatibility/CompatibilityHelper';
import { opens } from '@/client/widgets/core/opens';
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import { AdKind } from '@/rest/model/enums';
import type { AdResult } from '@/rest/model/marketplace/Advertisement';
import { AdDataList } from '../list/AdDataList';
import { UserAdSearchFiltersPanel } from './UserAdSearchFiltersPanel';

/** The user's own advertisements, whatever their status, but not the products of their web shop. */
export class UserAdsSearchPage extends SearchPage<AdResult> {
  protected override readonly title = 'MARKETPLACE.myAdvertisementsHeading';
  protected override readonly keptFor = ['VIEW_AD', 'AD_DETAILS'] as const;
  protected override readonly waitsFor = 'data';

  protected override async createSearch(): Promise<Search<AdResult>> {
    // The filters change this same object and the list searches with it, so don't copy it for
    // either of them.
    const query = { user: 'self', kind: AdKind.SIMPLE };
    const data = await this.load(MarketplaceApi.getUserAdsDataForSearch, query);
    const create = opens('AD_DETAILS', () => ({ kind: 'SIMPLE' }));
    return {
      filters: new UserAdSearchFiltersPanel(query, data),
      actions: [
        CompatibilityHelper.canCreateAds(data) && { icon: Icon.ADD, key: 'MARKETPLACE.new', onTap: create },
      ],
      list: new AdDataList(MarketplaceApi.searchUserAds, query, {
        showsPublisher: false,
        offersHeart: false,
        currencies: data.currencies,
      }),
    };
  }
}
