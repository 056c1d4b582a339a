// @vitest-environment node
import { expect, it } from 'vitest';
import { Decimal } from '@/utils/Decimal';
import { foundTown } from '../town/foundTown';
import { availableOn } from './accounts';
import { Bank } from './Bank';

/**
 * Founds a new town for each test, so no payment carries over. Unless a test says otherwise, the
 * main account of "demo" pays that of "ben".
 */
function open() {
  const bank = new Bank();
  foundTown(bank);
  const account = (username: string, key = 'main') => bank.ledger.account(bank.members.get(username), key);
  return { bank, ledger: bank.ledger, account, from: account('demo'), to: account('ben') };
}

it('founds a town where each balance is the sum of its transfers, and within its limits', () => {
  const { ledger, from } = open();
  expect(from.transfers.length).toBeGreaterThan(2000);
  for (const account of ledger.accounts) {
    // Incoming amounts count as positive and outgoing ones as negative, which must add up to the
    // balance that the ledger keeps separately.
    const signed = account.transfers.map(({ to, amount }) => (to === account ? amount : amount.negate()));
    expect(signed.reduce((sum, amount) => sum.add(amount), Decimal.ZERO).compareTo(account.balance)).toBe(0);
    if (account.owner) expect(availableOn(account).signum(), account.owner.name).toBe(1);
  }
});

it('adds a payment to the histories of both accounts, and notifies the receiver', () => {
  const { bank, ledger, from, to } = open();
  const stream = bank.push.subscribe(to.owner, ['newNotification']);
  stream.read(); // ": connected"
  const transfer = ledger.pay({ from, to, amount: '1200.5' });
  expect([from, to].map(({ transfers }) => transfers[transfers.length - 1])).toEqual([transfer, transfer]);
  expect(String(stream.read())).toMatch(
    new RegExp(`"newNotifications":1.*€ 1,200.50 from Dana Demmer.*"entityId":"${transfer.id}"`),
  );
  // The payment above counts towards the same day: 1,200.50 + 300 makes at least 1,500.50.
  expect(() => ledger.pay({ from, to, amount: '300' })).toThrow('dailyAmountExceeded');
});

it('refuses payments that break a rule, and moves no money', () => {
  const { ledger, account, from, to } = open();
  const pool = ledger.account(null, 'hours');
  const booked = ledger.transfers.size;
  // Each entry replaces parts of a valid order. The first three show the sequence of the checks:
  // 6000 fails on the limit per payment, 3000 passes that but lacks funds, and 1600 passes both
  // and fails only on the daily limit.
  for (const [order, told] of [
    [{ amount: '1600' }, 'dailyAmountExceeded'],
    [{ amount: '3000' }, 'insufficientBalance'],
    [{ amount: '6000' }, 'paymentAmountExceeded'],
    [{ amount: '101', from: pool, to: account('ben', 'time') }, 'destinationUpperLimitReached'],
    [{ amount: '0' }, 'greater than zero'],
    [{ amount: '-5' }, 'greater than zero'],
    [{ amount: '1.005' }, 'at most 2 decimals'],
    [{ amount: '1', to: from }, 'No such payment'],
    [{ amount: '1', to: account('ben', 'time') }, 'No such payment'],
    [{ amount: '1', from: to, to: account('demo', 'savings') }, 'No such payment'],
  ] as const) {
    expect(() => ledger.pay({ from, to, ...order }), told).toThrow(told);
  }
  expect(ledger.transfers.size).toBe(booked);
});

it('keeps reserved money for the one payment that it was set aside for', () => {
  // The names are swapped here, so "ben" pays "demo".
  const { ledger, from: to, to: from } = open();
  const amount = availableOn(from);
  const reservation = ledger.reserve(from, amount);
  // Everything available is reserved, so even the smallest amount is refused without the
  // reservation.
  expect(() => ledger.pay({ from, to, amount: '0.01' })).toThrow('insufficientBalance');
  ledger.pay({ from, to, amount, reservation });
  // The first payment released the reservation, so passing it again covers nothing.
  expect(() => ledger.pay({ from, to, amount, reservation })).toThrow('insufficientBalance');
  // A second release must change nothing; otherwise `reserved` would fall below zero.
  ledger.release(reservation);
  expect([from.reserved, availableOn(from)].map(String)).toEqual(['0.00', '0.00']);
});
