import { Icon } from '@/client/model/Icon';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Optional } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { getHolderEntries, openCardFor } from '../getHolderEntries';
import { personalizeForUser } from '../personalizeForUser';
import { getUserChoice } from './getUserChoice';

/** Who gets the card? With only one answer the page is never shown. */
export class PersonalizeForUserPage extends MenuPage {
  protected override readonly skipsSingleEntry = true;

  override getTitle(): string {
    return message('CONFIGURATION.personalizeForHeading');
  }

  protected override getEntries() {
    const user = personalizeForUser.take(this);
    return user ? getHolderEntries(this, user, 'NFC_PERSONALIZE') : this.getOwnEntries();
  }

  private getOwnEntries(): Optional<MenuEntry>[] {
    const { hasPermission } = MobilePermissions;
    const self = hasPermission('personalizeNfcSelf') && Configuration.getCurrentUser();
    return [
      hasPermission('personalizeNfc') && {
        icon: Icon.USER,
        key: 'CONFIGURATION.searchUser',
        description: message('CONFIGURATION.searchUser.description'),
        onTap: () => this.navigation.open(getUserChoice()),
      },
      self &&
        hasPermission('manageOperators') && {
          icon: Icon.GROUP,
          key: 'CONFIGURATION.myOperators',
          description: message('CONFIGURATION.myOperators.description'),
          onTap: () => this.navigation.open('PERSONALIZE_OPERATOR_SEARCH_SELECT'),
        },
      self && {
        icon: Icon.PROFILE,
        key: 'CONFIGURATION.selfUser',
        description: message('CONFIGURATION.selfUser.description'),
        onTap: () => openCardFor(self, 'NFC_PERSONALIZE'),
      },
    ];
  }
}
