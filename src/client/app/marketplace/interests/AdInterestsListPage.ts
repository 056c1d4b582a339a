import { Page } from '@/client/ui/Page';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { column } from '@/client/widgets/forms/column';
import { AdInterestsApi } from '@/rest/api/marketplace/AdInterestsApi';
import { AdInterestsSimpleList } from './AdInterestsSimpleList';

/** What the user looks for in the marketplace. */
export class AdInterestsListPage extends Page {
  override getTitle(): string {
    return message('MARKETPLACE.adInterestsHeading');
  }

  protected override async createWidget(): Promise<Content> {
    const { canCreate, adInterests = [] } = await this.load(AdInterestsApi.getUserAdInterestsListData, {
      user: 'self',
    });
    const create = () => this.navigation.open('EDIT_AD_INTEREST');
    return column(
      new AdInterestsSimpleList(adInterests),
      canCreate && new ActionPanel(new ActionButton({ key: 'MARKETPLACE.createAdInterest', onTap: create })),
    );
  }
}
