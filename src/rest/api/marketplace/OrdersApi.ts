import { boolean, dateTime, object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import { OrderStatusEnum } from '@/rest/model/enums';
import type { Order, OrderDataForAccept } from '@/rest/model/marketplace/Order';

export const OrdersApi = operations('OrdersApi', {
  acceptOrderByBuyer: {
    send: 'POST /orders/{order}/buyer/accept',
    optionalBody: { acceptOrderByBuyer: object<{ paymentType?: string | null; remarks?: string | null }> },
    confirmed: true,
  },
  getOrderDataForAcceptByBuyer: {
    send: 'GET /orders/{order}/buyer/data-for-accept',
    result: object<OrderDataForAccept>,
  },
  rejectOrder: {
    send: 'POST /orders/{order}/reject',
    once: true,
    optionalBody: { rejectOrder: object<{ remarks?: string | null }> },
  },
  searchUserOrders: {
    send: 'GET /{user}/orders',
    query: {
      creationPeriod: [dateTime],
      number: text,
      ...PAGING,
      productNumber: text,
      relatedUser: text,
      sales: boolean,
      statuses: [OrderStatusEnum],
    },
    result: [object<Order>],
  },
  viewOrder: { send: 'GET /orders/{order}', result: object<Order> },
});
