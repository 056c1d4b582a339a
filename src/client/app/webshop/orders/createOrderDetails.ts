/*
 * Builds the box that tells how an order stands and how it reaches the buyer. The rows for status,
 * number and date come first, then those that describeDelivery returns, whose number depends on
 * whether a delivery method is known. The buyer's or seller's remarks follow as a note.
 */
import { getDeliveryMethod } from '@/client/utils/compatibility/marketplace';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import { message } from '@/client/utils/text/TranslationHelper';
import { createStatus } from '@/client/widgets/display/status/createStatus';
import { DetailsBox, type DetailsRow } from '@/client/widgets/forms/DetailsBox';
import type { Order } from '@/rest/model/marketplace/Order';
import { isBlank } from '@/utils/MobileUtils';
import { describeDeliveryTimes } from '../../marketplace/describeDeliveryTimes';
import { getShortStatus, OrderStatusEnumTranslationHandler } from './orderStatus';

/** The status of the order, and how its goods are delivered. */
export function createOrderDetails(order: Order): DetailsBox {
  return new DetailsBox({ title: message('MARKETPLACE.orderDetails') })
    .addRows(
      [message('MARKETPLACE.status'), createOrderStatus(order)],
      [message('MARKETPLACE.number'), order.number],
      [message('MARKETPLACE.date'), formatMoment(order.creationDate)],
      ...describeDelivery(order),
    )
    .addNote(order.remarks);
}

function createOrderStatus(order: Order): HTMLElement | null {
  const { status, pendingByAdmin } = order;
  const [, tone] = getShortStatus(order);
  // A pending approval by an administrator takes the place of the order's own status in the chip,
  // both text and tone.
  const chip = pendingByAdmin
    ? createStatus(message('MARKETPLACE.pendingByAdmin'), 'waiting')
    : createStatus(OrderStatusEnumTranslationHandler.translate(status), tone);
  // The class goes by the status alone: an order that is pending by admin and has the status
  // 'pendingSeller' shows the admin text but still counts as open.
  chip?.classList.add(
    status === 'pendingBuyer' || status === 'pendingSeller' ? 'statusOpen' : 'statusProcessed',
  );
  return chip;
}

function describeDelivery(order: Order): DetailsRow[] {
  const method = getDeliveryMethod(order);
  const label = message('MARKETPLACE.deliveryMethod');
  // Without a named method there is no price, time or address to show, so a single row says that
  // the seller has yet to confirm.
  if (!method || isBlank(method.name)) return [[label, message('MARKETPLACE.toBeConfirmedBySeller')]];
  return [
    [label, method.name],
    [message('MARKETPLACE.deliveryPrice'), formatMoney(order.currency, method.price)],
    ...describeDeliveryTimes(method.minTime, method.maxTime),
    [
      message(method.deliveryType === 'pickup' ? 'MARKETPLACE.pickupAddress' : 'MARKETPLACE.deliveryAddress'),
      order.deliveryAddress && formatter().formatAddressSummary(order.deliveryAddress),
    ],
  ];
}
