export type OrdersQuery = RequestOf<typeof OrdersApi.searchUserOrders>;

/** Purchases or sales, as the query says. */
export class OrderDataList extends QueryDataList<OrdersQuery, Order> {
  constructor(query: OrdersQuery) {
    super({
      search: OrdersApi.searchUserOrders,
      query,
      createRow: (order) => new OrderRow(order),
      onTap: ({ id }) => shell().navigation.open('ORDER_DETAILS', Parameters.ofIds(id)),
    });
  }
}

class OrderRow extends ListRow {
  constructor(order: Order) {
    const format = formatter();
    const date = JsonHelper.getDateTime(order, 'creationDate');
    const [statusKey, tone] = getShortStatus(order);
    const status = createBlock('', element('span', '', `${message('MARKETPLACE.status')}: `), createStatus(lookUp(statusKey), tone));
    super({
      picture: { image: order.image, icon: Icon.NO_IMAGE },
      title: message('MARKETPLACE.orderNumber', order.number),
      sub: date && message('MARKETPLACE.orderDate', format.formatDate(date)),
      lines: [order.relatedUser && message('MARKETPLACE.vendor', format.formatDisplayName(order.relatedUser))],
      status,
      figure: formatPrice(order.currency, order.totalPrice),
    });
  }
}
