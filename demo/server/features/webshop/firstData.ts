import type { OrderStatusEnum } from '@/rest/model/enums';
import { Decimal } from '@/utils/Decimal';
import type { Bank } from '../../bank/Bank';
import { daysAgo } from '../../bank/dates';
import { found } from '../../http/refusals';
import { Market } from '../marketplace/Market';
import { Carts } from './Carts';
import { lineOf } from './lines';
import { Orders } from './Orders';

type Basket = Readonly<Record<string, string>>;

/** For each order: its age in days, status, delivery method, delivery price if the seller has set one, and goods. */
// biome-ignore format: a table
const ORDERS: readonly (readonly [number, OrderStatusEnum, string, string | null, Basket])[] = [
  [96, 'completed', 'By post', null, { 'The town cookbook': '1' }],
  [75, 'completed', 'Pick up at the shop', null, { 'Sourdough loaf': '2', 'Breakfast rolls': '6' }],
  [61, 'rejectedBySeller', 'Bicycle courier', null, { 'Basil in a pot': '4' }],
  [48, 'completed', 'Bicycle courier', null, { Kindling: '3' }],
  [33, 'rejectedByBuyer', 'Delivery by van', '25.00', { 'Touring bicycle': '1' }],
  [19, 'completed', 'Bicycle courier', null, { 'Bunch of tulips': '2' }],
  [8, 'completed', 'Pick up at the shop', null, { 'Raspberry cake': '1' }],
  [3, 'pendingBuyer', 'Delivery by van', '4.00', { 'Repair kit': '1' }],
  [2, 'pendingBuyer', 'Delivery by van', '6.00', { 'Vegetable box': '2', 'Farmhouse cheese, per kilo': '0.75' }],
  [1, 'pendingSeller', 'Delivery by van', null, { 'Vegetable box': '1' }],
];

/** Exceeds the stock of two products: the basil is sold out, and only three raspberry cakes are left. */
const NORAS_CARTS: Basket = {
  'Sourdough loaf': '2',
  'Raspberry cake': '4',
  'Surplus vegetables': '1',
  'Bunch of tulips': '1',
  'Basil in a pot': '2',
};

/**
 * Fills Nora's carts and adds Dana's past orders. The balances and stocks at the start already include these orders, so
 * adding them changes neither.
 */
export function fillWebshop(bank: Bank): void {
  const market = bank.use(Market);
  const toLines = (basket: Basket) =>
    Object.entries(basket).map(([name, quantity]) =>
      lineOf(market.getProduct(name), Decimal.parse(quantity)),
    );

  for (const { ad, quantity } of toLines(NORAS_CARTS))
    bank.use(Carts).put(bank.members.get('nora'), ad, quantity);

  const buyer = bank.members.get('demo');
  for (const [days, state, method, charge, basket] of ORDERS) {
    const lines = toLines(basket);
    const { owner: seller, currency, product } = found(lines[0], 'Advertisement').ad;
    const offered = found(
      product.deliveries.find(({ name }) => name === method),
      'DeliveryMethod',
    );
    const delivery = charge ? { ...offered, charge: Decimal.parse(charge) } : offered;
    const address = delivery.address ?? buyer.addresses[0] ?? {};
    bank
      .use(Orders)
      .add(
        { buyer, seller, currency, lines, delivery, address },
        state,
        daysAgo(days, 9 + (days % 9), days % 60),
      );
  }
}
