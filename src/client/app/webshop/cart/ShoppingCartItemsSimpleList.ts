export class ShoppingCartItemsSimpleList extends SimpleList<ShoppingCartItem> {
  constructor(cart: ShoppingCart, handlers?: ItemHandlers) {
    super(cart.items ?? []);
    this.setRowResolver((item) => new ShoppingCartItemRow(item, cart, handlers));
    this.load();
  }
}
