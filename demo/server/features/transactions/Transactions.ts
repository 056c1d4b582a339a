import type { LedgerAccount, LedgerTransfer, PaymentType } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import { newestFirst } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { found } from '../../http/refusals';
import { invalid, Validation } from '../../http/Validation';
import type { BankTransaction, Details, Payment, Recorded } from './records';

type OfKind<Kind, One = BankTransaction> = One extends BankTransaction
  ? Kind extends One['kind']
    ? One
    : never
  : never;

/** All transactions of the bank. A transfer that was made directly on the ledger counts as a plain payment. */
export class Transactions {
  private readonly byId = new Map<string, BankTransaction>();
  private readonly unseenTransfers: () => LedgerTransfer[];
  private numbered = 0;

  constructor(private readonly bank: Bank) {
    const { transfers } = bank.ledger;
    let seen = 0;
    this.unseenTransfers = () => {
      const unseen = seen < transfers.size ? [...transfers.values()].slice(seen) : [];
      seen = transfers.size;
      return unseen;
    };
  }

  /** The newest first. */
  all(): BankTransaction[] {
    return [...this.current().values()].reverse().sort(newestFirst);
  }

  /** The transactions that an owner pays or receives, the newest first. The system is the owner `null`. */
  of(owner: Member | null): BankTransaction[] {
    return this.all().filter(({ from, to }) => from?.owner === owner || to?.owner === owner);
  }

  /** Finds a transaction by its id, its number or its ticket number. */
  find(key: string): BankTransaction | undefined {
    const isMeant = (one: BankTransaction) =>
      one.transactionNumber === key || (one.kind === 'ticket' && one.ticketNumber === key);
    return this.current().get(key) ?? [...this.byId.values()].find(isMeant);
  }

  /** Like `find`, but throws a 404 when there is no such transaction of that kind. */
  get<Kind extends BankTransaction['kind']>(key: string, kind: Kind): OfKind<Kind> {
    const transaction = this.find(key);
    return found(transaction?.kind === kind ? transaction : null, 'Transaction') as OfKind<Kind>;
  }

  add<One extends BankTransaction>(transaction: One): One {
    this.byId.set(transaction.id, transaction);
    return transaction;
  }

  /**
   * Returns what all new transactions have in common. Refuses a wrong amount, and a type that doesn't fit the accounts.
   */
  begin(details: Details & { readonly from?: LedgerAccount; readonly to?: LedgerAccount }): Recorded {
    const { description, by, receivedBy, creationType, till, customValues = {}, date = new Date() } = details;
    const type = this.typeOf(details);
    const validation = new Validation();
    const amount = validation.amount('amount', details.amount, type.from.currency.decimalDigits);
    validation.done();
    this.numbered += 1;
    const identity = { id: this.bank.nextId(), transactionNumber: `RB-${500_000 + this.numbered}` };
    return {
      ...identity,
      date,
      amount,
      type,
      description,
      customValues,
      by,
      receivedBy,
      creationType,
      till,
    };
  }

  /** The given type, or else the first that fits the accounts. Refuses a type that doesn't fit. */
  typeOf({ from, to, type }: { from?: LedgerAccount; to?: LedgerAccount; type?: PaymentType }): PaymentType {
    const fits = (one: PaymentType) => (!from || one.from === from.type) && (!to || one.to === to.type);
    const fitting = (type ? [type] : this.bank.ledger.paymentTypes).find(fits);
    if (!fitting || from === to) throw invalid('type', 'No such payment is possible between these accounts.');
    return fitting;
  }

  private current(): Map<string, BankTransaction> {
    for (const transfer of this.unseenTransfers()) {
      if (transfer.kind === 'payment' && !this.byId.has(transfer.transactionId))
        this.add(paymentOf(transfer));
    }
    return this.byId;
  }
}

export function paymentOf(transfer: LedgerTransfer): Payment {
  const kind = transfer.kind === 'chargeback' ? 'chargeback' : 'payment';
  return { ...transfer, id: transfer.transactionId, kind, transfer };
}
