/*
 * Builds the home menu as one flat list in a fixed order. The helpers choose the app's own entries
 * by permission, kind of user and point-of-sale mode, and `createMenuEntries` joins them with the
 * entries made from the server's data. Where an entry doesn't apply, a helper leaves false, null
 * or undefined in its place, and `present` takes these out at the end. Permissions and
 * configuration are read anew on each call, so a menu built earlier doesn't follow later changes.
 */
import { HomePageAction } from '@/client/ui/HomePageAction';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { MenuAction } from '@/client/widgets/buttons/MenuAction';
import { type Optional, present } from '@/client/widgets/core/parts';
import type { UserData } from '@/rest/model/common/MobileData';
import { type MobileAppOperationEnum, UserMenuEnum } from '@/rest/model/enums';
import { personalizeForUser } from '../cards/chosenUsers';
import { getVoucherActions } from '../vouchers/getVoucherActions';
import { createPageEntry, createSectionEntries } from './serverEntries';

/**
 * Besides an action this admits the empty values that a failed condition leaves, so that an entry
 * can be written as `condition && link(...)`.
 */
type Entry = Optional<MenuAction>;

const link = HomePageAction.createMenuLink;
/** Whether the user has at least one of the permissions. */
const may = (...operations: MobileAppOperationEnum[]) => MobilePermissions.hasAnyPermission(operations);

/** The menu of all that the user or the point of sale may do, with the entries that the server adds to each section. */
export function createMenuEntries(data: UserData): MenuAction[] {
  const isPos = Configuration.isPosMode();
  // The order here is the order of the menu: in each section the app's own entries come before the
  // server's. A point of sale loses the app's marketplace entries but still gets those that the
  // server puts in that section.
  return present([
    ...banking(isPos),
    ...createSectionEntries(data, UserMenuEnum.BANKING),
    ...(isPos ? [] : marketplace()),
    ...createSectionEntries(data, UserMenuEnum.MARKETPLACE),
    ...community(data, isPos),
    ...(LoggedUser.isAdministrator() ? [] : vouchers()),
    ...createSectionEntries(data, UserMenuEnum.COMMUNITY),
    may('sendInvite') && link('SEND_INVITE', 'SEND_INVITE'),
    ...personal(data, isPos),
    ...(data.pages ?? []).map(createPageEntry),
    ...createSectionEntries(data, UserMenuEnum.PERSONAL),
    ...createSectionEntries(data, null),
    isPos && link('POS_INFORMATION', 'POS_INFORMATION'),
  ]);
}

function banking(isPos: boolean): Entry[] {
  // Scheduled payments need this permission as well as their own: with `scheduledPayments` alone
  // the entry is left out.
  const seesAccounts = may('viewAccountInformation');
  return [
    seesAccounts && accounts(isPos),
    seesAccounts && may('scheduledPayments') && link('SCHEDULED_PAYMENTS', 'SCHEDULED_PAYMENTS'),
    may('makeSystemPayment', 'makeUserPayment') && link('PAYMENT', 'PAYMENTS'),
    may('receivePayment') && link('RECEIVE_PAYMENT', 'RECEIVE_PAYMENT'),
    may('externalPayments', 'externalPaymentPerform') && link('EXTERNAL_PAYMENTS', 'EXTERNAL_PAYMENTS'),
    may('paymentRequests', 'sendPaymentRequestToSystem', 'sendPaymentRequestToUser') &&
      link('PAYMENT_REQUESTS', may('paymentRequests') ? 'PAYMENT_REQUESTS' : 'SEND_PAYMENT_REQUEST'),
    may('tickets') && link('TICKETS', 'TICKETS'),
    may('createTicket') && link('RECEIVE_QR_PAYMENT', 'CREATE_TICKET'),
  ];
}

/**
 * Looks at the first two accounts only, which is enough to tell one from several. With exactly
 * one, the entry leads straight to its details; with none, two or more, it leads to the list.
 */
function accounts(isPos: boolean): Entry {
  if (isPos) return link('TRANSACTIONS', 'TRANSACTIONS');
  const [account, another] = Configuration.accounts ?? [];
  return account && !another
    ? link('ACCOUNT', 'ACCOUNT_DETAILS', { typeId: account.type?.id })
    : link('ACCOUNTS', 'ACCOUNTS');
}

function marketplace(): Entry[] {
  return [
    may('marketplace') && link('MARKETPLACE', 'BROWSE_AD_CATEGORIES'),
    may('purchases') && link('MY_PURCHASES', 'MY_PURCHASES'),
    may('adInterests') && link('AD_INTERESTS', 'AD_INTERESTS'),
    may('myAdvertisements') && link('MY_ADVERTISEMENTS', 'MY_ADVERTISEMENTS'),
    may('adQuestions') && link('AD_QUESTIONS', 'AD_QUESTIONS'),
  ];
}

function community({ hideUsersSearchMenu }: UserData, isPos: boolean): Entry[] {
  // `cards()` comes last in its condition because calling it can have an effect beyond returning
  // an entry. At a point of sale it is reached only with `personalizeNfc`, so a till that may
  // merely read cards gets no entry.
  return [
    may('manageContacts') && link('CONTACTS', 'CONTACT_SEARCH'),
    may('usersSearch') &&
      Actor.current.kind === 'member' &&
      !hideUsersSearchMenu &&
      link('SEARCH_USERS', 'USER_SEARCH'),
    may('mapDirectory') && !isPos && link('DIRECTORY', 'DIRECTORY'),
    registration(),
    Configuration.isNfcSupported() && (!isPos || may('personalizeNfc')) && cards(),
  ];
}

function registration(): Entry {
  const asManager = may('registerUsersAsManager');
  const asMember = may('registerUsersAsMember');
  // With both permissions the user first picks the type of registration. With one, that step is
  // skipped and `asMember` tells which it is: a user who may only register as manager gets
  // `asMember: false`.
  if (asManager && asMember) return link('REGISTER_USER', 'REGISTER_TYPE_SELECT', { asMember: false });
  return (asManager || asMember) && link('REGISTER_USER', 'USER_INITIAL_GROUP_SELECT', { asMember });
}

/** Opens the menu of cards. Users who may only personalise cards get directly to the page for that. */
function cards(): Entry {
  if (may('readNfc', 'formatNfc', 'initializeNfc')) return link('CARD_MANAGEMENT', 'CARD_MANAGEMENT');
  if (!may('personalizeNfc', 'personalizeNfcSelf')) return null;
  // This runs while the menu is being built, not when the entry is tapped.
  personalizeForUser.withdraw();
  return link('CARD_MANAGEMENT', 'PERSONALIZE_FOR_USER');
}

function vouchers(): Entry[] {
  // Two or more voucher actions share one entry that opens the voucher menu, a single one becomes
  // the entry itself, and none leaves undefined. Redeeming is checked separately, so it can appear
  // without any of them.
  const [first, another] = getVoucherActions();
  return [
    another
      ? link('VOUCHERS', 'VOUCHERS')
      : first && HomePageAction.createMenuAction(first.action, first.opens),
    may('redeemVoucher') && link('REDEEM_VOUCHER', 'REDEEM_VOUCHER'),
  ];
}

function personal(data: UserData, isPos: boolean): Entry[] {
  return [
    !isPos && link('VIEW_PROFILE', 'MY_PROFILE'),
    !isPos && may('editProfile') && link('EDIT_PROFILE', 'EDIT_USER'),
    may('documents') && link('DOCUMENTS', 'DOCUMENTS'),
    may('receiveReferences', 'giveReferences') && link('REFERENCES', 'REFERENCES_SEARCH'),
    may('giveFeedbacks', 'receiveFeedbacks') &&
      link('FEEDBACKS', may('giveFeedbacks') ? 'FEEDBACKS' : 'FEEDBACKS_SEARCH'),
    may('agreements') && link('AGREEMENTS', 'USER_AGREEMENTS'),
    identification(data),
  ];
}

/**
 * A missing list counts as empty and gives no entry. With one identification, the entry opens its
 * QR code directly, handing over its value and type; with two or more, it opens the page that
 * lists them.
 */
function identification({ principalsAllowingQRCode: [first, another] = [] }: UserData): Entry {
  if (!first) return null;
  if (another) return link('SHOW_QR_CODE', 'USER_IDENTIFICATIONS');
  const parameters = {
    tokenValue: first.value,
    tokenTypeId: EntityHelper.getIdentifier(first.type),
  };
  return link('SHOW_QR_CODE', 'VIEW_USER_IDENTIFICATION', parameters);
}
