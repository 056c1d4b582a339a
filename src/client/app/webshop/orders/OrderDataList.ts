/*
 * Lists orders found by a server search, one row for each, and opens the details of the one that
 * is tapped. The query object comes from the page, which gives the same object to the filter
 * panel; what the filters write into it is therefore what this list searches with.
 */
import { Icon } from '@/client/model/Icon';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { lookUp, message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';
import { opens } from '@/client/widgets/core/opens';
import { createBlock } from '@/client/widgets/core/parts';
import { createStatus } from '@/client/widgets/display/status/createStatus';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import { OrdersApi } from '@/rest/api/marketplace/OrdersApi';
import type { RequestOf } from '@/rest/ask';
import type { Order } from '@/rest/model/marketplace/Order';
import { getShortStatus } from './orderStatus';

/**
 * Derived from the API function, so the filters and the list are type-checked against the
 * parameters that the search really takes.
 */
export type OrdersQuery = RequestOf<typeof OrdersApi.searchUserOrders>;

/** The list of a user's purchases or sales, depending on the query. */
export class OrderDataList extends QueryDataList<OrdersQuery, Order> {
  constructor(query: OrdersQuery) {
    super({
      search: OrdersApi.searchUserOrders,
      query,
      // The row takes its content from the order once, in its constructor.
      createRow: (order) => new OrderRow(order),
      onTap: opens('ORDER_DETAILS', ({ id }) => ({ id })),
    });
  }
}

class OrderRow extends ListRow {
  constructor(order: Order) {
    const format = formatter();
    const date = formatDay(order.creationDate);
    // The short status yields both the key of the text and the tone of the chip, which keeps the
    // two in step.
    const [statusKey, tone] = getShortStatus(order);
    const status = createBlock(
      '',
      element('span', '', `${message('MARKETPLACE.status')}: `),
      createStatus(lookUp(statusKey), tone),
    );
    // Date and vendor depend on their data, so an order without a related user gets no vendor
    // line.
    super({
      picture: { image: order.image, icon: Icon.NO_IMAGE },
      title: message('MARKETPLACE.orderNumber', order.number),
      sub: date && message('MARKETPLACE.orderDate', date),
      lines: [
        order.relatedUser && message('MARKETPLACE.vendor', format.formatDisplayName(order.relatedUser)),
      ],
      status,
      figure: formatMoney(order.currency, order.totalPrice),
    });
  }
}
