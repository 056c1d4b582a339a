import { MenuPage } from '@/client/ui/frames/MenuPage';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { message } from '@/client/utils/text/TranslationHelper';
import { userForInitializeForUser } from '../chosenUsers';
import { getHolderEntries } from '../getHolderEntries';

/** Asks whether the new card is for the chosen user or for one of their operators. */
export class InitializeForUserPage extends MenuPage {
  protected override readonly skipsSingleEntry = true;

  override getTitle(): string {
    return message('CONFIGURATION.initializeCardHeading');
  }

  protected override createWidget(): PageContent | Promise<PageContent> {
    return userForInitializeForUser.take(this) ? super.createWidget() : this.leadBack();
  }

  protected override getEntries() {
    return getHolderEntries(this, userForInitializeForUser.require(this), 'NFC_FINISH_INITIALIZE');
  }
}
