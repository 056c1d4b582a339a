/*
 * Prints the details of many kinds of transactions on a simulated phone and compares the paper
 * with expected lines. PAPERS holds, for each user, a series of rows: a function that opens a
 * page, then the title and lines that print must return. The rows of a user run in order within
 * one app and on one server, so a row can build on or change what an earlier one has shown. The
 * whole series is repeated for two server versions.
 */
import { expect, it } from 'vitest';
import { pay } from '../demo/server/features/transactions/payments';
import { changePlan } from '../demo/server/features/transactions/plans';
import type { BankTransaction, Plan } from '../demo/server/features/transactions/records';
import { Transactions } from '../demo/server/features/transactions/Transactions';
import { type App, journey } from './journey';
import { accountOf } from './journey/paying';
import { choosePrinter, tearOff } from './journey/printing';

const { start } = journey();

/** The title and the labelled lines of what the page prints, without times. */
async function print(app: App): Promise<string[]> {
  await app.tap('Print');
  // Blank lines go first, so that the positions counted below refer to lines with text.
  const lines = (await tearOff(app)).split('\n').filter((line) => line.trim() !== '');
  // The part to compare ends at the description or at the first ruled line, whichever comes first.
  const end = lines.findIndex((line) => line.startsWith('Description') || line.startsWith('──'));
  // The first line stands above the title and is left out. Runs of spaces that align the values
  // shrink to one, and lines that end in a time like 14:05 are dropped, as they differ per run. A
  // label whose time is on the next line stays, which is why "Submission date:" is expected
  // without a value.
  return lines
    .slice(1, end)
    .map((line) => line.replace(/\s+/g, ' ').trim())
    .filter((line) => !/\d\d:\d\d$|^Expiration/.test(line));
}

/** The oldest one: the payment of an external payment has its description, too. */
const find = (app: App, description: string) =>
  app.server.bank
    .use(Transactions)
    .all()
    .filter((one) => one.description === description)
    .at(-1) as BankTransaction;

const openTransaction = (app: App, description: string) => {
  const { id, kind } = find(app, description);
  // For a ticket the page needs the kind besides the id.
  return app.open('TRANSACTION_DETAILS', kind === 'ticket' ? { id, kind: 'TICKET' } : { id });
};

async function openInstallment(app: App, description: string): Promise<void> {
  // An installment has a transfer once it is paid. Without one the id is empty, and the page has
  // no transfer to show.
  const [first] = (find(app, description) as Plan).installments;
  await app.open('TRANSFER_DETAILS', { id: first?.transfer?.id ?? '' });
}

/**
 * The first element opens the page. The rest, title included, is compared as one list with the
 * printed lines.
 */
type Row = readonly [open: (app: App) => Promise<unknown>, title: string, ...lines: string[]];

/**
 * The title depends on whether money has moved. The bicycle costs € 270.00 with € 180.00 still
 * due, so € 90.00 is paid and the paper is a receipt. For the painting all € 85.00 are due, so it
 * prints details.
 */
const PAPERS: Record<string, readonly Row[]> = {
  demo: [
    [
      (app) => openInstallment(app, 'Keyboard'),
      'Transaction receipt',
      'From: Ben Okafor',
      'To: Dana Demmer',
      'Amount: € 30.00',
      expect.stringMatching(/^Transaction number: RB-1/),
    ],
    [
      (app) => openTransaction(app, 'City bicycle'),
      'Transaction receipt',
      'From: Dana Demmer',
      'To: Spoke & Wheel',
      'Status: Open',
      'Amount: € 270.00',
      'Due amount: € 180.00',
      'Submission date:',
      'Transaction number: RB-500026',
    ],
    [
      (app) => openTransaction(app, 'Painting the hall'),
      'Transaction details',
      'From: Dana Demmer',
      'To: Marco Bellini',
      'Status: Scheduled',
      'Amount: € 85.00',
      'Due amount: € 85.00',
      expect.stringMatching(/^Due date: /),
      'Submission date:',
      'Transaction number: RB-500027',
    ],
    [
      (app) => {
        // The plan is canceled directly on the server, so this row has to come after the one that
        // expects it to be open. The paper then loses its due amount and is no longer called a
        // receipt.
        changePlan(find(app, 'City bicycle') as Plan, 'cancel');
        return openTransaction(app, 'City bicycle');
      },
      'Transaction details',
      'From: Dana Demmer',
      'To: Spoke & Wheel',
      'Status: Canceled',
      'Amount: € 270.00',
      'Submission date:',
      'Transaction number: RB-500026',
    ],
    [
      (app) => openTransaction(app, 'Wrong address'),
      'Transaction details',
      'From: Dana Demmer',
      'To: mai@example.org',
      'External payment status:',
      'Canceled',
      'Amount: € 12.00',
      'Submission date:',
      'Transaction number: RB-500044',
    ],
    [
      (app) => openTransaction(app, 'Birthday cake'),
      'Transaction receipt',
      'From: Dana Demmer',
      'To: Zoë Martin',
      'External payment status:',
      'Processed',
      'Amount: € 25.00',
      'Submission date:',
      'Transaction number: RB-500045',
    ],
    [
      async (app) => {
        // The payment is made on the server between two accounts of the same member, so the paper
        // must name the accounts instead of the person.
        const order = { from: accountOf(app, 'demo'), to: accountOf(app, 'demo', 'savings'), amount: '50' };
        await app.open('TRANSACTION_DETAILS', { id: pay(app.server.bank, order).id });
        // The s flag lets .* run across line breaks, and [^R]* allows no capital R between "to"
        // and "Savings".
        expect(await app.content.innerText()).toMatch(
          /^Paid\s+€ 50.00\s+to\s[^R]*Savings.*From account\s+Main account/s,
        );
        await app.screenshot('own-transfer');
      },
      'Transaction receipt',
      expect.stringMatching(/^From: Main account/),
      expect.stringMatching(/^To: Savings/),
      'Amount: € 50.00',
      expect.stringMatching(/^Transaction number: RB-1/),
    ],
  ],
  shop: [
    [
      (app) => openInstallment(app, 'Old dough mixer'),
      'Transaction receipt',
      'From: Zoë Martin',
      'To: Corner Bakery',
      'Amount: € 50.00',
      expect.stringMatching(/^Transaction number: RB-1/),
    ],
    [
      (app) => openTransaction(app, 'Sandwich platter'),
      'Transaction details',
      'To: Corner Bakery',
      'Authorization status:',
      'Payment not done',
      'Amount: € 13.00',
      'Submission date:',
      'Transaction number: RB-500050',
    ],
    [
      (app) => openTransaction(app, 'Rolls for the party'),
      'Payment request',
      'From: Carla Moreno',
      'To: Corner Bakery',
      'Status: Open',
      'Amount: € 42.00',
      'Submission date:',
      'Transaction number: RB-500036',
    ],
  ],
};

// Two users and two versions make four tests, each with an app of its own.
it.each(Object.keys(PAPERS).flatMap((as) => ['4.17', '4.12'].map((version) => ({ as, version }))))(
  'prints for $as what the page says, and calls only a payment a receipt (server $version)',
  async ({ as, version }) => {
    const app = await start({ as, version, phone: 'android' });
    // The printer is chosen once, before the loop, and serves all rows.
    await choosePrinter(app);
    for (const [open, ...lines] of PAPERS[as] ?? []) {
      await open(app);
      expect(await print(app)).toEqual(lines);
    }
  },
);
