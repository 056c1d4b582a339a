import type { Transaction } from '@/rest/model/banking/Transaction';
import { AccountKind, CustomFieldTypeEnum, TransactionKind } from '@/rest/model/enums';

const payer = { display: 'Payer One' };
const receiver = { display: 'Receiver One' };

/** The payment whose receipt is printed as the test page. */
export const sampleTransaction: Transaction = {
  kind: TransactionKind.PAYMENT,
  currency: { decimalDigits: 2, suffix: '$' },
  amount: '10.43',
  from: { kind: AccountKind.USER, user: payer },
  to: { kind: AccountKind.USER, user: receiver },
  // With an old server, the receipt takes the payer and the receiver from these properties.
  fromUser: payer,
  toUser: receiver,
  date: '2018-06-09T12:04:15',
  transactionNumber: 'TX-408-QB',
  customValues: [
    { field: { type: CustomFieldTypeEnum.STRING, name: 'Short field' }, stringValue: 'Short value' },
    {
      field: { type: CustomFieldTypeEnum.STRING, name: 'Long field' },
      stringValue: 'Long value that does not fit on one line is shown on multiple lines',
    },
  ],
};
