/*
 * Fills an empty ledger from the bottom up: currencies, then account types that hold them, then
 * payment types that hold two account types each. The later objects refer to the very objects
 * pushed earlier, not to their keys, so each must exist before the next step uses it. Each payment
 * type joins accounts of one currency, so euros and hours never mix.
 */
import { Decimal } from '@/utils/Decimal';
import type { LedgerAccountType } from '../bank/accounts';
import type { Bank } from '../bank/Bank';

/** Creates the currencies, the kinds of accounts and of payments, and the system's accounts. */
export function openLedger(bank: Bank): void {
  const { ledger } = bank;

  // The spaces belong to the prefix and the suffix; without them the sign would touch the figures.
  const euro = { ...bank.named('eur', 'Euro'), prefix: '€ ', decimalDigits: 2 };
  const hours = { ...bank.named('hours', 'Time hours'), suffix: ' h', decimalDigits: 2 };
  ledger.currencies.push(euro, hours);

  // Limits are parsed from text, so that no binary fraction such as 0.1 can blur an amount.
  const main = {
    ...bank.named('main', 'Main account'),
    currency: euro,
    isForMembers: true,
    creditLimit: Decimal.parse('250.00'),
  };
  const time = {
    ...bank.named('time', 'Time account'),
    currency: hours,
    isForMembers: true,
    creditLimit: Decimal.parse('20.00'),
    upperLimit: Decimal.parse('100.00'),
  };
  const savings = { ...bank.named('savings', 'Savings'), currency: euro, creditLimit: Decimal.parse('0.00') };
  const fund = { ...bank.named('fund', 'Community fund'), currency: euro };
  const pool = { ...bank.named('pool', 'Hours pool'), currency: hours };
  ledger.accountTypes.push(main, time, savings, fund, pool);
  // These two types lack `isForMembers` and get their single accounts here, with null in the
  // owner's place. The payment types to and from them need such an account at the other end.
  ledger.openAccount(null, fund);
  ledger.openAccount(null, pool);

  // Covers what all payment types have in common. Limits and the flag for own accounts are spread
  // over the result below, which keeps the same `from` and `to` objects.
  const type = (key: string, name: string, from: LedgerAccountType, to: LedgerAccountType) => ({
    ...bank.named(key, name),
    from,
    to,
  });
  ledger.paymentTypes.push(
    {
      ...type('trade', 'Payment', main, main),
      maxAmount: Decimal.parse('5000.00'),
      maxAmountPerDay: Decimal.parse('1500.00'),
    },
    type('timeTrade', 'Time exchange', time, time),
    type('toFund', 'Contribution', main, fund),
    type('fromFund', 'Payout', fund, main),
    type('toPool', 'Hours for the community', time, pool),
    type('fromPool', 'Hours from the community', pool, time),
    { ...type('save', 'To savings', main, savings), isBetweenOwnAccounts: true },
    { ...type('withdraw', 'From savings', savings, main), isBetweenOwnAccounts: true },
  );
}
