import { getPublicAddress } from '@/client/utils/store/getPublicAddress';
import { isOlderThan } from '@/rest/isOlderThan';
import type { Account, AccountStatus } from '@/rest/model/banking/Account';
import type { PaymentPreview } from '@/rest/model/banking/PaymentPreview';
import type { PaymentTypeData } from '@/rest/model/banking/PaymentTypeData';
import type { PaymentRequestPermissions, Transaction, Transfer } from '@/rest/model/banking/Transaction';
import type { TransactionResult } from '@/rest/model/banking/TransactionResult';
import { AvailabilityEnum, MaturityPolicyEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { User } from '@/rest/model/users/User';
import type { Decimal } from '@/utils/Decimal';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';

type Rated = AccountStatus | PaymentPreview | Transfer;

export const getARate = (rated: Maybe<Rated>) => getRate(rated, 'ARate');
export const getDRate = (rated: Maybe<Rated>) => getRate(rated, 'DRate');
export const getRateBalanceCorrection = (status: Maybe<AccountStatus>) =>
  getRate(status, 'rateBalanceCorrection');
export const getVirtualRatedBalance = (status: Maybe<AccountStatus>) =>
  getRate(status, 'virtualRatedBalance');
export const getPreviousDRate = (preview: Maybe<PaymentPreview>) => getRate(preview, 'previousDRate');
export const getTransferDRate = (preview: Maybe<PaymentPreview>) => getRate(preview, 'transferDRate');
export const getDRateCreationValue = (data: Maybe<PaymentTypeData>) => getRate(data, 'DRateCreationValue');

/** Servers from 4.17 on have no rates. */
function getRate<T extends object>(rated: Maybe<T>, member: keyof T & string): Decimal | null {
  return isOlderThan(17, 0) ? JsonHelper.getBigDecimal(rated, member) : null;
}

export function isLimitedAwaitingAuthorization(data: Maybe<PaymentTypeData>): boolean {
  return isOlderThan(17, 0) && data?.limitedAwaitingAuthorization === true;
}

export function getMaturityPolicy(data: Maybe<PaymentTypeData>): MaturityPolicyEnum | null {
  return isOlderThan(17, 0) ? JsonHelper.getEnum(data, MaturityPolicyEnum, 'maturityPolicy') : null;
}

export function getDescriptionAvailability(data: Maybe<PaymentTypeData>): AvailabilityEnum | null {
  if (!isOlderThan(11, 0)) return JsonHelper.getEnum(data, AvailabilityEnum, 'descriptionAvailability');
  return data?.requiresDescription ? 'required' : 'optional';
}

/** Whether a payment request is paid in installments. */
export function isScheduledRequest(request: Maybe<Transaction>): boolean {
  return isOlderThan(14, 0) ? request?.scheduled === true : request?.scheduling === 'scheduled';
}

export function canAccept(permissions: Maybe<PaymentRequestPermissions>): boolean {
  return (isOlderThan(12, 0) ? permissions?.authorize : permissions?.accept) === true;
}

/** The account that a transaction comes from or goes to. */
export function getTransactionAccount(transaction: Maybe<Transaction>, isFrom: boolean): Account | null {
  if (!transaction) return null;
  if (!isOlderThan(13, 0)) return (isFrom ? transaction.from : transaction.to) ?? null;
  const { kind, type, fromUser, fromKind, toUser, toKind } = transaction;
  // A payment request goes from the recipient of the money to the payer, but its type describes the payment itself.
  const isFromType = isFrom !== (kind === 'paymentRequest');
  return {
    ...(isFrom ? { user: fromUser, kind: fromKind } : { user: toUser, kind: toKind }),
    type: isFromType ? type?.from : type?.to,
  };
}

/**
 * Whether the details of a payment show the party in `to` first, and the one in `from` second. From server 4.13 on,
 * this applies to payment requests; with older servers, to tickets and negative transfers.
 */
export function isPaymentRequestKind(transaction: Maybe<Transaction>, transfer: Maybe<Transfer>): boolean {
  if (!isOlderThan(13, 0)) return transaction?.kind === 'paymentRequest';
  return transaction?.kind === 'ticket' || JsonHelper.getBigDecimal(transfer, 'amount')?.signum() === -1;
}

/** Search results show a transaction as seen by one party. Returns the other party, or null if that isn't a user. */
export function getRelatedUser(entry: Maybe<TransactionResult>): User | null {
  return (isOlderThan(13, 0) ? entry?.relatedUser : entry?.related?.user) ?? null;
}

/** The address at which a ticket is paid. */
export function getTicketUrl(approveUrl: Maybe<string>, ticketNumber: string): string {
  if (approveUrl && !isBlank(approveUrl) && !isOlderThan(13, 0)) return approveUrl;
  return `${getPublicAddress()}/pay/${ticketNumber}`;
}
