// @vitest-environment node
import { expect, it } from 'vitest';
import { Decimal } from '@/utils/Decimal';
import { availableOn } from '../../bank/accounts';
import { Bank } from '../../bank/Bank';
import { foundTown } from '../../town/foundTown';
import { addFirstData } from './firstData';
import { decideAuthorization, pay } from './payments';
import { schedulePayment, splitAmount } from './plans';
import { Transactions } from './Transactions';

/**
 * Each test founds its own bank, so money spent or reserved in one can't change the balances and
 * limits that another relies on.
 */
function open() {
  const bank = new Bank();
  foundTown(bank);
  addFirstData(bank);
  const account = (username: string) => bank.ledger.account(bank.members.get(username), 'main');
  return { bank, from: account('demo'), to: account('ben') };
}

it('leaves money on the accounts of all members, and lets Dana exceed the limits as README.md describes', () => {
  const { bank, from, to } = open();
  for (const account of bank.ledger.accounts) {
    // Accounts without an owner are skipped, since only members must have money left. A signum of
    // 1 means strictly more than zero.
    if (account.owner) expect(availableOn(account).signum(), account.owner.name).toBe(1);
  }
  expect(() => pay(bank, { from, to, amount: '1600' })).toThrow('dailyAmountExceeded');
  expect(() => pay(bank, { from, to, amount: '3000' })).toThrow('insufficientBalance');
});

it.each([
  ['authorized', '1212.00'],
  ['denied', '0.00'],
] as const)('reserves the money for a large payment and its fee, until it is %s', (status, spent) => {
  const { bank, from, to } = open();
  const before = availableOn(from);
  const payment = pay(bank, { from, to, amount: '1200' });
  // The 1200 and a fee of 12 are already unavailable, although no transfer exists before the
  // decision.
  expect([String(before.subtract(availableOn(from))), payment.transfer]).toEqual(['1212.00', undefined]);
  decideAuthorization(bank, payment, status);
  expect(String(before.subtract(availableOn(from)))).toBe(spent);
  expect(() => decideAuthorization(bank, payment, 'authorized')).toThrow('illegalAction');
});

it('splits an amount without losing a cent or a month, and keeps no plan whose first installment is refused', () => {
  // A third of 100.00 is cut to 33.33, and the last part is 100.00 − 2 × 33.33 = 33.34. February
  // 31 falls back to the 28th, but March has its 31st again because each date is counted from the
  // first one.
  const parts = splitAmount(Decimal.parse('100.00'), 3, new Date(2031, 0, 31));
  expect(parts.map(({ amount, dueDate }) => `${amount} ${dueDate.getDate()}`)).toEqual([
    '33.33 31',
    '33.33 28',
    '33.34 31',
  ]);
  const { bank, from, to } = open();
  const count = bank.use(Transactions).all().length;
  // Without a first date, the first half of 4500 is due at once. Its refusal leaves
  // `schedulePayment` before the plan is stored, so the count below stays the same.
  expect(() => schedulePayment(bank, { from, to, amount: '9000' }, { installmentsCount: 2 })).toThrow(
    'insufficientBalance',
  );
  expect(bank.use(Transactions).all()).toHaveLength(count);
});
