/** Says that there is nothing to buy. Make it when it's to be shown: its text follows the count of that moment. */
export class EmptyCartPanel extends AbstractWidget {
  constructor() {
    super();
    const hasOtherCarts = NotificationHelper.shoppingCartCount > 0;
    const text = message(hasOtherCarts ? 'MARKETPLACE.currentCartEmpty' : 'MARKETPLACE.cartEmpty');
    const search = new ActionButton({ key: 'MARKETPLACE.searchAds', onTap: () => goShopping('replace') });
    this.initWidget(column(new IconMessage(Icon.SHOPPING_CART, text), new ActionPanel(search)));
  }
}
