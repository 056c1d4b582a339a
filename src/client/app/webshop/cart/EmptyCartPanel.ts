import { Icon } from '@/client/model/Icon';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { IconMessage } from '@/client/widgets/display/IconMessage';
import { column } from '@/client/widgets/forms/column';
import { goShopping } from './goShopping';

/** Says that the cart is empty. Create it right before it's shown: its text depends on whether other carts exist. */
export class EmptyCartPanel extends AbstractWidget {
  constructor() {
    super();
    const hasOtherCarts = NotificationHelper.shoppingCartCount > 0;
    const text = message(hasOtherCarts ? 'MARKETPLACE.currentCartEmpty' : 'MARKETPLACE.cartEmpty');
    const search = new ActionPanel({ key: 'MARKETPLACE.searchAds', onTap: () => goShopping('replace') });
    this.initWidget(column(new IconMessage(Icon.SHOPPING_CART, text), search));
  }
}
