/*
 * Builds the definitions of operations that start from something the member is looking at, so none
 * of them has a place in a menu. A run receives the subject as a key from the path and turns it
 * into the real object, through SUBJECTS or the context's user function. The key has already
 * passed the same lookup in find, so a run can rely on the subject being there and visible to the
 * member. The results are notices, a text and a table.
 */
import { Icon } from '@/client/model/Icon';
import { signedAmount } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { defineField } from '../../bank/customFields';
import { iso } from '../../bank/dates';
import { currencyView, formatAmount } from '../../bank/views';
import { type Definition, isMember, notice, table } from './Definition';
import { SUBJECTS } from './subjects';

/** The custom operations that run on a user, a transfer, an advertisement, a record, a contact and a public contact. */
export function defineSubjectOperations(bank: Bank): Definition[] {
  return [
    {
      operation: {
        id: '92',
        internalName: 'nominate',
        label: 'Nominate as good neighbour',
        icon: Icon.STAR,
        scope: 'user',
        resultType: 'notification',
        formParameters: [defineField(bank, 'deed', 'What for', 'text', { required: true })],
      },
      isFor: isMember,
      isOnOthers: true,
      // Because of isOnOthers, find has refused members who nominate themselves. The fields after
      // the notice are added to it, here to lead the user back to the start.
      run: ({ subject }, { user }) => ({
        ...notice(`${user(subject).name} is nominated.`),
        backToRoot: true,
      }),
    },
    {
      operation: {
        id: '93',
        internalName: 'bookingText',
        label: 'Text for the books',
        scope: 'transfer',
        resultType: 'plainText',
        allowPrint: true,
      },
      isFor: isMember,
      run({ subject }, context) {
        // Takes the whole context, since the lookup needs both the bank and the member to decide
        // whether the transfer may be seen.
        const { transactionNumber, date, from, to, amount } = SUBJECTS.transfer(subject, context);
        // The first ten characters of an ISO date are the day: 2024-03-09T14:30 becomes
        // 2024-03-09. The text names debit and credit instead of using a sign, so it reads the
        // same for payer and payee.
        const lines = [
          `Booking ${transactionNumber} of ${iso(date).slice(0, 10)}`,
          `Debit: ${from.number}`,
          `Credit: ${to.number}`,
          formatAmount(amount, from.currency),
        ];
        return { resultType: 'plainText', content: lines.join('\n') };
      },
    },
    {
      operation: {
        id: '94',
        internalName: 'reportAd',
        label: 'Report to the market team',
        scope: 'advertisement',
        resultType: 'notification',
        formParameters: [
          defineField(bank, 'reason', 'Reason', 'singleSelection', {
            required: true,
            control: 'radio',
            choices: { gone: 'No longer available', misleading: 'Misleading', offensive: 'Offensive' },
          }),
        ],
      },
      isFor: isMember,
      // The lookup in SUBJECTS gives the advertisement's name for the notice.
      run: ({ subject }, context) => ({
        ...notice(`We will look at ${SUBJECTS.advertisement(subject, context).name}.`),
        backToRoot: true,
      }),
    },
    {
      operation: {
        id: '95',
        internalName: 'askAbout',
        label: 'Ask the office about this',
        icon: Icon.QUESTION,
        scope: 'record',
        resultType: 'notification',
      },
      isFor: isMember,
      run: ({ subject }, context) =>
        notice(
          `The office will answer about your ${SUBJECTS.record(subject, context).definition.type.name}.`,
        ),
    },
    {
      operation: {
        id: '96',
        internalName: 'ourPayments',
        label: 'Payments between us',
        scope: 'contact',
        resultType: 'resultPage',
        searchAutomatically: true,
        allowExport: true,
        rowAction: 'location',
        rowLocation: 'transfer',
        rowParameters: ['id'],
      },
      isFor: isMember,
      run(run, context) {
        // The key is that of the entry in the contact list, not of a user. The entry yields both
        // sides: its owner, whose account is read, and the contact to look for.
        const { owner, contact } = SUBJECTS.contact(run.subject, context);
        const account = bank.ledger.account(owner, 'main');
        const currency = currencyView(account.currency);
        // The contact may be payer or payee, so both ends are compared. The id has no column, but
        // rowParameters needs it to open the transfer on a tap.
        const rows = account.transfers
          .filter(({ from, to }) => from.owner === contact || to.owner === contact)
          .map((transfer) => ({
            id: transfer.id,
            date: iso(transfer.date),
            sum: { amount: signedAmount(account, transfer).toPlainString(), currency },
          }));
        // The properties must match the keys of the rows above, and the widths add up to 100%.
        const columns = [
          { header: 'Date', property: 'date', type: 'date', width: '60%' },
          { header: 'Amount', property: 'sum', type: 'currencyAmount', width: '40%' },
        ] as const;
        // Turns the account's order round. reverse works in place, which is harmless to the ledger
        // because filter and map have made a new array. The whole run goes along, as table needs
        // more of it than the rows.
        return table(run, columns, rows.reverse());
      },
    },
    {
      operation: {
        id: '97',
        internalName: 'reportContactInfo',
        label: 'Report as out of date',
        scope: 'contactInfo',
        resultType: 'notification',
      },
      isFor: isMember,
      run: ({ subject }, context) =>
        notice(`We will ask ${SUBJECTS.contactInfo(subject, context).owner.name}.`),
    },
  ];
}
