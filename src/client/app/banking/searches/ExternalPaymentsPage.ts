/*
 * Builds the menu for external payments, with one entry to search for them and one to make a new
 * one. Each entry depends on its own permission, so a user may get both, one or neither.
 */
import { Icon } from '@/client/model/Icon';
import { describedEntry } from '@/client/ui/frames/describedEntry';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import type { Optional } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { MobileAppOperationEnum } from '@/rest/model/enums';

export class ExternalPaymentsPage extends MenuPage {
  protected override readonly title = 'TRANSACTIONS.externalPaymentsHeading';
  protected override readonly skipsSingleEntry = true;

  protected override getEntries(): Optional<MenuEntry>[] {
    // A missing permission leaves a falsy value in the place of its entry, which the optional
    // element type allows, so the order of the entries stays the same.
    return [
      MobilePermissions.hasPermission(MobileAppOperationEnum.EXTERNAL_PAYMENTS) &&
        describedEntry(Icon.TRANSACTIONS, 'TRANSACTIONS.externalPaymentsSearch', 'EXTERNAL_PAYMENT_SEARCH'),
      MobilePermissions.hasPermission(MobileAppOperationEnum.EXTERNAL_PAYMENT_PERFORM) &&
        describedEntry(Icon.PAY, 'TRANSACTIONS.payExternalUser', 'PAY_EXTERNAL_USER'),
    ];
  }
}
