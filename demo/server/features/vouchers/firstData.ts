/*
 * Fills the bank with vouchers in many states, so that a tester finds examples to redeem, look up
 * or be refused. Two helpers do most of the work: one books a purchase in the past and issues its
 * voucher, the other redeems from a voucher at the shop. They call the ledger and the store
 * directly, so the checks of the routes don't run here. Dates are given as days before today, and
 * for a voucher they must run from the purchase to its later movements.
 */
import { Decimal } from '@/utils/Decimal';
import type { Bank } from '../../bank/Bank';
import { daysAgo } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { chargeBack } from '../transactions/payments';
import { type IssuedVoucher, MAX_PIN_ATTEMPTS, Vouchers } from './Vouchers';

/** The codes of vouchers that a tester can redeem at a shop's counter. If a voucher has a PIN, it is 1234. */
export const CODES = {
  giftCard: '1000-0000-0001',
  breakfast: '1000-0000-0002',
  breadCard: '1000-0000-0003',
  blockedPin: '1000-0000-0004',
  expired: '1000-0000-0005',
  usedUp: '1000-0000-0006',
  hours: '1000-0000-0007',
  canceled: '1000-0000-0008',
  blankGiftCard: '2000-0000-0001',
  blankBreadCard: '2000-0000-0002',
} as const;

export function addFirstVouchers(bank: Bank): void {
  const store = bank.use(Vouchers);
  const [demo, ben, shop, operator] = ['demo', 'ben', 'shop', 'operator'].map((name) =>
    bank.members.get(name),
  );
  // Without these three members no voucher is added. The operator may be missing, as redemptions
  // can do without one.
  if (!demo || !ben || !shop) return;
  const pin = bank.isOlderThan('4.15') ? undefined : '1234';

  // The values in more are spread last, so they replace the defaults, such as the buyer as the
  // owner.
  const bought = (
    buyer: Member,
    key: string,
    price: string,
    days: number,
    more: Partial<IssuedVoucher> = {},
  ) => {
    const [kind, amount, date] = [store.kind(key), Decimal.parse(price), daysAgo(days, 10, 15)];
    const buy = bank.ledger.book({ ...store.order(kind, buyer, amount, 'Voucher purchase'), date });
    return store.issue({
      kind,
      amount,
      date,
      buy,
      buyer,
      owner: buyer,
      isGift: kind.gift !== 'never',
      ...more,
    });
  };
  const redeem = (voucher: IssuedVoucher, amount: string, days: number, by?: Member) =>
    store.redeem(voucher, shop, Decimal.parse(amount), { date: daysAgo(days, 8, 40), by });

  bought(demo, 'giftCard', '50.00', 41, { token: CODES.giftCard, pin, email: demo.email });
  bought(demo, 'breakfast', '12.00', 44, { token: CODES.breakfast });
  // The count of wrong PINs starts at its limit, so the block can be seen without typing wrong
  // PINs first.
  bought(demo, 'giftCard', '15.00', 58, { token: CODES.blockedPin, pin, wrongPins: MAX_PIN_ATTEMPTS });
  bought(demo, 'giftCard', '10.00', 400, { token: CODES.expired, status: 'expired' });
  bought(demo, 'bookToken', '20.00', 63, { creationType: 'sent', owner: ben, email: ben.email });
  // The whole 12.00 is redeemed four days after the purchase, which leaves a balance of zero.
  redeem(bought(demo, 'breakfast', '12.00', 80, { token: CODES.usedUp }), '12.00', 76, operator);
  // One of three hours is used, so 2.00 remain for a partial redemption.
  redeem(bought(demo, 'helpingHand', '3.00', 70, { token: CODES.hours }), '1.00', 66);

  const canceled = bought(demo, 'bicycleCheck', '25.00', 120, { token: CODES.canceled, status: 'canceled' });
  // The refund has the voucher's full amount and is booked two days after the purchase. The
  // voucher keeps it, next to its canceled status.
  const refund = store.order(canceled.kind, demo, canceled.amount, 'Voucher refund', true);
  canceled.refund = bank.ledger.book({ ...refund, date: daysAgo(118, 14) });

  // The balance runs from 20.00 to 15.80, to 35.80 with the top-up, and to 28.30 before the last
  // redemption is charged back.
  const breadCard = bought(demo, 'breadCard', '20.00', 60, { token: CODES.breadCard });
  redeem(breadCard, '4.20', 55, operator);
  store.topUp(breadCard, shop, Decimal.parse('20.00'), { date: daysAgo(50, 9, 5) });
  chargeBack(bank, redeem(breadCard, '7.50', 46).transfer, { date: daysAgo(45, 11, 30) });

  const bensCard = bought(ben, 'breadCard', '60.00', 110);
  // Eight weekly redemptions, from 49 to 98 days ago: four of 3.80 and four of 5.10 take 35.60 of
  // the 60.00. In weeks 9 and 12 the shop acts itself, otherwise its operator.
  for (let week = 7; week < 15; week++)
    redeem(bensCard, week % 2 ? '3.80' : '5.10', week * 7, week % 3 ? operator : shop);

  // Blank cards have neither a buyer nor a payment. Both kinds have a rule for the PIN on
  // activation, which a kind needs for topping up.
  for (const [key, token] of [
    ['giftCard', CODES.blankGiftCard],
    ['breadCard', CODES.blankBreadCard],
  ] as const) {
    const amount = Decimal.parse('0.00');
    store.issue({
      kind: store.kind(key),
      token,
      amount,
      status: 'inactive',
      creationType: 'generated',
      pin: undefined,
    });
  }
}
