/*
 * Lists the products of a cart, for editing or just for reading. The optional handlers switch
 * between the two: with them, a row also has a unit price, a button to remove the item and, where
 * the cart rules allow it, a link that opens the quantity popup. Rows never change the cart
 * themselves; they pass the item and the wanted quantity to the handlers, and the owner of the
 * list must show the result.
 */
import { Icon } from '@/client/model/Icon';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { ShoppingCart, ShoppingCartItem } from '@/rest/model/marketplace/ShoppingCart';
import { Decimal } from '@/utils/Decimal';
import { describeProduct } from '../descriptions';
import { ChangeItemQuantityPopup } from './ChangeItemQuantityPopup';
import { canChangeQuantity, isMissing } from './cartRules';

export class ShoppingCartItemsSimpleList extends SimpleList<ShoppingCartItem> {
  constructor(cart: ShoppingCart, handlers?: ItemHandlers) {
    super(cart.items ?? []);
    // Each row also gets the cart, because the currency of the prices comes from there and not
    // from the item.
    this.setRowResolver((item) => new ShoppingCartItemRow(item, cart, handlers));
    this.load();
  }
}

interface ItemHandlers {
  readonly onChange: (item: ShoppingCartItem, quantity: Decimal) => void;
  readonly onRemove: (item: ShoppingCartItem) => void;
}

/** One product in a cart. Without handlers the row is read-only. */
class ShoppingCartItemRow extends ListRow {
  constructor(item: ShoppingCartItem, { currency }: ShoppingCart, handlers?: ItemHandlers) {
    // Built before super(), which takes it as a line, so it may use only the parameters and not
    // this.
    const quantity = createBlock(
      'cartQuantity',
      element('span', '', message('MARKETPLACE.quantity', formatQuantity(item))),
      handlers && canChangeQuantity(item) && createChangeLink(item, handlers),
    );
    super({
      ...describeProduct(item.product),
      lines: [handlers && message('MARKETPLACE.unitPrice', formatMoney(currency, item.price)), quantity],
      figure: formatMoney(currency, item.totalPrice),
      actions: [
        handlers && {
          icon: Icon.CROSS,
          label: `${message('UI.remove')}: ${item.product?.name ?? ''}`,
          styleName: 'rowRemove',
          // Passes the item on at once. Any question to the user is up to the handler.
          onTap: () => handlers.onRemove(item),
        },
      ],
    });
    // The row's element can be reached only after super(). The title is marked for items that are
    // unavailable or out of stock.
    this.element.querySelector('.rowTitle')?.classList.toggle('notAvailable', isMissing(item));
  }
}

function formatQuantity(item: ShoppingCartItem): string {
  // These two states replace the number, whatever quantity the item still carries.
  if (item.availability === 'unavailable') return message('MARKETPLACE.itemNotAvailable');
  if (item.availability === 'outOfStock') return message('MARKETPLACE.outOfStock');
  const quantity = JsonHelper.getBigDecimal(item, 'quantity') ?? Decimal.ZERO;
  if (item.product?.allowDecimalQuantity) return formatter().formatNumber(quantity, 2);
  // Cuts off decimals without rounding, so 2.7 would show as 2.
  return quantity.truncate(0).toPlainString();
}

function createChangeLink(item: ShoppingCartItem, { onChange }: ItemHandlers): HTMLElement {
  const link = element('span', 'cartChange', message('MARKETPLACE.change'));
  // Each tap creates a new popup, which starts from the item's quantity and not from what was
  // entered in an earlier popup.
  ComponentEventHelper.addTapHandler(link, () =>
    new ChangeItemQuantityPopup(item, (quantity) => onChange(item, quantity)).setVisible(true),
  );
  return link;
}
