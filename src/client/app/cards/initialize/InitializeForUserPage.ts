import { MenuPage } from '@/client/ui/frames/MenuPage';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { userForInitializeForUser } from '../chosenUsers';
import { getHolderEntries } from '../getHolderEntries';

/** Asks whether the new card is for the chosen user or for one of their operators. */
export class InitializeForUserPage extends MenuPage {
  protected override readonly title = 'CONFIGURATION.initializeCardHeading';
  protected override readonly skipsSingleEntry = true;

  protected override createWidget(): PageContent | Promise<PageContent> {
    return userForInitializeForUser.take(this) ? super.createWidget() : this.leadBack();
  }

  protected override getEntries() {
    return getHolderEntries(this, userForInitializeForUser.require(this), 'NFC_FINISH_INITIALIZE');
  }
}
