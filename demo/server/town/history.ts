/*
 * Makes up the payments of the past 1100 days, day by day, from the oldest to yesterday. The day
 * counts down and the minute counts up within it; each booking moves the minute on and takes its
 * date from both. Dana pays and is paid on all these days, the others go shopping only in the last
 * 90. The dice have a fixed seed, so the same calls in the same order give the same amounts and
 * choices at every start; a new draw changes everything after it.
 */
import { Decimal } from '@/utils/Decimal';
import type { LedgerAccount, LedgerTransfer } from '../bank/accounts';
import type { Bank } from '../bank/Bank';
import { daysAgo } from '../bank/dates';
import { getByKey } from '../bank/search';
import { Dice } from './Dice';
import { NEIGHBOURS, SHOPS } from './people';

/**
 * Also used to date the members' registration, which has to lie further back than this.
 */
export const HISTORY_DAYS = 1100;

/** For how many days all members except Dana (the user `demo`) have gone shopping. She has for `HISTORY_DAYS`. */
const BUSY_DAYS = 90;

const FAVOURS = ['Help in the garden', 'Baby-sitting', 'Shelves put up', 'Language lesson', 'Dog walking'];
const SHARES = [
  'Dinner on Friday',
  'Cinema tickets',
  'Train tickets',
  'Present for Ruth',
  'Flea market find',
];

/** Adds the members' past payments. None is from today, so none counts towards the daily limits. */
export function writeHistory(bank: Bank): void {
  new History(bank).write();
}

class History {
  private readonly dice = new Dice('history');
  /**
   * Accounts already looked up, by username and account key.
   */
  private readonly accounts = new Map<string, LedgerAccount>();
  /**
   * Without Dana, so that a partner picked for her is never herself.
   */
  private readonly others = NEIGHBOURS.map(([username]) => username).filter(
    (username) => username !== 'demo',
  );
  private day = HISTORY_DAYS;
  private minute = 0;

  constructor(private readonly bank: Bank) {}

  write(): void {
    const { ledger, members } = this.bank;
    // Dana's savings account must be open before the first monthly saving is booked.
    ledger.openAccount(members.get('demo'), getByKey(ledger.accountTypes, 'savings', 'AccountType'));
    for (const { username } of members.listed()) {
      this.pay('system', username, '500.00', 'Welcome credit');
      this.pay('system', username, '10.00', 'Starting hours', 'hours');
    }
    // The day is lowered before it is lived, so the loop covers days 1099 to 2. The step after it
    // leads to day 1, yesterday, which belongs to the news.
    while (this.day > 2) {
      this.nextDay();
      this.liveDanasDay();
      if (this.day <= BUSY_DAYS) this.liveOthersDay();
    }
    this.nextDay();
    this.endWithNews();
  }

  private liveDanasDay(): void {
    const { dice, day } = this;
    if (day % 30 === 9) {
      // Dana's pay fills her account up to 2050, so that she has enough money for payments up to the daily limit.
      const missing = Decimal.parse('2050').subtract(this.account('demo', 'eur').balance);
      this.pay('system', 'demo', missing.setScale(0).toPlainString(), 'Music school, monthly pay');
      // Booked directly, because pay uses one account key for both sides and this goes from euros
      // to savings.
      this.book(
        this.account('demo', 'eur'),
        this.account('demo', 'savings'),
        '75.00',
        'Saved for a rainy day',
      );
      this.pay('demo', 'system', '5.00', 'Membership fee');
    }
    if (day % 4 !== 0) this.shop('demo', 0);
    // The upper end is drawn too, so shops early in the list come up more often. With six shops,
    // index 1 is chosen about 32 times in 100 and index 5 about 5 times.
    this.shop('demo', dice.between(1, dice.between(2, SHOPS.length - 1)));
    if (day % 7 === 3) this.pay(dice.pick(this.others), 'demo', '15.00', 'Piano lesson');
    // From 8.00 to 40.00 in steps of 50 cents.
    if (day % 11 === 5) this.pay('demo', dice.pick(this.others), dice.amount(8, 40, 50), dice.pick(SHARES));
    if (day > BUSY_DAYS) return;
    if (day % 12 === 2) this.pay(dice.pick(this.others), 'demo', '1.00', 'Piano lesson', 'hours');
    if (day % 18 === 5) this.pay('demo', dice.pick(this.others), '1.50', dice.pick(FAVOURS), 'hours');
  }

  private liveOthersDay(): void {
    const { dice, others, day } = this;
    this.shop(dice.pick(others), 0);
    this.shop(dice.pick(others), dice.between(1, SHOPS.length - 1));
    if (day % 3 === 0) this.shop('ben', dice.between(0, 1));
    const helped = dice.pick(others);
    // The helped member is taken out first, so nobody pays himself.
    const helper = dice.pick(others.filter((other) => other !== helped));
    this.pay(helped, helper, dice.amount(1, 2, 50), dice.pick(FAVOURS), 'hours');
  }

  private endWithNews(): void {
    const news = [
      this.pay('anna', 'demo', '15.00', 'Piano lesson'),
      this.pay('ben', 'demo', '2.00', 'Piano lesson', 'hours'),
      this.pay('ben', 'demo', '80.00', 'My half of the concert tickets'),
    ];
    // Keeps what came in to Dana's main account and drops what she spent.
    const received = this.account('demo', 'eur').transfers.filter(
      ({ to }) => to.type.internalName === 'main' && to.owner?.username === 'demo',
    );
    for (const transfer of received.slice(-14))
      if (!news.includes(transfer)) this.bank.ledger.announce(transfer, true);
    for (const transfer of news) this.bank.ledger.announce(transfer);
    // Booked after the announcements and not announced here.
    this.pay('system', 'ben', '420.00', 'Fences of the town garden mended');
  }

  private nextDay(): void {
    this.day -= 1;
    this.minute = 0;
  }

  private shop(customer: string, index: number): void {
    const shop = SHOPS[index];
    // An index beyond the list pays nothing and draws nothing.
    if (shop) this.pay(customer, shop.username, this.dice.amount(...shop.prices), this.dice.pick(shop.goods));
  }

  private pay(
    payer: string,
    payee: string,
    amount: string,
    description: string,
    currency = 'eur',
  ): LedgerTransfer {
    return this.book(this.account(payer, currency), this.account(payee, currency), amount, description);
  }

  private book(from: LedgerAccount, to: LedgerAccount, amount: string, description: string): LedgerTransfer {
    // Payments of a day keep their order, at least 30 minutes apart until the limit of 840
    // minutes. From 780, a step of 150 ends at 840, and later payments that day share that time.
    // Busy days take shorter steps, as they hold more payments.
    this.minute = Math.min(this.minute + this.dice.between(30, this.day > BUSY_DAYS ? 300 : 200), 14 * 60);
    return this.bank.ledger.book({ from, to, amount, description, date: daysAgo(this.day, 7, this.minute) });
  }

  private account(username: string, key: string): LedgerAccount {
    const { ledger, members } = this.bank;
    const account =
      this.accounts.get(`${username} ${key}`) ??
      ledger.account(username === 'system' ? null : members.get(username), key);
    this.accounts.set(`${username} ${key}`, account);
    return account;
  }
}
