/*
 * Serves the orders of the web shop: searching and viewing them, the buyer's answer to an order
 * that waits for them, and the seller's answer through mailed links. The routes look an order up
 * in the bank's shared Orders, check who is asking, and leave each change of state to Orders. A
 * buyer's acceptance also goes through the trade functions, which limit the payment types. List
 * and details share one basic view, to which the details add the delivery in the form that the
 * application's version reads.
 */
import { OrdersApi } from '@/rest/api/marketplace/OrdersApi';
import type { Order } from '@/rest/model/marketplace/Order';
import type { Bank } from '../../bank/Bank';
import { inPeriod, iso } from '../../bank/dates';
import { MailedLinks } from '../../bank/MailedLinks';
import type { Member } from '../../bank/Members';
import { mayActFor } from '../../bank/rights';
import { hasKeywords, isAmong } from '../../bank/search';
import { currencyView, paymentTypeView, userView } from '../../bank/views';
import { paged } from '../../http/paging';
import { htmlPage } from '../../http/Reply';
import type { Routes } from '../../http/Routes';
import { permit } from '../../http/refusals';
import { daysView } from '../marketplace/views';
import { lineView } from './lines';
import { expectState, Orders, type ShopOrder, statusOfOrder, totalOf } from './Orders';
import { choosePaymentType, paymentTypesFor } from './trade';

export function serveOrders(bank: Bank, routes: Routes): void {
  const orders = bank.use(Orders);

  // Guards the buyer's routes for accepting and rejecting. The comparison is by identity, so
  // somebody who may merely act for the buyer can view the order but not decide on it. The right
  // is checked before the state, so other members are refused whatever state the order is in.
  function awaitingBuyer(key: string, asker: Member): ShopOrder {
    const order = orders.get(key);
    permit(order.buyer === asker);
    expectState(order, 'pendingBuyer');
    return order;
  }

  routes.on(OrdersApi.searchUserOrders, (query, { managed, user }) => {
    // With sales set, the owner is compared with order.seller and the buyer is shown as the
    // related user; otherwise the two roles are swapped.
    const [own, other] = query.sales ? (['seller', 'buyer'] as const) : (['buyer', 'seller'] as const);
    const owner = managed(query.user);
    const related = query.relatedUser && user(query.relatedUser);
    const isInPeriod = inPeriod(query.creationPeriod);
    const matches = orders.all.filter(
      (order) =>
        order[own] === owner &&
        (!related || order[other] === related) &&
        isAmong(statusOfOrder(order), query.statuses) &&
        isInPeriod(order.date) &&
        hasKeywords(query.number, order.number),
    );
    return paged(matches, query, (order) => ({
      ...basicOrderView(order),
      relatedUser: userView(order[other]),
      image: order.lines[0]?.ad.images[0]?.view,
    }));
  });

  routes.on(OrdersApi.viewOrder, ({ order: key }, { member }) => {
    const order = orders.get(key);
    permit(mayActFor(member, order.buyer) || mayActFor(member, order.seller));
    // The same two conditions as in awaitingBuyer, so the buttons appear just when the routes
    // behind them would let this member through.
    const hasLastWord = order.buyer === member && order.state === 'pendingBuyer';
    return {
      ...basicOrderView(order),
      ...orderDeliveryView(bank, order),
      canAccept: hasLastWord,
      canReject: hasLastWord,
      seller: userView(order.seller),
      deliveryAddress: order.address,
      remarks: order.remarks,
      items: order.lines.map(lineView),
    };
  });

  routes.on(OrdersApi.getOrderDataForAcceptByBuyer, ({ order }, { member, confirmationInput }) => ({
    paymentTypes: paymentTypesFor(bank, awaitingBuyer(order, member)).map(paymentTypeView),
    confirmationPasswordInput: confirmationInput(),
  }));

  routes.on(OrdersApi.acceptOrderByBuyer, ({ order: key, acceptOrderByBuyer: body }, { member }) => {
    const order = awaitingBuyer(key, member);
    // The payment type is chosen before complete is called, so a wrong choice throws while the
    // order is still unchanged.
    orders.complete(order, choosePaymentType(bank, order, body?.paymentType));
    // Empty or missing remarks keep those that the order already has.
    order.remarks = body?.remarks || order.remarks;
  });

  routes.on(OrdersApi.rejectOrder, ({ order: key, rejectOrder: body }, { member }) => {
    const order = awaitingBuyer(key, member);
    orders.cancel(order, 'rejectedByBuyer');
    order.remarks = body?.remarks || order.remarks;
  });

  routes.site('GET /sales/{id}/accept', ({ id }, { request }) => {
    // This handler asks for no member, so the link has to be checked before the order is looked up
    // and changed.
    bank.use(MailedLinks).check(request);
    orders.acceptBySeller(orders.get(id));
    return htmlPage('<p>The order is accepted.</p>');
  });

  routes.site('GET /sales/{id}/reject', ({ id }, { request }) => {
    bank.use(MailedLinks).check(request);
    orders.rejectBySeller(orders.get(id));
    return htmlPage('<p>The order is rejected.</p>');
  });
}

function basicOrderView(order: ShopOrder): Order {
  return {
    id: order.id,
    number: order.number,
    creationDate: iso(order.date),
    status: statusOfOrder(order),
    currency: currencyView(order.currency),
    totalPrice: totalOf(order).toPlainString(),
  };
}

/** Returns nothing about the delivery as long as it has no price. */
function orderDeliveryView(bank: Bank, { delivery }: ShopOrder): Order {
  if (!delivery?.charge) return {};
  const { name, type: deliveryType } = delivery;
  const price = delivery.charge.toPlainString();
  const [minTime, maxTime] = [daysView(delivery.minDays), daysView(delivery.maxDays)];
  // The shape depends on the version: 4.15 gets a nested deliveryMethod, 4.14 gets flat properties
  // with maxDeliveryTime, and 4.12 gets the same flat properties with deliveryTime instead.
  if (!bank.isOlderThan('4.15')) return { deliveryMethod: { name, deliveryType, price, minTime, maxTime } };
  return {
    deliveryMethodName: name,
    deliveryPrice: price,
    minDeliveryTime: minTime,
    [bank.isOlderThan('4.13') ? 'deliveryTime' : 'maxDeliveryTime']: maxTime,
  };
}
