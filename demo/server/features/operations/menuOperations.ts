/*
 * Builds a list of definitions, which pair the description of an operation with the rule for who
 * may run it and the code that does. The descriptions tell the client where to show an operation,
 * what to ask and which type of result to expect, so the result of a run must fit its resultType.
 * The code gets checked values from the server's run function and reads accounts and members from
 * the bank. Apart from the ticket counter and the donations, the runs just read and answer.
 */
import { Icon } from '@/client/model/Icon';
import { Html } from '@/utils/Html';
import { signedAmount } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { defineField } from '../../bank/customFields';
import { iso } from '../../bank/dates';
import { formatAmount } from '../../bank/views';
import { download } from '../../http/Reply';
import { type Definition, isMember, notice } from './Definition';
import { Donations } from './Donations';

/** The operations that the administration added to the menu, with many types of results. */
export function defineMenuOperations(bank: Bank): Definition[] {
  // Lives as long as the list of definitions, so a new list starts again: the first ticket is
  // number 41.
  let lastTicket = 40;
  return [
    {
      operation: {
        id: '80',
        internalName: 'checkPaymentList',
        label: 'Check a payment list',
        icon: Icon.UPLOAD,
        scope: 'user',
        userMenu: 'banking',
        formParameters: [defineField(bank, 'hasHeading', 'The first line is a heading', 'boolean')],
        resultType: 'notification',
        hasFileUpload: true,
      },
      isFor: isMember,
      async run({ values, file }) {
        // Blank lines do not count, so a line break at the end adds no payment. Without a file,
        // the list is empty.
        const lines = (await file?.text())?.split('\n').filter((line) => line.trim() !== '') ?? [];
        // A heading and two payments make three lines, and 3 - 1 = 2. An empty file with the
        // heading ticked would give -1, which becomes 0. The value of a boolean field is text,
        // hence the comparison with 'true'.
        const count = Math.max(0, lines.length - (values.hasHeading === 'true' ? 1 : 0));
        // Asks for the file and not for the count: an empty file is a valid answer of 0, a missing
        // one an error.
        return file
          ? notice(`Payments in ${file.name}: ${count}`)
          : notice('Choose the list to check.', 'error');
      },
    },
    {
      operation: {
        id: '81',
        internalName: 'callMe',
        label: 'Ask for a call',
        icon: Icon.PHONE,
        scope: 'user',
        userMenu: 'personal',
        resultType: 'notification',
        confirmationText: 'Shall one of our staff call you today?',
      },
      isFor: isMember,
      run: (_, { member }) => notice(`Thank you, ${member.name}. We will call you before five.`),
    },
    {
      operation: {
        id: '82',
        internalName: 'statement',
        label: 'Download statement',
        icon: Icon.DOWNLOAD,
        scope: 'user',
        userMenu: 'banking',
        resultType: 'fileDownload',
      },
      isFor: isMember,
      run(_, { member }) {
        const account = bank.ledger.account(member, 'main');
        // The values are not quoted, so neither of them may contain a comma.
        const lines = account.transfers.map(
          (transfer) => `${iso(transfer.date)},${signedAmount(account, transfer).toPlainString()}`,
        );
        // An account without transfers still gives a file with the heading line.
        return download({
          name: 'statement.csv',
          contentType: 'text/csv',
          content: ['Date,Amount', ...lines].join('\n'),
        });
      },
    },
    {
      operation: {
        id: '83',
        internalName: 'checkMember',
        label: 'Check a member card',
        scope: 'system',
        adminMenu: 'userManagement',
        resultType: 'notification',
        submitWithQrCodeScan: true,
      },
      // The one operation in this list that is not for every member who passes isMember: it would
      // tell anybody the name behind a username.
      isFor: ({ role }) => role === 'administrator',
      run({ scannedQrCode }) {
        // The card's code is the bare username and must match in full. An unknown code gives an
        // error notice instead of a refused request.
        const member = bank.members.all.find(({ username }) => username === scannedQrCode);
        return member
          ? notice(`The card belongs to ${member.name}.`)
          : notice('This is no card of ours.', 'error');
      },
    },
    {
      operation: {
        id: '84',
        internalName: 'proofOfFunds',
        label: 'Proof of funds',
        scope: 'user',
        userMenu: 'banking',
        resultType: 'richText',
        informationText: 'A letter that states your <b>present balance</b>.',
        formParameters: [defineField(bank, 'recipient', 'For whom', 'string', { required: true })],
        allowPrint: true,
      },
      isFor: isMember,
      isConfirmed: true,
      // As isConfirmed is set, the password has been checked before this code runs. The balance is
      // read now, at the moment of the letter.
      run({ values: { recipient = '' } }, { member }) {
        const { balance, currency } = bank.ledger.account(member, 'main');
        const letter = Html.format`<h2>To ${recipient}</h2><p>We confirm that <b>${member.name}</b> holds <b>${formatAmount(balance, currency)}</b> with us today.</p>`;
        // The client receives text, so the Html object is unwrapped to its markup here.
        return { resultType: 'richText', title: 'Your letter', content: letter.markup };
      },
    },
    {
      operation: {
        id: '85',
        internalName: 'queueTicket',
        label: 'Queue at the counter',
        icon: Icon.TICKET,
        scope: 'user',
        userMenu: 'personal',
        resultType: 'plainText',
        formParameters: [
          defineField(bank, 'matter', 'Matter or letter code', 'string', {
            required: true,
            showQrCodeScan: true,
            automaticallyProcessAfterScan: true,
          }),
        ],
        confirmationText: 'Are you in the branch now?',
        customSubmitLabel: 'Take a number',
        closeAfterSeconds: 20,
      },
      isFor: isMember,
      run({ values: { matter = '' } }) {
        // Counts up before the number is used. Nothing is awaited until the result is built, so
        // two requests cannot draw the same number.
        lastTicket += 1;
        // "as const" keeps 'center' and 'bold' as literal types instead of string.
        const title = { text: `Number ${lastTicket}`, align: 'center', style: 'bold' } as const;
        // The number stands both on the screen and in the title of the receipt, which asks to be
        // printed by itself.
        return {
          resultType: 'plainText',
          content: `Your number is ${lastTicket}.\nMatter: ${matter}`,
          receipt: {
            timestamp: iso(new Date()),
            title,
            items: [{ label: 'Matter', text: matter }],
            autoPrint: true,
          },
        };
      },
    },
    {
      operation: {
        id: '86',
        internalName: 'marketPlan',
        label: 'Plan of the market hall',
        scope: 'user',
        userMenu: 'marketplace',
        resultType: 'url',
      },
      isFor: isMember,
      // The page is served by this same server, under the route for /market-hall.
      run: () => ({ resultType: 'url', url: `${bank.address}/market-hall` }),
    },
    {
      operation: {
        id: '87',
        internalName: 'donate',
        label: 'Donate by card',
        icon: Icon.CARD,
        scope: 'user',
        userMenu: 'community',
        resultType: 'externalRedirect',
        informationText: 'For the new playground. You pay on the site of <b>RiverPay</b>.',
        formParameters: [
          defineField(bank, 'amount', 'Amount', 'integer', { required: true, defaultValue: '10' }),
        ],
        customSubmitLabel: 'Go to RiverPay',
      },
      isFor: isMember,
      // Starts the donation and returns the address to visit. The run ends here; the outcome
      // arrives later through the callback route, which calls conclude on the same Donations.
      run: ({ values: { amount = '' } }, { member }) => ({
        resultType: 'externalRedirect',
        url: bank.use(Donations).begin(member, amount),
      }),
    },
  ];
}
