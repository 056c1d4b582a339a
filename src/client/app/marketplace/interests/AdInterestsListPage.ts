/*
 * Loads the user's own interests and lists them below a filter bar. The bar's button and the rows
 * lead to the same page: the button opens it without an id, for a new interest, while a row passes
 * its id.
 */
import { Icon } from '@/client/model/Icon';
import { Page } from '@/client/ui/Page';
import { createFilterBar } from '@/client/widgets/buttons/createFilterBar';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { opens } from '@/client/widgets/core/opens';
import { column } from '@/client/widgets/forms/column';
import { AdInterestsApi } from '@/rest/api/marketplace/AdInterestsApi';
import { AdInterestsSimpleList } from './AdInterestsSimpleList';

/** The user's advertisement interests: what they look for in the marketplace. */
export class AdInterestsListPage extends Page {
  protected override readonly title = 'MARKETPLACE.adInterestsHeading';

  protected override async createWidget(): Promise<Content> {
    const { canCreate, adInterests = [] } = await this.load(AdInterestsApi.getUserAdInterestsListData, {
      user: 'self',
    });
    const onTap = opens('EDIT_AD_INTEREST');
    // Without the right to create, the bar gets a falsy value in place of the button.
    return column(
      createFilterBar(canCreate && { icon: Icon.ADD, key: 'MARKETPLACE.createAdInterest', onTap }),
      new AdInterestsSimpleList(adInterests),
    );
  }
}
