type Query = { -readonly [Member in keyof OrdersQuery]: OrdersQuery[Member] };

export class OrderSearchFiltersPanel extends FilterListPanel<OrdersQuery> {
  constructor(query: Query) {
    super(query, [
      orderStatusFilter(query),
      periodFilter(query, 'creationPeriod', message('MARKETPLACE.date')),
      sellerFilter(query),
      textFilter(query, 'number', message('MARKETPLACE.order'), message('MARKETPLACE.enterNumber')),
    ]);
  }
}

/** A cart is no order yet, and only its seller sees a draft. */
function orderStatusFilter(query: Query): Filter {
  const translate = (status: OrderStatusEnum | null) => OrderStatusEnumTranslationHandler.translate(status);
  const statuses = valuesOf(OrderStatusEnum).filter(
    (status) => status !== 'shoppingCart' && (status !== 'draft' || query.sales),
  );
  const field = new SingleSelectionField<OrderStatusEnum | null>({
    resolver: optionResolver((status) => translate(status) ?? message('UI.all')),
    options: [null, ...statuses],
    isClearable: true,
  });
  return fieldFilter(field, {
    label: message('MARKETPLACE.status'),
    read: () => null,
    write: (status) => {
      query.statuses = status && [status];
    },
    describe: translate,
  });
}

function sellerFilter(query: Query): Filter {
  return fieldFilter(new UserAutoCompleteField(), {
    label: message('MARKETPLACE.seller'),
    read: () => null,
    write: (seller) => {
      query.relatedUser = EntityHelper.getUserKey(seller);
    },
    describe: (seller) => formatter().formatDisplayName(seller),
  });
}
