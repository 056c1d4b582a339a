/*
 * Defines a handful of custom operations as data, each paired with the function that carries it
 * out. The operation part describes the button, form and kind of result, while run receives the
 * submitted values, the request's context and an uploaded file, if there is one. Results are
 * either notifications or a file to download, and the declared resultType has to agree with what
 * run returns.
 */
import { Icon } from '@/client/model/Icon';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import type { RunOperationResult } from '@/rest/model/operations/RunOperationResult';
import type { Context } from '../../bank/Context';
import { iso } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { download, type Reply } from '../../http/Reply';

export interface Run {
  /**
   * All values arrive as text, so a yes-or-no field has to be compared with 'true'.
   */
  readonly formParameters?: Readonly<Record<string, string>>;
  readonly scannedQrCode?: string | null;
}

export interface Definition {
  readonly operation: CustomOperation;
  /** In whose menu it stands, and who alone may run it. Without that it's in no menu. */
  readonly isFor?: (member: Member) => boolean;
  /**
   * The file is null if none was uploaded, and operations that need one have to answer that case
   * themselves.
   */
  run(
    run: Run,
    context: Context,
    file: File | null,
  ): RunOperationResult | Reply | Promise<RunOperationResult>;
}

const isMember = ({ role }: Member) => role === 'member';

/** Operations that the bank's administration made up. */
export const DEFINITIONS: readonly Definition[] = [
  {
    operation: {
      id: '80',
      internalName: 'checkPaymentList',
      resultType: 'notification',
      hasFileUpload: true,
    },
    async run({ formParameters = {} }, _, file) {
      // Blank lines do not count, so a line break at the end of the file adds no payment. Without
      // a file the list is empty.
      const lines = (await file?.text())?.split('\n').filter((line) => line.trim() !== '') ?? [];
      // Five lines with a heading make 4 payments. The lower bound of 0 matters for an empty file
      // that is said to have a heading, which would otherwise give -1.
      const count = Math.max(0, lines.length - (formParameters.hasHeading === 'true' ? 1 : 0));
      return {
        resultType: 'notification',
        notificationLevel: file ? 'information' : 'error',
        notification: file ? `Payments in ${file.name}: ${count}` : 'Choose the list to check.',
      };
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
    run: (_, { member }) => ({
      resultType: 'notification',
      notificationLevel: 'information',
      notification: `Thank you, ${member.name}. We will call you before five.`,
    }),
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
    run(_, { bank, member }) {
      const account = bank.ledger.account(member, 'main');
      // Transfers that leave the account get a negative sign, so a payment of 12 to someone else
      // is listed as -12 and one received as 12. Only the member's main account is covered.
      const lines = account.transfers.map(
        ({ date, from, amount }) =>
          `${iso(date)},${(from === account ? amount.negate() : amount).toPlainString()}`,
      );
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
    isFor: ({ role }) => role === 'administrator',
    run({ scannedQrCode }, { bank }) {
      // The scanned text must equal a username exactly, including upper and lower case. Any other
      // code, or none at all, leads to the error notice.
      const member = bank.members.all.find(({ username }) => username === scannedQrCode);
      return {
        resultType: 'notification',
        notificationLevel: member ? 'information' : 'error',
        notification: member ? `The card belongs to ${member.name}.` : 'This is no card of ours.',
      };
    },
  },
];
