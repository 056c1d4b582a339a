import { Icon } from '@/client/model/Icon';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Optional } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { MobileAppOperationEnum } from '@/rest/model/enums';

export class ExternalPaymentsPage extends MenuPage {
  protected override readonly skipsSingleEntry = true;

  override getTitle(): string {
    return message('TRANSACTIONS.externalPaymentsHeading');
  }

  protected override getEntries(): Optional<MenuEntry>[] {
    return [
      MobilePermissions.hasPermission(MobileAppOperationEnum.EXTERNAL_PAYMENTS) && {
        icon: Icon.TRANSACTIONS,
        key: 'TRANSACTIONS.externalPaymentsSearch',
        description: message('TRANSACTIONS.externalPaymentsSearch.description'),
        onTap: () => this.navigation.open('EXTERNAL_PAYMENT_SEARCH'),
      },
      MobilePermissions.hasPermission(MobileAppOperationEnum.EXTERNAL_PAYMENT_PERFORM) && {
        icon: Icon.PAY,
        key: 'TRANSACTIONS.payExternalUser',
        description: message('TRANSACTIONS.payExternalUser.description'),
        onTap: () => this.navigation.open('PAY_EXTERNAL_USER'),
      },
    ];
  }
}
