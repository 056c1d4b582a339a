import { Actor } from '@/client/utils/store/Actor';
import { getAuth, getData } from '@/client/utils/store/currentSettings';
import { toObject } from '@/client/utils/store/values';
import { isOlderThan } from '@/rest/isOlderThan';
import type { Permissions, TokenType } from '@/rest/model/access/Permissions';
import { type MobileAppOperationEnum, type RoleEnum, TokenTypeEnum } from '@/rest/model/enums';
import { isTrue } from '@/utils/MobileUtils';

type List = readonly object[];

/** The dotted path through the permissions to a property of the wanted type, such as `banking.tickets.view`. */
type PathTo<Wanted, T> = {
  [M in keyof T & string]: NonNullable<T[M]> extends Wanted
    ? M
    : NonNullable<T[M]> extends List | boolean
      ? never
      : `${M}.${PathTo<Wanted, NonNullable<T[M]>>}`;
}[keyof T & string];

type At<T, Path extends string> = Path extends `${infer M}.${infer Rest}`
  ? At<NonNullable<T[M & keyof T]>, Rest>
  : NonNullable<T[Path & keyof T]>;

type Flag = PathTo<boolean, Permissions>;
type ListPath = PathTo<List, Permissions>;

/** Grants the operation if all properties named in `has` are true in some element of the list. */
type SomeElement = {
  [L in ListPath]: {
    readonly some: L;
    readonly has?: readonly (keyof At<Permissions, L>[number])[];
    readonly isNfcTag?: boolean;
    /** True denies the operation as soon as an element lacks a property named in `has`. */
    readonly strict?: boolean;
  };
}[ListPath];

type Rule =
  | Flag
  /** Grants if one of the rules does. They are checked in order; one whose property is missing denies at once. */
  | { readonly or: readonly Rule[] }
  /** A flag whose group may be missing from the permissions: it then counts as false, and the next rule is checked. */
  | { readonly optional: Flag }
  | { readonly filled: ListPath }
  | SomeElement
  | { readonly before: number; readonly old: Rule; readonly now: Rule }
  | { readonly allowedOperation: MobileAppOperationEnum }
  | { readonly roles: readonly RoleEnum[]; readonly rule: Rule };

const CREATES_NFC_TAGS: Rule = { some: 'tokens.user', has: ['create'], isNfcTag: true };

/**
 * The rule that grants each operation. Operations with null are never granted here: their callers decide by other data.
 */
const RULES: Readonly<Record<MobileAppOperationEnum, Rule | null>> = {
  acceptTicket: 'banking.tickets.approve',
  accountVisibilitySettings: 'banking.accountVisibilitySettings',
  activateNfcDevice: null,
  adFavorites: 'marketplace.favorites',
  adQuestions: { or: ['marketplace.mySimple.questions', 'marketplace.myWebshop.questions'] },
  adInterests: 'marketplace.interests',
  agreements: 'agreements.view',
  assignPos: {
    before: 17,
    old: { allowedOperation: 'assignPos' },
    now: { some: 'clients.my', has: ['allowedForAccessInCurrentChannel', 'activate'] },
  },
  boughtVouchers: { some: 'vouchers.vouchers', has: ['viewVouchers'] },
  buyVoucher: { some: 'vouchers.vouchers', has: ['buy'] },
  createTicket: 'banking.tickets.create',
  deactivateNfcDevice: null,
  documents: { or: [{ filled: 'documents.viewShared' }, 'documents.viewIndividual'] },
  editProfile: 'myProfile.editProfile',
  externalPayments: 'banking.externalPayments.view',
  externalPaymentCancel: 'banking.externalPayments.cancel',
  externalPaymentPerform: 'banking.externalPayments.perform',
  scheduledPayments: 'banking.scheduledPayments.view',
  formatNfc: CREATES_NFC_TAGS,
  giveReferences: 'references.give',
  giveFeedbacks: 'paymentFeedbacks.give',
  initializeNfc: CREATES_NFC_TAGS,
  makeSystemPayment: 'banking.payments.system',
  makeUserPayment: 'banking.payments.user',
  manageContacts: 'contacts.enable',
  manageOperators: 'operators.manageOperators',
  managePasswords: null,
  mapDirectory: 'users.map',
  marketplace: {
    before: 15,
    old: 'marketplace.search',
    now: { or: [{ optional: 'marketplace.userSimple.view' }, { optional: 'marketplace.userWebshop.view' }] },
  },
  myAdvertisements: {
    before: 15,
    old: 'marketplace.ownAdvertisements',
    now: 'marketplace.mySimple.enable',
  },
  notifications: 'notifications.enable',
  notificationSettings: 'notificationSettings.enable',
  paymentRequests: 'banking.paymentRequests.view',
  personalizeNfc: {
    or: [
      { filled: 'tokens.personalizeNfcTokensAsMember' },
      { some: 'tokens.user', has: ['activate'], isNfcTag: true },
    ],
  },
  personalizeNfcSelf: { some: 'tokens.my', has: ['activate'], isNfcTag: true },
  purchases: 'marketplace.userWebshop.purchase',
  readNfc: {
    roles: ['administrator', 'broker'],
    rule: { some: 'tokens.user', isNfcTag: true },
  },
  receivePayment: 'banking.payments.pos',
  receiveReferences: 'references.receive',
  receiveFeedbacks: 'paymentFeedbacks.receive',
  redeemVoucher: { some: 'vouchers.vouchers', has: ['redeem'] },
  registerUsersAsManager: 'users.registerAsAdmin',
  registerUsersAsMember: 'users.registerAsMember',
  sendInvite: 'invite.send',
  selfPayment: 'banking.payments.self',
  sendPaymentRequestToSystem: 'banking.paymentRequests.sendToSystem',
  sendPaymentRequestToUser: 'banking.paymentRequests.sendToUser',
  sendVoucher: { some: 'vouchers.vouchers', has: ['send'] },
  tickets: 'banking.tickets.view',
  topupVoucher: { some: 'vouchers.vouchers', has: ['topUp'] },
  unassignPos: {
    before: 17,
    old: { allowedOperation: 'assignPos' },
    now: { some: 'clients.my', has: ['allowedForAccessInCurrentChannel', 'unassign'] },
  },
  usersSearch: 'users.search',
  viewAccountInformation: { some: 'banking.accounts', has: ['viewStatus'], strict: true },
  viewAdvertisements: null,
  viewRedeemed: { some: 'vouchers.vouchers', has: ['viewTransactions'] },
  viewUserProfile: 'users.viewProfile',
};

/**
 * What the current user, guest or point of sale may do. Nothing is cached: each call reads the current permissions.
 */
export const MobilePermissions = {
  hasPermission(operation: MobileAppOperationEnum): boolean {
    const rule = RULES[operation];
    const permissions = getAuth()?.permissions;
    return Boolean(rule && permissions && check(rule, permissions));
  },

  hasAnyPermission(operations: readonly MobileAppOperationEnum[]): boolean {
    return operations.some(MobilePermissions.hasPermission);
  },
};

/** Servers before 4.17 send the kind of token as `physicalType`. */
export function isNfcTagToken(type: TokenType): boolean {
  return (isOlderThan(17, 0) ? type.physicalType : type.tokenType) === TokenTypeEnum.NFC_TAG;
}

/** Null when the permissions lack a property that the rule needs: no other rule is checked then. */
function check(rule: Rule, permissions: Permissions): boolean | null {
  if (typeof rule === 'string') return toGrant(find(permissions, rule));
  if ('or' in rule) {
    for (const part of rule.or) {
      const answer = check(part, permissions);
      if (answer !== false) return answer;
    }
    return false;
  }
  if ('optional' in rule) {
    const group = rule.optional.slice(0, rule.optional.lastIndexOf('.'));
    return find(permissions, group) === null ? false : check(rule.optional, permissions);
  }
  if ('filled' in rule) return toList(find(permissions, rule.filled)).length > 0;
  if ('some' in rule) return checkElements(rule, find(permissions, rule.some));
  if ('before' in rule) return check(isOlderThan(rule.before, 0) ? rule.old : rule.now, permissions);
  if ('roles' in rule) {
    const { role } = Actor.current;
    return role !== null && rule.roles.includes(role) && check(rule.rule, permissions);
  }
  return Boolean(getData()?.allowedOperations?.includes(rule.allowedOperation));
}

function checkElements(rule: SomeElement, list: unknown): boolean | null {
  if (!Array.isArray(list)) return null;
  for (const element of toList(list)) {
    const grants = (rule.has ?? []).map((member) => toGrant(find(element, member)));
    if (rule.strict && grants.includes(null)) return null;
    if (!grants.every(Boolean)) continue;
    if (!rule.isNfcTag) return true;
    const type = toObject<TokenType>(find(element, 'type'));
    if (!type) return null;
    if (isNfcTagToken(type)) return true;
  }
  return false;
}

function find(value: unknown, path: string): unknown {
  return path.split('.').reduce((group, member) => toObject(group)?.[member] ?? null, value);
}

function toGrant(value: unknown): boolean | null {
  return value === null ? null : isTrue(value);
}

function toList(value: unknown): readonly unknown[] {
  return Array.isArray(value) ? value : [];
}
