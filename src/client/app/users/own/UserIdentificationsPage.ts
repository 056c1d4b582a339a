/*
 * Offers a menu entry for each principal in the stored user data that allows a QR code. Tapping
 * one opens the page that draws its code.
 */
import { Icon } from '@/client/model/Icon';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { UnsupportedMobileOperationException } from '@/rest/model/errors/exceptions';

/** The choice of what the user shows to a payer as a QR code. */
export class UserIdentificationsPage extends MenuPage {
  protected override readonly title = 'USERS.userIdentificationsHeading';

  protected override getEntries(): MenuEntry[] {
    const principals = Configuration.getDataForUser()?.principalsAllowingQRCode ?? [];
    // An empty menu would explain nothing, so the page fails with a message instead.
    if (principals.length === 0) {
      throw new UnsupportedMobileOperationException(message('GENERAL.error.noPrincipalsAllowingQRCode'));
    }
    return principals.map(({ value, type }) => {
      // The next page finds the principal again by value and type together, so it needs both.
      const parameters = { tokenValue: value, tokenTypeId: EntityHelper.getIdentifier(type) };
      return {
        icon: Icon.QR,
        text: type?.name,
        id: type?.internalName ?? type?.id,
        onTap: () => this.navigation.open('VIEW_USER_IDENTIFICATION', parameters),
      };
    });
  }
}
