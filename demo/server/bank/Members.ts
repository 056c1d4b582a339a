import type { CustomField } from '@/rest/model/common/CustomField';
import type { GroupKind, RoleEnum, UserStatusEnum } from '@/rest/model/enums';
import type { Address } from '@/rest/model/users/Address';
import { found } from '../http/refusals';
import { compact } from '../http/Validation';
import type { Bank } from './Bank';
import type { ConfirmationMode } from './Credentials';
import type { StoredContent } from './FileStore';
import { getByKey } from './search';

export interface MemberGroup {
  readonly id: string;
  readonly internalName: string;
  readonly name: string;
  readonly kind: GroupKind;
}

export interface MemberPhone {
  readonly id: string;
  readonly kind: 'mobile' | 'landLine';
  name: string;
  number: string;
  extension?: string;
  verified: boolean;
  /** Whether the number is hidden from other members. */
  hidden?: boolean;
  enabledForSms?: boolean;
}

export interface MemberAddress extends Address {
  readonly id: string;
  hidden?: boolean;
}

/** Anybody who can log in. Data that only one feature uses are kept in that feature's state. */
export interface Member {
  readonly id: string;
  readonly role: RoleEnum;
  username: string;
  name: string;
  email: string;
  password: string;
  status: UserStatusEnum;
  group: MemberGroup;
  registered: Date;
  /** The shop that an operator works for. */
  readonly employer?: Member;
  broker?: Member;
  /** Lists show the first image. */
  images: StoredContent[];
  addresses: MemberAddress[];
  phones: MemberPhone[];
  customValues: Record<string, string>;
  confirmation: ConfirmationMode;
  expiredPassword: boolean;
  /** The language that the member chose. */
  locale?: string;
  /** The keys of the devices that the member trusts, by id. */
  readonly trustedDevices: Map<string, string>;
  /** The member's device PINs, each with its salt in front, by the random login name that belongs to the PIN. */
  readonly devicePins: Map<string, string>;
}

export type NewMember = Pick<Member, 'username' | 'name' | 'group'> & Partial<Omit<Member, 'id'>>;

export class Members {
  readonly all: Member[] = [];
  readonly groups: MemberGroup[] = [];
  /** The custom fields of profiles. */
  readonly fields: CustomField[] = [];
  /** Features add functions here, so that `find` also accepts keys that only they know, such as that of a card. */
  readonly locators: ((key: string) => Member | null | undefined)[] = [];

  constructor(private readonly bank: Bank) {}

  /** Adds a member without accounts: `Ledger.openAccounts` opens them. */
  add(given: NewMember): Member {
    const member: Member = {
      id: this.bank.nextId(),
      role: 'member',
      email: `${given.username}@example.org`,
      password: '1234',
      status: 'active',
      registered: new Date(),
      images: [],
      addresses: [],
      phones: [],
      customValues: {},
      confirmation: 'none',
      expiredPassword: false,
      trustedDevices: new Map(),
      devicePins: new Map(),
      ...given,
    };
    this.all.push(member);
    return member;
  }

  /** The members whom others can find and pay. */
  listed(): Member[] {
    return this.all.filter(
      ({ role, status }) => status === 'active' && (role === 'member' || role === 'broker'),
    );
  }

  /**
   * Finds a member by id, login name, mail address, mobile phone or account number. The key may begin with its type
   * ("email:…").
   */
  find(key: string | null | undefined): Member | null {
    if (!key) return null;
    for (const locate of this.locators) {
      const member = locate(key);
      if (member) return member;
    }
    // An apostrophe before a number marks that it isn't an id.
    const value = key.replace(/^(\w+:|\*:)?'?/, '');
    return this.all.find(({ id }) => id === key || `id:${id}` === key) ?? this.findByPrincipal(value);
  }

  /** Like `find`, but throws a 404 when nobody is found. */
  get(key: string | null | undefined): Member {
    return found(this.find(key), 'User');
  }

  /** Finds a member by login name, mail address, mobile phone or account number. */
  findByPrincipal(principal: string): Member | null {
    const wanted = principal.trim().toLowerCase();
    if (wanted === '') return null;

    const isNamed = ({ username, email, phones }: Member) =>
      username.toLowerCase() === wanted ||
      email.toLowerCase() === wanted ||
      phones.some(({ kind, number }) => kind === 'mobile' && compact(number) === compact(wanted));
    return (
      this.all.find(isNamed) ??
      this.bank.ledger.accounts.find(({ number }) => number.toLowerCase() === wanted)?.owner ??
      null
    );
  }

  group(key: string | null | undefined): MemberGroup {
    return getByKey(this.groups, key, 'Group');
  }

  /** The groups that members can search and write to: all but the administrators'. */
  listedGroups(): MemberGroup[] {
    return this.groups.filter(({ kind }) => kind !== 'adminGroup');
  }

  operatorsOf(member: Member): Member[] {
    return this.all.filter(({ employer }) => employer === member);
  }
}
