import { type Search, SearchPage } from '@/client/ui/frames/SearchPage';
import type { Order } from '@/rest/model/marketplace/Order';
import { OrderDataList, type OrdersQuery } from './OrderDataList';
import { OrderSearchFiltersPanel } from './OrderSearchFiltersPanel';

/** The orders in which the user is the buyer. */
export class PurchasesPage extends SearchPage<Order> {
  protected override readonly title = 'MARKETPLACE.purchasesHeading';
  protected override readonly keptFor = ['ORDER_DETAILS'] as const;

  protected override createSearch(): Search<Order> {
    const query: OrdersQuery = { user: 'self', sales: false };
    return { filters: new OrderSearchFiltersPanel(query), list: new OrderDataList(query) };
  }

  /**
   * Closes the filters if they're open. Otherwise goes back to the cart, or to the home page if no cart is in the
   * history.
   */
  override getBackAction(): () => void {
    return (
      super.getBackAction() ??
      (() => this.navigation.back({ anchors: ['SHOPPING_CART', 'SHOPPING_CART_ITEMS'] }))
    );
  }
}
