/*
 * Checks what the banking rows display for given server data: the summary of an account, the
 * result of a period, and the rows of payments and installments. Rows are built directly, without
 * a page, and their text or classes are read from the elements. The server version is a variable
 * shared by the tests and set again before each one, because the rates in a summary depend on it.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { Configuration } from '@/client/utils/store/Configuration';
import type { AccountStatus } from '@/rest/model/banking/Account';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { restSettings } from '@/rest/restHooks';
import { prepareFields, shownText } from '../../../../tests/fixtures/fieldTests';
import { TransactionSummaryRow } from '../pos/transactions/TransactionSummarySimpleList';
import { AccountsSummaryRow } from './accounts/AccountsSummaryRow';
import { InstallmentRow } from './searches/InstallmentDataList';
import { TransEntryRow } from './TransEntryRow';

prepareFields();

const currency = { id: '1', internalName: 'usd', prefix: '$', decimalDigits: 2 };
const accountWith = (status?: AccountStatus) => ({ type: { name: 'Main' }, currency, status });
let version = '';
// Reads the variable on each call, so a test can still change the version after this assignment.
restSettings.getServerVersion = () => version;

beforeEach(() => {
  version = '4.16.0';
});

describe('the summary of an account', () => {
  // An available balance of 100.00 equals a balance of 100 and gets no line of its own, while
  // 100.01 does: the values are compared, not the strings. A credit limit of zero is left out, but
  // an upper limit of zero is shown. A rate of 2.5 reads as 2 days and 12 hours, and a rated
  // balance is added only when it isn't zero.
  it.each<[AccountStatus | undefined, string]>([
    [undefined, ''],
    [
      { balance: '100', availableBalance: '100.00', reservedAmount: '0', creditLimit: '0' },
      'Balance $100.00',
    ],
    [{ balance: '100', availableBalance: '100.01' }, 'Balance $100.00 Available $100.01'],
    [{ availableBalance: '0', upperCreditLimit: '0' }, 'Available $0.00 Positive balance limit $0.00'],
    [{ negativeSince: '2024-03-09T10:00:00.000Z', netInflow: '5' }, 'Negative since 09/03/2024'],
    [{ DRate: '2.5', virtualRatedBalance: '0' }, 'Default maturity period 2 Days + 12 hours'],
    [
      { ARate: '1', virtualRatedBalance: '7', rateBalanceCorrection: '3' },
      'Age of balance 1 Day (for $7.00)',
    ],
  ])('shows %j as "%s"', (status, text) => {
    // Without a status the expected text is empty, and trimming removes the space that would be
    // left after the name.
    expect(shownText(new AccountsSummaryRow(accountWith(status)))).toBe(`Main ${text}`.trim());
  });

  it('shows no rates when the server is of version 4.17 or later', () => {
    // Must be set before the row is created, and overrides the 4.16.0 from the setup for this test
    // only.
    version = '4.17.0';
    expect(shownText(new AccountsSummaryRow(accountWith({ ARate: '1', DRate: '1' })))).toBe('Main');
  });

  it('hides the totals of a period until "Show more" is tapped, and then also shows totals of zero', () => {
    // The sum of zero at the beginning is what the second expectation is about. The count of 3
    // appears in neither text.
    const status = { balance: '9', balanceAtBegin: '0', incoming: { sum: '50', count: 3 } };
    const row = new AccountsSummaryRow(accountWith(status), 'detailed');
    expect(shownText(row)).toBe('Main Balance $9.00 Show more...');
    row.element.querySelector('button')?.click();
    expect(shownText(row)).toBe(
      'Main Balance $9.00 Begin of period $0.00 Total received $50.00 Show less...',
    );
  });
});

it("shows a period's result only when both the received and the spent amount are known", () => {
  const show = (status: AccountStatus) => new TransactionSummaryRow(accountWith(status), 'TODAY');
  // The spent amount is missing here, so it is shown as unavailable instead of being taken as
  // zero, and no result is calculated from the 5.00 received.
  expect(shownText(show({ incoming: { sum: '5' } }))).toBe(
    "Main Today's result Unavailable Received today $5.00 Spent today Unavailable",
  );
  // 5 - 5.01 gives -0.01, the smallest loss with two decimals, and the minus sign follows the
  // currency prefix.
  const loss = show({ incoming: { sum: '5' }, outgoing: { sum: '5.01' } });
  expect(loss.element.querySelector('.amountNegative')?.textContent).toBe('$-0.01');
});

describe('the row of a payment', () => {
  // The name contains markup on purpose. The row must show it as plain text: if it were parsed as
  // HTML, the text content would be just "Ann".
  const related = { user: { display: '<b>Ann</b>' } };
  const textOf = ({ element }: TransEntryRow) => element.querySelector('.rowInfoContainer')?.textContent;

  // The cases go down the order in which a name is chosen: the related name, the user's display
  // name, the principal, the type of the payment, and finally "System". Texts of neighbouring
  // elements run together because nothing separates them in the text content. An authorized
  // payment shows no status, a denied one does.
  it.each<[TransactionResult, string]>([
    [{ relatedName: 'Savings', related }, 'Savings'],
    [{ related, toPrincipalValue: 'a@b.org' }, '<b>Ann</b>'],
    [
      { toPrincipalValue: 'a@b.org', type: { name: 'Gift' }, externalPaymentStatus: 'pending' },
      'a@b.orgStatus: Pending',
    ],
    [
      { type: { name: 'Fee' }, authorizationStatus: 'authorized', amount: '-2', currency: 'usd' },
      'Fee$-2.00',
    ],
    [{ authorizationStatus: 'denied', amount: '2', currency: 'other' }, 'System2.00Denied'],
  ])('shows %j as "%s"', (transaction, text) => {
    // The row takes its currency from these accounts, so they must be set first. "usd" matches by
    // internal name and gives "$-2.00"; "other" matches nothing, so the amount has no prefix.
    Configuration.accounts = [accountWith()];
    expect(textOf(TransEntryRow.ofTransaction(transaction))).toBe(text);
  });

  // One failed status is enough, even next to a good one: an authorized payment with a canceled
  // ticket is struck out. Open, processed or absent statuses leave the amount as it is.
  it.each<[TransactionResult, boolean]>([
    [{ paymentRequestStatus: 'denied' }, true],
    [{ externalPaymentStatus: 'failed' }, true],
    [{ authorizationStatus: 'expired' }, true],
    [{ authorizationStatus: 'authorized', ticketStatus: 'canceled' }, true],
    [{ paymentRequestStatus: 'open' }, false],
    [{ authorizationStatus: 'authorized', paymentRequestStatus: 'processed' }, false],
    [{}, false],
  ])('strikes out the amount of %j: %s', (transaction, isStruck) => {
    const { element } = TransEntryRow.ofTransaction({ amount: '2', ...transaction });
    expect(element.matches('.rowContent-unpaid')).toBe(isStruck);
  });

  it('numbers an installment, unless its payment recurs without an end', () => {
    // The currency is given by its id here, and has to be found among the account types passed to
    // the row.
    const installment = {
      transaction: { currency: '1' },
      dueDate: '2024-03-09T10:00:00.000Z',
      number: 2,
      amount: '4',
    };
    // Without an argument the total is undefined, which stands for a payment that has no end; its
    // number 2 is then not shown either.
    const show = (totalInstallments?: number) =>
      textOf(new InstallmentRow({ ...installment, totalInstallments }, { accountTypes: [{ currency }] }));
    expect(show(6)).toBe('System09/03/2024Number: 2 of 6$4.00');
    expect(show()).toBe('System09/03/2024$4.00');
  });
});
