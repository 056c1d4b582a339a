/*
 * Loads one cart, lists its items and lets the user change quantities, remove items or go on to
 * the checkout. A change is written to the server first, and then renew() loads the cart again and
 * swaps the content in place, so the totals shown are the server's. The last cart shown is kept so
 * that its notice can be compared with that of the next one. A cart that is gone or empty ends in
 * the panel for empty carts.
 */
import { NotificationHelper } from '@/client/ui/notices/NotificationHelper';
import { Page } from '@/client/ui/Page';
import { isStatus } from '@/client/utils/errorQueries';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { message } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { DetailsHead } from '@/client/widgets/display/DetailsHead';
import { column } from '@/client/widgets/forms/column';
import { ShoppingCartsApi } from '@/rest/api/marketplace/ShoppingCartsApi';
import { ResponseHttpStatus } from '@/rest/model/errors/ResponseHttpStatus';
import type { ShoppingCart, ShoppingCartItem } from '@/rest/model/marketplace/ShoppingCart';
import type { Decimal } from '@/utils/Decimal';
import { Html } from '@/utils/Html';
import { describeSeller } from '../descriptions';
import { getCartNotice, isMissing } from './cartRules';
import { EmptyCartPanel } from './EmptyCartPanel';
import { goShopping } from './goShopping';
import { ShoppingCartItemsSimpleList } from './ShoppingCartItemsSimpleList';

/** A shopping cart: its items, its total price, and a button for the checkout. */
export class ShoppingCartItemsPage extends Page {
  protected override readonly title = 'MARKETPLACE.shoppingCartHeading';
  /**
   * A function, because the panel is created only later, in createWidget(), and stays null for a
   * cart with items.
   */
  protected override readonly floatsNotices = () => this.emptyPanel;
  /** Only the first build asks the server to adjust the quantities to the stock. Reloads keep the user's changes. */
  private isFirstBuild = true;
  /**
   * The cart on screen, used by renew() to tell a new notice from one that the user has already
   * seen.
   */
  private cart: ShoppingCart | null = null;
  private emptyPanel: EmptyCartPanel | null = null;

  protected override async createWidget(): Promise<Content> {
    const cart = await this.loadCart();
    // Covers a cart that no longer exists, one without a list and one with an empty list.
    if (!cart?.items?.length) {
      this.emptyPanel = new EmptyCartPanel();
      return this.emptyPanel;
    }
    const notice = getCartNotice(cart);
    if (notice) this.notificationHandler.deferToNextPage()[kindOf(cart)](notice);
    this.cart = cart;
    return this.arrange(cart);
  }

  private arrange(cart: ShoppingCart): HTMLElement {
    const total = formatMoney(cart.currency, cart.totalPrice);
    return column(
      new DetailsHead({
        heading: Html.format`${message('MARKETPLACE.totalCartPrice')} <b>${total}</b>`,
        party: describeSeller(cart.seller),
      }),
      new ShoppingCartItemsSimpleList(cart, {
        onChange: (item, quantity) => this.modifyQuantity(item, quantity),
        onRemove: (item) => this.removeItem(item),
      }),
      new ActionPanel(
        { key: 'MARKETPLACE.checkout', onTap: () => this.checkout(cart) },
        {
          key: 'MARKETPLACE.continueShopping',
          isSecondary: true,
          onTap: () => goShopping('open'),
        },
      ),
    );
  }

  /** Shows the changed cart in place of the former one, without moving the user from the item that they have changed. */
  private async renew(): Promise<void> {
    const cart = await this.loadCart();
    if (!cart?.items?.length) {
      // Swapping the children can't turn the page into the empty panel, so the whole page is built
      // again.
      this.layout.reload();
      return;
    }
    // A notice scrolls to the top, so only a new one is shown.
    const notice = getCartNotice(cart);
    // Compares by markup, since each call creates a new Html object. If neither cart has a notice,
    // both sides are undefined and count as equal, so nothing is hidden or shown.
    const isKnown = notice?.markup === (this.cart && getCartNotice(this.cart))?.markup;
    if (!isKnown) this.notificationHandler.hideNotice();
    if (notice && !isKnown) this.notificationHandler[kindOf(cart)](notice);
    // Set only after the comparison above, which needs the former cart.
    this.cart = cart;
    // The page keeps its outer element and takes over the children of a newly arranged column. The
    // spread copies the live collection first, as moving the children would otherwise change it
    // meanwhile.
    this.widget?.replaceChildren(...this.arrange(cart).children);
    this.callPageHandler();
    ScriptBridge.onReset();
  }

  /** Null if the cart no longer exists, because it was emptied or became an order. */
  private async loadCart(): Promise<ShoppingCart | null> {
    const id = this.parameters.getRequiredString('id');
    const { adjustAndGetShoppingCartDetails, viewShoppingCart } = ShoppingCartsApi;
    const adjusts = this.isFirstBuild;
    // Cleared before the request is sent, so a second load uses the plain view even while the
    // first is still running.
    this.isFirstBuild = false;
    try {
      return await (adjusts
        ? this.load(adjustAndGetShoppingCartDetails, { id })
        : this.load(viewShoppingCart, { id }));
    } catch (error) {
      // Only these two statuses mean that the cart is gone. Other errors go on to the caller.
      if (isStatus(error, ResponseHttpStatus.NOT_FOUND) || isStatus(error, ResponseHttpStatus.FORBIDDEN))
        return null;
      throw error;
    }
  }

  private checkout(cart: ShoppingCart): void {
    // Tests the cart for which this button was built; renew() builds a new button along with each
    // new cart.
    if (isBlocked(cart))
      this.notificationHandler.showError(message('MARKETPLACE.error.cannotProceedToCheckout'));
    else this.navigation.open('CHECKOUT', { id: cart.id });
  }

  /** The row shows the new quantity only once the server has accepted it. */
  private async modifyQuantity({ product }: ShoppingCartItem, quantity: Decimal): Promise<void> {
    // The server expects a plain number, so the decimal is converted here.
    const change = { ad: product?.id ?? '', quantity: quantity.toNumber() };
    await this.write(ShoppingCartsApi.modifyItemQuantityOnShoppingCart, change);
    await this.renew();
  }

  private removeItem({ product }: ShoppingCartItem): void {
    this.notificationHandler.confirm(message('MARKETPLACE.removeItemConfirm'), async () => {
      const item = { ad: product?.id ?? '' };
      const count = await this.write(ShoppingCartsApi.removeItemFromShoppingCart, item);
      // The server answers with the new count for the cart indicator; no answer counts as 0.
      NotificationHelper.setShoppingCartCount(count ?? 0);
      await this.renew();
    });
  }
}

/**
 * The result is the name of a notification method, called through brackets. One missing item makes
 * the notice an error, while mere adjustments give a warning.
 */
const kindOf = (cart: ShoppingCart) => (isBlocked(cart) ? 'showError' : 'showWarning');

function isBlocked({ items = [] }: ShoppingCart): boolean {
  // Items whose quantity was adjusted don't block the checkout; only unavailable ones and those
  // out of stock do.
  return items.some(isMissing);
}
