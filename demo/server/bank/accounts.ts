import type { CustomField } from '@/rest/model/common/CustomField';
import type { TransferKind } from '@/rest/model/enums';
import { Decimal } from '@/utils/Decimal';
import type { Member } from './Members';

// What the ledger holds.

interface Named {
  readonly id: string;
  readonly internalName: string;
  readonly name: string;
}

export interface LedgerCurrency extends Named {
  readonly prefix?: string;
  readonly suffix?: string;
  readonly decimalDigits: number;
}

export interface LedgerAccountType extends Named {
  readonly currency: LedgerCurrency;
  /** Every member gets an account of such a type. */
  readonly isForMembers?: boolean;
  /** How far below zero the balance of such an account may fall; without it there is no limit. */
  readonly creditLimit?: Decimal;
  readonly upperLimit?: Decimal;
}

export interface LedgerAccount {
  readonly id: string;
  /** Null for the system. */
  readonly owner: Member | null;
  readonly number: string;
  readonly type: LedgerAccountType;
  readonly currency: LedgerCurrency;
  creditLimit?: Decimal;
  upperLimit?: Decimal;
  /** The owner doesn't see the account and can't pay from it, but it still receives money. */
  isHidden?: boolean;
  /** Only the ledger changes `balance`, `reserved` and `transfers`. The oldest transfer comes first. */
  balance: Decimal;
  reserved: Decimal;
  readonly transfers: LedgerTransfer[];
}

export interface PaymentType extends Named {
  readonly from: LedgerAccountType;
  readonly to: LedgerAccountType;
  readonly isBetweenOwnAccounts?: boolean;
  maxAmount?: Decimal;
  maxAmountPerDay?: Decimal;
  customFields?: readonly CustomField[];
}

/** Money that is set aside, until it is released or paid. */
export interface Reservation {
  readonly account: LedgerAccount;
  readonly amount: Decimal;
}

export interface PaymentOrder {
  readonly from: LedgerAccount;
  readonly to: LedgerAccount;
  readonly amount: Decimal | string;
  /** Without a type, the first that fits the accounts is used. */
  readonly type?: PaymentType;
  readonly description?: string | null;
  readonly customValues?: Readonly<Record<string, string>>;
  readonly kind?: TransferKind;
  /** Who made the payment, if not the payer. */
  readonly by?: Member;
  /** The scheduled payment, order or the like that the payment belongs to. A plain payment gets an id of its own. */
  readonly transactionId?: string;
  /** The money that was reserved for this payment. */
  readonly reservation?: Reservation;
  readonly date?: Date;
}

export interface LedgerTransfer {
  readonly id: string;
  readonly transactionId: string;
  readonly transactionNumber: string;
  readonly date: Date;
  readonly from: LedgerAccount;
  readonly to: LedgerAccount;
  readonly amount: Decimal;
  readonly type: PaymentType;
  readonly kind: TransferKind;
  readonly description?: string;
  readonly customValues: Readonly<Record<string, string>>;
  readonly by?: Member;
}

/** The available balance. Only accounts with a credit limit are kept from spending more. */
export function availableOn({ balance, reserved, creditLimit = Decimal.ZERO }: LedgerAccount): Decimal {
  return balance.subtract(reserved).add(creditLimit);
}

/** By how much the transfer changed the account's balance: negative when the money left the account. */
export function signedAmount(account: LedgerAccount, { from, amount }: LedgerTransfer): Decimal {
  return from === account ? amount.negate() : amount;
}

export function sumOfAmounts(things: readonly { readonly amount: Decimal }[]): Decimal {
  return things.reduce((sum, { amount }) => sum.add(amount), Decimal.ZERO);
}
