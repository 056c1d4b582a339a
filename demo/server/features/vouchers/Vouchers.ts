import { randomInt } from 'node:crypto';
import type { VoucherCreationTypeEnum, VoucherStatusEnum, VoucherTransactionKind } from '@/rest/model/enums';
import type { Decimal } from '@/utils/Decimal';
import type { LedgerTransfer, PaymentOrder } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Values } from '../../bank/customFields';
import { daysAfter, newestFirst } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { getByKey } from '../../bank/search';
import { failure, found, PaymentRefusal } from '../../http/refusals';
import { Chargebacks } from '../transactions/payments';
import { createKinds, type VoucherKind } from './kinds';
export const CODE_MASK = '####-####-####';
export const VALID_DAYS = 365;
export const MAX_PIN_ATTEMPTS = 3;

export interface IssuedVoucher {
  readonly id: string;
  readonly token: string;
  readonly kind: VoucherKind;
  readonly date: Date;
  readonly creationType: VoucherCreationTypeEnum;
  readonly buyer?: Member;
  readonly owner?: Member;
  readonly isGift?: boolean;
  readonly buy?: LedgerTransfer;
  refund?: LedgerTransfer;
  status: VoucherStatusEnum;
  amount: Decimal;
  balance: Decimal;
  expires: Date;
  pin?: string;
  wrongPins: number;
  email?: string;
  mobilePhone?: string;
  customValues: Values;
}

/** A redemption, a top-up, or the chargeback of either. */
export interface Movement {
  readonly id: string;
  readonly kind: VoucherTransactionKind;
  readonly voucher: IssuedVoucher;
  /** The change of the voucher's balance: negative if money was taken from the voucher. */
  readonly amount: Decimal;
  readonly user: Member;
  readonly by?: Member;
  readonly transfer: LedgerTransfer;
  chargedBackBy?: Movement;
}

type NewVoucher = Pick<IssuedVoucher, 'kind' | 'amount'> & Partial<IssuedVoucher>;

/**
 * Optional details of the payment behind a movement. Pass a date only to backdate the payments that the demonstration
 * starts with.
 */
type Extras = Pick<PaymentOrder, 'by' | 'date' | 'customValues'>;

/** All vouchers. From the purchase to the redemption, their money is on an account of the system. */
export class Vouchers {
  kinds: readonly VoucherKind[];
  private readonly issued: IssuedVoucher[] = [];
  private readonly moved: Movement[] = [];

  constructor(private readonly bank: Bank) {
    this.kinds = createKinds(bank);
  }

  /** The newest first. */
  get all(): IssuedVoucher[] {
    this.followChargebacks();
    return [...this.issued].reverse().sort(newestFirst);
  }

  /** The newest first. */
  get movements(): Movement[] {
    this.followChargebacks();
    return [...this.moved].reverse().sort((one, other) => newestFirst(one.transfer, other.transfer));
  }

  kind(key: string | null | undefined): VoucherKind {
    return getByKey(this.kinds, key, 'VoucherType');
  }

  /** Finds a voucher by its id, or by its code with or without the dashes. */
  get(key: string): IssuedVoucher {
    const code = key.replace(/[-\s]/g, '');
    return found(
      this.all.find(({ id, token }) => id === key || token.replace(/-/g, '') === code),
      'Voucher',
    );
  }

  movementsOf(voucher: IssuedVoucher): Movement[] {
    return this.movements.filter((movement) => movement.voucher === voucher);
  }

  issue(given: NewVoucher): IssuedVoucher {
    const date = given.date ?? new Date();
    const voucher: IssuedVoucher = {
      id: this.bank.nextId(),
      token: [0, 1, 2].map(drawFourDigits).join('-'),
      date,
      creationType: 'bought',
      status: 'open',
      balance: given.amount,
      expires: daysAfter(date, VALID_DAYS),
      pin: given.kind.hasPin && !this.bank.isOlderThan('4.15') ? drawFourDigits() : undefined,
      wrongPins: 0,
      customValues: {},
      ...given,
    };
    this.issued.push(voucher);
    return voucher;
  }

  /** Creates the payment from a member to the system, or with `isPayout` from the system to the member. */
  order(kind: VoucherKind, member: Member, amount: Decimal, name: string, isPayout = false): PaymentOrder {
    const own = this.bank.ledger.account(member, kind.accounts[0]);
    const system = this.bank.ledger.account(null, kind.accounts[1]);
    const [from, to] = isPayout ? [system, own] : [own, system];
    const type = { id: kind.id, internalName: 'voucher', name, from: from.type, to: to.type };
    return { from, to, type, amount, description: kind.title };
  }

  redeem(voucher: IssuedVoucher, user: Member, amount: Decimal, extras: Extras = {}): Movement {
    const order = this.order(voucher.kind, user, amount, 'Voucher redeem', true);
    return this.record('redeem', voucher, user, this.bank.ledger.book({ ...order, ...extras }));
  }

  topUp(voucher: IssuedVoucher, user: Member, amount: Decimal, extras: Extras = {}): Movement {
    const order = this.order(voucher.kind, user, amount, 'Voucher top-up');
    if (voucher.status === 'inactive') voucher.amount = amount;
    return this.record('topUp', voucher, user, this.bank.ledger.book({ ...order, ...extras }));
  }

  private record(
    kind: VoucherTransactionKind,
    voucher: IssuedVoucher,
    user: Member,
    transfer: LedgerTransfer,
  ): Movement {
    const amount = transfer.to.owner ? transfer.amount.negate() : transfer.amount;
    const movement = { id: this.bank.nextId(), kind, voucher, amount, user, by: transfer.by, transfer };
    voucher.balance = voucher.balance.add(amount);
    voucher.status = voucher.balance.signum() > 0 ? 'open' : 'redeemed';
    this.moved.push(movement);
    return movement;
  }

  /**
   * Adds the chargebacks of vouchers' payments. They are made on the payment's page, which knows nothing of vouchers.
   */
  private followChargebacks(): void {
    const { byOriginal } = this.bank.use(Chargebacks);
    for (const movement of this.moved) {
      const transfer = byOriginal.get(movement.transfer);
      if (transfer)
        movement.chargedBackBy ??= this.record('chargeback', movement.voucher, movement.user, transfer);
    }
  }
}

export const drawFourDigits = (): string => String(randomInt(1000, 10_000));

export const firstDayOf = ({ date, kind }: IssuedVoucher) => daysAfter(date, kind.waitingDays ?? 0);

export const isPinBlocked = ({ wrongPins }: IssuedVoucher): boolean => wrongPins >= MAX_PIN_ATTEMPTS;

/** Checks the payment for a voucher. If the ledger would refuse it, throws the error that voucher requests return. */
export function checkFunds(bank: Bank, order: PaymentOrder, kind: 'buyVoucher' | 'topUpVoucher'): void {
  try {
    bank.ledger.check(order);
  } catch (error) {
    if (!(error instanceof PaymentRefusal)) throw error;
    throw failure(kind, 'payment', { paymentError: error.paymentError });
  }
}
