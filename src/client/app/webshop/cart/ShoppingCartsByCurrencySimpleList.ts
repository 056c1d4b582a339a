/*
 * Shows carts grouped by currency and reports a tap on one of them. The data has two levels: the
 * list resolves each group to a box, and the box creates one row per cart. The tap handler is
 * handed down through both levels unchanged, so what a tap does is decided by whoever creates the
 * list.
 */
import { Icon } from '@/client/model/Icon';
import type { ShoppingCartsByCurrency } from '@/client/model/ShoppingCartsByCurrency';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { createBlock } from '@/client/widgets/core/parts';
import { pictureOf } from '@/client/widgets/images/createPicture';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { ShoppingCart } from '@/rest/model/marketplace/ShoppingCart';

type CartHandler = (cart: ShoppingCart) => void;

/** The shopping carts, in a box for each currency. Each row is the cart of one seller. */
export class ShoppingCartsByCurrencySimpleList extends SimpleList<ShoppingCartsByCurrency> {
  constructor(groups: readonly ShoppingCartsByCurrency[], onTap: CartHandler) {
    super(groups);
    this.setSeparatedRows();
    // The currency is named only if there are several groups to tell apart. With a single group,
    // the heading is left out.
    this.setRowResolver((group) => new ShoppingCartsByCurrencyRow(group, groups.length > 1, onTap));
    this.load();
  }
}

class ShoppingCartsByCurrencyRow extends AbstractWidget {
  constructor({ currency, carts }: ShoppingCartsByCurrency, showsCurrency: boolean, onTap: CartHandler) {
    super();
    // Created for each group, but added to the box below only if the currency is to be shown.
    const title = element('h2', 'cartCurrency', message('MARKETPLACE.cartCurrency', currency?.name));
    title.prepend(glyph(Icon.COINS));
    const rows = carts.map((cart) => createCartRow(cart, onTap));
    this.initWidget(
      createBlock('listContent listContent-bordered contentRow', showsCurrency && title, ...rows),
    );
  }
}

function createCartRow(cart: ShoppingCart, onTap: CartHandler): ListRow {
  // Counts the entries in the cart, not their quantities: one product ordered 5 times is 1, and
  // gets the text without a number.
  const count = cart.items?.length ?? 0;
  const row = new ListRow({
    picture: pictureOf(cart.seller),
    title: formatter().formatDisplayName(cart.seller),
    figure: count > 1 ? message('MARKETPLACE.items', count) : message('MARKETPLACE.item'),
  });
  // The whole row is the tap target, and the handler gets the full cart.
  ComponentEventHelper.addTapHandler(row.element, () => onTap(cart));
  return row;
}
