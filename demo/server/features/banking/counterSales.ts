/*
 * Fills the shop's main account with sample income: one payment for each of the past fourteen
 * days, then three for today, with customer, amount and goods picked by dice.
 */
import type { Bank } from '../../bank/Bank';
import { daysAgo } from '../../bank/dates';
import { Dice } from '../../town/Dice';
import { pay } from '../transactions/payments';

const CUSTOMERS = ['felix', 'hannah', 'ivan', 'julia', 'leila', 'marco', 'sam'];
const GOODS = ['Coffee and a croissant', 'Rye loaf', 'Cinnamon buns', 'Soup of the day', 'Plum cake'];

/** Adds what the bakery's point of sale received in the last two weeks and today. */
export function addCounterSales(bank: Bank): void {
  const dice = new Dice('counter');
  const account = (username: string) => bank.ledger.account(bank.members.get(username), 'main');
  const midnight = daysAgo(0, 0).getTime();
  // Takes fractions of the time since midnight, so no sale lies in the future: at 10:00 they fall
  // at 7:00, 8:00 and 9:00.
  const today = [0.7, 0.8, 0.9].map((part) => new Date(midnight + (Date.now() - midnight) * part));
  // Index 0 gives 14 days ago and index 13 yesterday.
  const earlier = Array.from({ length: 14 }, (_, index) => daysAgo(14 - index, 8, dice.between(0, 480)));
  for (const date of [...earlier, ...today]) {
    pay(bank, {
      from: account(dice.pick(CUSTOMERS)),
      to: account('shop'),
      amount: dice.amount(3, 12, 10),
      description: dice.pick(GOODS),
      till: '1',
      date,
    });
  }
}
