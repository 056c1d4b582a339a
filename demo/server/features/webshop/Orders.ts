import type { NotificationTypeEnum, OrderStatusEnum } from '@/rest/model/enums';
import type { Address } from '@/rest/model/users/Address';
import { Decimal } from '@/utils/Decimal';
import type { PaymentType, Reservation } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { MailedLinks } from '../../bank/MailedLinks';
import { forbidden, found } from '../../http/refusals';
import type { Delivery, ProductAd } from '../marketplace/Market';
import { pay } from '../transactions/payments';
import type { Payment } from '../transactions/records';
import { type Line, sumOf } from './lines';
import { accountsOf, type Trade } from './trade';

export interface NewOrder extends Trade {
  readonly lines: readonly Line[];
  readonly address: Address;
  delivery?: Delivery;
  type?: PaymentType;
  remarks?: string;
}

export interface ShopOrder extends NewOrder {
  readonly id: string;
  readonly number: string;
  readonly date: Date;
  /** If the payment needed authorization, users see another status, which `statusOfOrder` returns. */
  state: OrderStatusEnum;
  reservation?: Reservation;
  payment?: Payment;
}

const BY_AUTHORIZATION = {
  pending: 'paymentPending',
  authorized: 'completed',
  denied: 'paymentDenied',
  canceled: 'paymentCanceled',
  expired: 'paymentExpired',
} as const;

export function statusOfOrder({ state, payment }: ShopOrder): OrderStatusEnum {
  return payment?.authorizationStatus ? BY_AUTHORIZATION[payment.authorizationStatus] : state;
}

export function totalOf({ lines, delivery }: NewOrder): Decimal {
  return sumOf(lines).add(delivery?.charge ?? Decimal.ZERO);
}

/**
 * All orders. If the price of the delivery is fixed, the seller's acceptance completes an order. Otherwise the seller
 * sets that price, and the buyer accepts or rejects it.
 */
export class Orders {
  /** The newest first. */
  readonly all: ShopOrder[] = [];

  constructor(private readonly bank: Bank) {}

  /** Finds an order by its id or its number. Throws a 404 when there is none. */
  get(key: string): ShopOrder {
    return found(
      this.all.find(({ id, number }) => id === key || number === key),
      'Order',
    );
  }

  /** Only stores an order: stocks and balances stay as they are. */
  add(given: NewOrder, state: OrderStatusEnum, date = new Date()): ShopOrder {
    const order = { ...given, id: this.bank.nextId(), number: String(1001 + this.all.length), date, state };
    this.all.unshift(order);
    return order;
  }

  /** Takes the goods from the stock, reserves the money if the price is fixed, and asks the seller to accept. */
  place(given: NewOrder): ShopOrder {
    const { bank } = this;
    const reservation =
      given.delivery?.charge && bank.ledger.reserve(accountsOf(bank, given).from, totalOf(given));
    const order = this.add(given, 'pendingSeller');
    order.reservation = reservation ?? undefined;
    for (const { ad, quantity } of order.lines) changeStock(ad, quantity.negate());
    // The application has no page where sellers accept orders, so they get links by mail.
    const link = (answer: string) => bank.use(MailedLinks).create(`/sales/${order.id}/${answer}`);
    const text = `Order ${order.number} waits. Accept: ${link('accept')} Reject: ${link('reject')}`;
    bank.outbox.send({ medium: 'email', to: order.seller.email, text });
    return order;
  }

  /** @param charge the price of the delivery, if it isn't fixed */
  acceptBySeller(order: ShopOrder, charge = '3.00'): void {
    expectState(order, 'pendingSeller');
    if (order.delivery?.charge) {
      this.complete(order, order.type);
      this.tellBuyer(order, 'orderRealizedSeller', 'Order accepted');
      return;
    }
    const own = {
      id: '',
      name: 'Own delivery',
      description: '',
      type: 'deliver',
      currency: order.currency,
    } as const;
    order.delivery = { ...(order.delivery ?? own), charge: Decimal.parse(charge) };
    order.state = 'pendingBuyer';
    this.tellBuyer(order, 'orderPendingBuyer', 'Order awaiting your approval');
  }

  rejectBySeller(order: ShopOrder): void {
    expectState(order, 'pendingSeller');
    this.cancel(order, 'rejectedBySeller');
    this.tellBuyer(order, 'orderRejectedBySeller', 'Order rejected');
  }

  complete(order: ShopOrder, type: PaymentType | undefined): void {
    const { reservation, number } = order;
    const payment = { ...accountsOf(this.bank, order), amount: totalOf(order), type, reservation };
    order.payment = pay(this.bank, { ...payment, description: `Order ${number}`, creationType: 'order' });
    order.state = 'completed';
  }

  cancel(order: ShopOrder, state: 'rejectedByBuyer' | 'rejectedBySeller'): void {
    if (order.reservation) this.bank.ledger.release(order.reservation);
    for (const { ad, quantity } of order.lines) changeStock(ad, quantity);
    order.state = state;
  }

  private tellBuyer(
    { id, number, buyer, seller }: ShopOrder,
    type: NotificationTypeEnum,
    subject: string,
  ): void {
    const message = `${seller.name} has answered your order ${number}.`;
    this.bank.notifications.send(buyer, {
      type,
      subject,
      message,
      entityType: 'order',
      entityId: id,
      relatedUser: seller,
    });
  }
}

export function expectState({ state }: ShopOrder, expected: OrderStatusEnum): void {
  if (state !== expected) throw forbidden('illegalAction');
}

function changeStock({ product }: ProductAd, change: Decimal): void {
  product.stock = product.stock?.add(change) ?? null;
}
