import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { ShoppingCart, ShoppingCartItem } from '@/rest/model/marketplace/ShoppingCart';
import { type ItemHandlers, ShoppingCartItemRow } from './ShoppingCartItemRow';

export class ShoppingCartItemsSimpleList extends SimpleList<ShoppingCartItem> {
  constructor(cart: ShoppingCart, handlers?: ItemHandlers) {
    super(cart.items ?? []);
    this.setRowResolver((item) => new ShoppingCartItemRow(item, cart, handlers));
    this.load();
  }
}
