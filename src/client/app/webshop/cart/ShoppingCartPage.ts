import type { ShoppingCartsByCurrency } from '@/client/model/ShoppingCartsByCurrency';
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import type { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { column, pageHint } from '@/client/widgets/forms/column';
import { ShoppingCartsApi } from '@/rest/api/marketplace/ShoppingCartsApi';
import type { Currency } from '@/rest/model/banking/Currency';
import type { ShoppingCart } from '@/rest/model/marketplace/ShoppingCart';
import { EmptyCartPanel } from './EmptyCartPanel';
import { ShoppingCartsByCurrencySimpleList } from './ShoppingCartsByCurrencySimpleList';

/** The user's carts, one for each seller and currency. If there is only one, it opens at once. */
export class ShoppingCartPage extends Page {
  protected override readonly title = 'MARKETPLACE.shoppingCartHeading';
  protected override readonly floatsNotices = () => this.content;
  private content: AbstractWidget | null = null;

  protected override async createWidget(): Promise<PageContent> {
    const carts = await this.load(ShoppingCartsApi.getShoppingCarts, {});
    if (carts.length === 0) {
      NotificationHelper.setShoppingCartCount(0);
      this.content = new EmptyCartPanel();
      return this.content;
    }
    this.content = new ShoppingCartsByCurrencySimpleList(groupByCurrency(carts), (cart) =>
      this.goToShoppingCartItems(cart),
    );
    const widget = column(pageHint(message('MARKETPLACE.chooseSeller')), this.content);
    const [first, second] = carts;
    if (!first || second) return widget;
    // The cart replaces this page also in the history: from there, going back would only open the cart again.
    const leadOn = () => this.navigation.replace('SHOPPING_CART_ITEMS', { id: first.id });
    return { becomesCurrent: true, leadOn, widget };
  }

  private goToShoppingCartItems({ id }: ShoppingCart): void {
    this.navigation.open('SHOPPING_CART_ITEMS', { id });
  }
}

/** The groups are in the order in which their currencies first appear. */
function groupByCurrency(carts: readonly ShoppingCart[]): ShoppingCartsByCurrency[] {
  const groups: { currency: Currency | null; carts: ShoppingCart[] }[] = [];
  for (const cart of carts) {
    const group = groups.find(({ currency }) => EntityHelper.areSame(currency, cart.currency));
    if (group) group.carts.push(cart);
    else groups.push({ currency: cart.currency ?? null, carts: [cart] });
  }
  return groups;
}
