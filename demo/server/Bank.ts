/*
 * Keeps a demonstration's members, accounts, transfers, agreements and files in memory. The
 * constructor creates them in order of dependency: members, then their accounts, then the
 * transfers between those. No balance is stored; balanceOf derives it from the transfers, so
 * adding a transfer is enough to move money. Records refer to each other as objects, and
 * accountsOf and balanceOf compare by identity, so a copy of a member or an account matches
 * nothing.
 */
import { Decimal } from '@/utils/Decimal';

export interface Currency {
  readonly id: string;
  readonly internalName: string;
  readonly name: string;
  readonly symbol: string;
  /**
   * The space belongs to the prefix or suffix, as in "€ " and " h".
   */
  readonly prefix?: string;
  readonly suffix?: string;
  readonly decimalDigits: number;
}

export type Role = 'member' | 'broker' | 'administrator';

export interface Member {
  readonly id: string;
  readonly username: string;
  readonly name: string;
  readonly email: string;
  readonly password: string;
  readonly role: Role;
  /** The token of the shop's point of sale. */
  readonly accessClientToken?: string;
  /** Agreements that this member has accepted, by id. */
  readonly accepted: Map<string, string>;
  /** The keys of the devices that the member trusts, by id. */
  readonly trustedDevices: Map<string, string>;
  /**
   * This field and the next two can be reassigned. The others are fixed at creation, though the
   * two maps can still gain entries.
   */
  expiredPassword: boolean;
  newMessages: number;
  newNotifications: number;
}

export interface Account {
  readonly id: string;
  /**
   * Null for the system accounts, which accountsOf therefore never returns.
   */
  readonly owner: Member | null;
  readonly number: string;
  readonly type: { readonly id: string; readonly internalName: string; readonly name: string };
  readonly currency: Currency;
  readonly creditLimit: Decimal;
}

export interface Transfer {
  readonly id: string;
  readonly date: Date;
  readonly from: Account;
  readonly to: Account;
  /**
   * The initial amounts are all positive; the direction lies in from and to, and balanceOf applies
   * the sign.
   */
  readonly amount: Decimal;
  readonly description: string;
}

export interface StoredFile {
  readonly id: string;
  readonly name: string;
  readonly contentType: string;
  readonly content: Buffer;
}

export interface Agreement {
  readonly id: string;
  readonly name: string;
  readonly version: string;
  readonly content: string;
  readonly required: boolean;
}

const EURO: Currency = {
  id: '1',
  internalName: 'eur',
  name: 'Euro',
  symbol: '€',
  prefix: '€ ',
  decimalDigits: 2,
};

const HOURS: Currency = {
  id: '2',
  internalName: 'hours',
  name: 'Time hours',
  symbol: 'h',
  suffix: ' h',
  decimalDigits: 2,
};

/** A small bank in memory. Each start of the demonstration begins with the same clean data. */
export class Bank {
  readonly currencies = [EURO, HOURS];
  readonly members: Member[] = [];
  readonly accounts: Account[] = [];
  /**
   * In order of creation, not of date: a transfer from 44 days ago comes before another from 45
   * days ago.
   */
  readonly transfers: Transfer[] = [];
  readonly files: StoredFile[] = [];
  readonly agreements: Agreement[] = [];
  /**
   * Members, accounts and transfers share this counter, so their ids never coincide. The first
   * member gets "1001", and a member inserted earlier in the constructor shifts all later ids.
   */
  private lastId = 1000;

  constructor() {
    const demo = this.addMember('demo', 'Dana Demmer', 'member');
    const ben = this.addMember('ben', 'Ben Okafor', 'member');
    const shop = this.addMember('shop', 'Corner Bakery', 'member', { accessClientToken: 'shop-pos' });
    this.addMember('admin', 'Avery Stone', 'administrator');

    // The starting credits come from this account and the next, which therefore end at -1500.00
    // and -30.00. The balances in each currency add up to zero.
    const system = this.addAccount(null, EURO, 'System', '0000');
    const hoursPool = this.addAccount(null, HOURS, 'Hours pool', '0001');
    for (const [index, member] of [demo, ben, shop].entries()) {
      // The index becomes part of the number: ben has index 1, so his accounts are 1011 for euros
      // and 1012 for hours.
      const euros = this.addAccount(member, EURO, 'Main account', `10${index}1`, '250');
      const hours = this.addAccount(member, HOURS, 'Time account', `10${index}2`, '20');
      this.addTransfer(45, system, euros, '500.00', 'Welcome credit');
      this.addTransfer(44, hoursPool, hours, '10.00', 'Starting hours');
    }
    // Relies on the loop above creating the euro account before the hours account, since
    // accountsOf keeps that order.
    const [demoEuros, demoHours] = this.accountsOf(demo);
    const [benEuros, benHours] = this.accountsOf(ben);
    const [shopEuros] = this.accountsOf(shop);
    if (demoEuros && demoHours && benEuros && benHours && shopEuros) {
      const groceries = ['Bread and rolls', 'Coffee', 'Birthday cake', 'Sandwiches', 'Croissants'];
      // Gives 20 purchases, from 40 days ago to 2 days ago. For day 38, 19 % 5 = 4 picks
      // "Croissants", and 3 + 38 % 7 = 6 makes the amount 6.50.
      for (let day = 40; day > 0; day -= 2) {
        const description = groceries[(day / 2) % groceries.length] ?? '';
        this.addTransfer(day, demoEuros, shopEuros, `${3 + (day % 7)}.${day % 2 ? '25' : '50'}`, description);
      }
      this.addTransfer(12, benEuros, demoEuros, '80.00', 'My half of the concert tickets');
      this.addTransfer(5, demoHours, benHours, '1.50', 'Help with the garden fence');
      this.addTransfer(1, benHours, demoHours, '2.00', 'Piano lesson');
    }
    this.agreements.push({
      id: '1',
      name: 'Terms of use',
      version: '1',
      required: true,
      content: '<h3>Terms of use</h3><p>Members pay each other fairly and on time.</p>',
    });
    // Must follow the creation of the members, so that each starts with the agreement accepted.
    for (const member of this.members) member.accepted.set('1', '1');
    this.files.push({
      id: '1',
      name: 'a.pdf',
      contentType: 'application/pdf',
      content: Buffer.from('%PDF-1.4\n%%EOF\n'),
    });
  }

  nextId(): string {
    this.lastId += 1;
    return String(this.lastId);
  }

  findByPrincipal(principal: string): Member | null {
    // Only the input is lowercased, so user names and email addresses must be stored in lower case
    // to be found.
    const wanted = principal.trim().toLowerCase();
    return this.members.find(({ username, email }) => username === wanted || email === wanted) ?? null;
  }

  accountsOf(owner: Member): Account[] {
    return this.accounts.filter((account) => account.owner === owner);
  }

  balanceOf(account: Account): Decimal {
    // For demo's hours this gives 10.00 - 1.50 + 2.00 = 10.50. The credit limit plays no part.
    return this.transfers.reduce((balance, { from, to, amount }) => {
      if (to === account) return balance.add(amount);
      return from === account ? balance.subtract(amount) : balance;
    }, Decimal.parse('0.00'));
  }

  private addMember(
    username: string,
    name: string,
    role: Role,
    options: Pick<Member, 'accessClientToken'> = {},
  ): Member {
    // The options are spread last, so they win over defaults; their type admits only the access
    // token.
    const member: Member = {
      id: this.nextId(),
      username,
      name,
      email: `${username}@example.org`,
      password: '1234',
      role,
      accepted: new Map(),
      trustedDevices: new Map(),
      expiredPassword: false,
      newMessages: username === 'demo' ? 2 : 0,
      newNotifications: username === 'demo' ? 3 : 0,
      ...options,
    };
    this.members.push(member);
    return member;
  }

  private addAccount(
    owner: Member | null,
    currency: Currency,
    name: string,
    number: string,
    credit = '0',
  ): Account {
    // The type's id is the currency's. Both accounts without an owner have the internal name
    // "system", but their type ids differ.
    const account: Account = {
      id: this.nextId(),
      owner,
      number,
      type: { id: currency.id, internalName: owner ? `member.${currency.internalName}` : 'system', name },
      currency,
      creditLimit: Decimal.parse(credit),
    };
    this.accounts.push(account);
    return account;
  }

  private addTransfer(
    daysAgo: number,
    from: Account,
    to: Account,
    amount: string,
    description: string,
  ): void {
    // Counts back from the start of the server, so the history looks equally recent on any day.
    const date = new Date(Date.now() - daysAgo * 86_400_000);
    this.transfers.push({ id: this.nextId(), date, from, to, amount: Decimal.parse(amount), description });
  }
}
