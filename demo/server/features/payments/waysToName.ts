/*
 * Tells a form how the other party can be named, for payments and payment requests whose party
 * isn't known yet.
 */
import type { PaymentData } from '@/rest/model/banking/PaymentData';
import type { Bank } from '../../bank/Bank';
import type { Member } from '../../bank/Members';
import { userView } from '../../bank/views';
import { ACCOUNT, EMAIL, PHONE, USERNAME } from '../access/login';
import { MEMBER_CARD } from '../cards/Cards';
import { PaymentTerms } from './PaymentTerms';

/** The ways to choose the other party of a payment. */
export function waysToName(bank: Bank, owner: Member | null): PaymentData {
  // A member with a list of allowed users starts with autocomplete and receives that list;
  // `otherParty` enforces it later. The system, a null owner, has none.
  const allowed = owner && bank.use(PaymentTerms).allowedUsers.get(owner);
  return {
    principalTypes: [USERNAME, EMAIL, PHONE, ACCOUNT, MEMBER_CARD],
    defaultPrincipalType: USERNAME.internalName,
    defaultIdMethod: allowed ? 'autocomplete' : 'principalType',
    allowAutocomplete: true,
    allowContacts: true,
    allowScanQrCode: true,
    allowedUsers: allowed?.map(userView),
  };
}
