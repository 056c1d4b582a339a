/*
 * Shows the items of an order that is already loaded, without a request of its own. A sole item is
 * presented as product information under a title, while several items form a plain list with a
 * total for each.
 */
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Order, OrderItem } from '@/rest/model/marketplace/Order';
import { describeProduct } from '../descriptions';

export class OrderItemsSimpleList extends SimpleList<OrderItem> {
  constructor(order: Order) {
    super(order.items ?? []);
    // False for an order without items too, which then gets neither title nor rows.
    const isSingle = order.items?.length === 1;
    if (isSingle) this.setTitle(message('MARKETPLACE.productInformation'));
    this.setRowResolver((item) => new OrderItemRow(item, order, isSingle));
    // Comes last, when the title and the row resolver are in place.
    this.load();
  }
}

class OrderItemRow extends ListRow {
  constructor(item: OrderItem, { currency }: Order, isSingle: boolean) {
    const quantity = formatter().formatNumber(JsonHelper.getBigDecimal(item, 'quantity'), 2);
    super({
      ...describeProduct(item.product),
      lines: [
        message('MARKETPLACE.unitPrice', formatMoney(currency, item.price)),
        message('MARKETPLACE.quantity', quantity),
      ],
      figure: !isSingle && formatMoney(currency, item.totalPrice),
    });
    // The sole item has no figure, so its row gets a style of its own.
    if (isSingle) this.addStyleName('rowContent-single');
  }
}
