/*
 * Offers filters for an order search by status, period, seller and number. They share one query
 * object with the list and change it in place, so it must be the very object that the list
 * searches with. Fields hold what the user picks, and the status filter turns its single choice
 * into the array that the query expects.
 */
import { type Filter, fieldFilter } from '@/client/ui/filters/Filter';
import { FilterListPanel } from '@/client/ui/filters/FilterListPanel';
import { lookUpFilter, periodFilter, textFilter } from '@/client/ui/filters/valueFilters';
import { message } from '@/client/utils/text/TranslationHelper';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { SingleSelectionField } from '@/client/widgets/fields/selection/SingleSelectionField';
import { TextField } from '@/client/widgets/fields/text/TextField';
import { OrderStatusEnum } from '@/rest/model/enums';
import { valuesOf } from '@/rest/model/enums/serverEnum';
import type { OrdersQuery } from './OrderDataList';
import { OrderStatusEnumTranslationHandler } from './orderStatus';

export class OrderSearchFiltersPanel extends FilterListPanel<OrdersQuery> {
  constructor(query: OrdersQuery) {
    super(query, [
      orderStatusFilter(query),
      periodFilter(query, 'creationPeriod', 'MARKETPLACE.date'),
      lookUpFilter(query, 'relatedUser', 'MARKETPLACE.seller'),
      textFilter(query, 'number', 'MARKETPLACE.order', createNumberField()),
    ]);
  }
}

/** Leaves out the status of a cart, which is no order yet, and for buyers also the drafts, which only sellers see. */
function orderStatusFilter(query: OrdersQuery): Filter {
  const translate = (status: OrderStatusEnum | null) => OrderStatusEnumTranslationHandler.translate(status);
  // The query's sales flag is read once, while the panel is built. With sales set to false, as for
  // purchases, both 'shoppingCart' and 'draft' drop out; with true, just 'shoppingCart' does.
  const statuses = valuesOf(OrderStatusEnum).filter(
    (status) => status !== 'shoppingCart' && (status !== 'draft' || query.sales),
  );
  // Null stands for no restriction and has no translation, so the resolver gives it the text for
  // all orders.
  const field = new SingleSelectionField<OrderStatusEnum | null>({
    resolver: optionResolver((status) => translate(status) ?? message('UI.all')),
    options: [null, ...statuses],
    isClearable: true,
  });
  return fieldFilter(field, {
    label: 'MARKETPLACE.status',
    read: () => null,
    write: (status) => {
      // Choosing 'completed' writes ['completed'], and going back to null writes null, which lifts
      // the restriction.
      query.statuses = status && [status];
    },
    describe: translate,
  });
}

function createNumberField(): TextField {
  const field = new TextField();
  field.setPlaceholder(message('MARKETPLACE.enterNumber'));
  return field;
}
