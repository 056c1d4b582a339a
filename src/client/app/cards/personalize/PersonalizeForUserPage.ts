/*
 * Builds the menu from which the holder of a new card is picked. A user who was handed over
 * decides the entries through `getHolderEntries`; without one they follow from the permissions of
 * the logged-in user. Entries that don't apply stay in the array as false or null values.
 */
import { Icon } from '@/client/model/Icon';
import { describedEntry } from '@/client/ui/frames/describedEntry';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Optional } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { openCardFor, personalizeForUser } from '../chosenUsers';
import { getHolderEntries } from '../getHolderEntries';
import { getUserChoice } from './getUserChoice';

/** Asks who gets the card. With only one choice the page is never shown. */
export class PersonalizeForUserPage extends MenuPage {
  protected override readonly title = 'CONFIGURATION.personalizeForHeading';
  protected override readonly skipsSingleEntry = true;

  protected override getEntries() {
    const user = personalizeForUser.take(this);
    return user ? getHolderEntries(this, user, 'NFC_PERSONALIZE') : this.getOwnEntries();
  }

  private getOwnEntries(): Optional<MenuEntry>[] {
    const { hasPermission } = MobilePermissions;
    // Holds the current user only with the permission for one's own card. Otherwise it is falsy,
    // which drops the entry for operators as well as the one for oneself.
    const self = hasPermission('personalizeNfcSelf') && Configuration.getCurrentUser();
    // Somebody who may only personalise their own card gets `[false, false, entry]`: one real
    // entry, so the menu is skipped.
    return [
      hasPermission('personalizeNfc') &&
        describedEntry(Icon.USER, 'CONFIGURATION.searchUser', () => this.navigation.open(getUserChoice())),
      self &&
        hasPermission('manageOperators') &&
        describedEntry(Icon.GROUP, 'CONFIGURATION.myOperators', 'PERSONALIZE_OPERATOR_SEARCH_SELECT'),
      self &&
        describedEntry(Icon.PROFILE, 'CONFIGURATION.selfUser', () => openCardFor(self, 'NFC_PERSONALIZE')),
    ];
  }
}
