/*
 * Checks which entries createMenuEntries offers for given permissions, roles and server data, in
 * which order, and which page each entry opens. getMenu sets up the situation, builds the menu,
 * taps every entry and returns one text for each. The navigation is replaced by a spy that only
 * notes the target in a shared variable, so nothing is really opened. The table covers single
 * permissions, and the tests after it cover whole menus.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { openShell } from '@/client/ui/testing/openShell';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Account } from '@/rest/model/banking/Account';
import type { UserData } from '@/rest/model/common/MobileData';
import { MobileAppOperationEnum } from '@/rest/model/enums';
import { createMenuEntries } from './createMenuEntries';

/**
 * Whatever is left out means a member with empty data, no loaded accounts and a device that
 * supports NFC.
 */
interface Situation {
  readonly as?: 'administrator' | 'point of sale';
  readonly data?: UserData;
  readonly accounts?: readonly Account[];
  readonly hasNfc?: boolean;
}

const EVERYTHING = Object.values(MobileAppOperationEnum);
/**
 * The spy writes this during a tap and getMenu reads it right after, so an entry has to open its
 * page synchronously to be seen.
 */
let opened = '';

beforeEach(() => {
  const { navigation } = openShell();
  Configuration.resetAll();
  vi.spyOn(navigation, 'openWithParameters').mockImplementation((anchor, parameters) => {
    // Without parameters the trim removes the trailing space: 'ACCOUNTS ' becomes 'ACCOUNTS'.
    opened = `${anchor} ${parameters?.toQueryString() ?? ''}`.trim();
  });
});

/** Each menu entry as a text: its own style name, and the page that a tap on the entry opens. */
function getMenu(
  rights: readonly string[],
  { as, data = {}, accounts, hasNfc = true }: Situation = {},
): string[] {
  // A point of sale is set by its mode and gets no session data here, while the other two differ
  // only in the role.
  if (as === 'point of sale') Configuration.setPosMode(true);
  else Session.data = { user: { id: '7' }, role: as ?? 'member' };
  Configuration.setData({ tesmarVersion: '4.17', ...data });
  Configuration.accounts = accounts ?? null;
  vi.spyOn(Configuration, 'isNfcSupported').mockReturnValue(hasNfc);
  // Permissions come from the given list alone, so the permissions inside the session or the user
  // data have no say in hasPermission.
  vi.spyOn(MobilePermissions, 'hasPermission').mockImplementation((right) => rights.includes(right));
  return createMenuEntries(data).map(({ element, button }) => {
    button.element.click();
    // The own style name is expected as the second class of the element, at index 1.
    return `${element.classList[1]} ${opened}`;
  });
}

/**
 * Cuts the prefix 'ha-' and everything from the first space on. 'ha-accounts ACCOUNTS' becomes
 * 'accounts', while 'rt-notes RECORD_MY_TILED recordTypeId=notes' keeps its prefix and becomes
 * 'rt-notes'.
 */
const stylesOf = (menu: readonly string[]) => menu.map((entry) => entry.replace(/^ha-| .*/g, '')).join(' ');
const card = { value: 'a1', type: { internalName: 'card' } };

// biome-ignore format: a table
it.each<[rights: string, entry: string | null, situation?: Situation]>([
  ['viewAccountInformation', 'ha-account ACCOUNT_DETAILS typeId=3', { accounts: [{ type: { id: '3' } }] }],
  ['viewAccountInformation', 'ha-accounts ACCOUNTS', { accounts: [{}, {}] }],
  ['scheduledPayments', null],
  ['makeSystemPayment', 'ha-payment PAYMENTS'],
  ['externalPaymentPerform', 'ha-externalPayments EXTERNAL_PAYMENTS'],
  ['sendPaymentRequestToUser', 'ha-paymentRequests SEND_PAYMENT_REQUEST'],
  ['sendPaymentRequestToUser paymentRequests', 'ha-paymentRequests PAYMENT_REQUESTS'],
  ['usersSearch', null, { data: { hideUsersSearchMenu: true } }],
  ['registerUsersAsMember', 'ha-registerUser USER_INITIAL_GROUP_SELECT asMember=true'],
  ['registerUsersAsManager', 'ha-registerUser USER_INITIAL_GROUP_SELECT asMember=false'],
  ['registerUsersAsManager registerUsersAsMember', 'ha-registerUser REGISTER_TYPE_SELECT asMember=false'],
  ['personalizeNfcSelf', 'ha-cardManagement PERSONALIZE_FOR_USER'],
  ['personalizeNfcSelf readNfc', 'ha-cardManagement CARD_MANAGEMENT'],
  ['personalizeNfcSelf', null, { hasNfc: false }],
  ['personalizeNfcSelf', null, { as: 'point of sale' }],
  ['personalizeNfc', 'ha-cardManagement PERSONALIZE_FOR_USER', { as: 'point of sale' }],
  ['sendVoucher', 'ha-sendVoucher VOUCHER_TYPE_SELECT send=true'],
  ['sendVoucher topupVoucher', 'ha-vouchers VOUCHERS'],
  ['sendVoucher topupVoucher', 'ha-topupVoucher TOPUP_VOUCHER', { as: 'point of sale' }],
  ['sendVoucher redeemVoucher', null, { as: 'administrator' }],
  ['receiveFeedbacks', 'ha-feedbacks FEEDBACKS_SEARCH'],
  ['receiveFeedbacks giveFeedbacks', 'ha-feedbacks FEEDBACKS'],
  ['', 'ha-showQrCode VIEW_USER_IDENTIFICATION tokenValue=a1&tokenTypeId=card', { data: { principalsAllowingQRCode: [card] } }],
  ['', 'ha-showQrCode USER_IDENTIFICATIONS', { data: { principalsAllowingQRCode: [card, card] } }],
])('with the permissions "%s" offers %s', (rights, entry, situation) => {
  // The profile and the information on the point of sale appear without any permission, so they
  // are taken out before comparing. The rest must match exactly, so a row also fails on an
  // additional entry. An empty text splits into one empty string, which matches no permission.
  const menu = getMenu(rights.split(' '), situation).filter((one) => !/viewProfile|posInformation/.test(one));
  expect(menu).toEqual(entry ? [entry] : []);
});

/**
 * Defaults for the operations below. They are spread first, so an operation can override them, as
 * 'both' does with its scope.
 */
const operation = { scope: 'user', resultType: 'plainText' } as const;
/**
 * Each item stands for one case. 'both' names two menus and is expected in two places, 'ofRecord'
 * belongs to a record and is expected nowhere, and 'loose' and 'tour' name no menu and come near
 * the end. 'saved' has a record already and 'new' has none, which leads to different pages.
 */
const ADDED: UserData = {
  auth: {
    permissions: {
      records: {
        user: [
          { type: { id: 'loose', layout: 'list' } },
          { type: { id: 'notes', layout: 'tiled', userMenu: 'banking' } },
          {
            type: { id: 'saved', layout: 'single', useViewPage: true, userMenu: 'personal' },
            singleRecordId: '5',
          },
          { type: { id: 'new', layout: 'single', useViewPage: true, userMenu: 'personal' } },
        ],
        system: [{ type: { id: 'log', layout: 'list', userMenu: 'banking' } }],
      },
    },
  },
  operations: [
    { ...operation, id: 'both', userMenu: 'banking', adminMenu: 'userManagement', scope: 'system' },
    { ...operation, id: 'ofRecord', scope: 'record' },
    { ...operation, id: 'vote', userMenu: 'community' },
  ],
  wizards: [{ id: 'sell', userMenu: 'marketplace' }, { id: 'tour' }],
  pages: [{ id: '9', internalName: 'about' }],
};

it('puts the entries that the server adds into their sections', () => {
  expect(stylesOf(getMenu(EVERYTHING, { data: ADDED }))).toBe(
    'accounts scheduledPayments payment receivePayment externalPayments paymentRequests tickets receiveQrPayment ' +
      'rt-notes op-both marketplace myPurchases adInterests myAdvertisements adQuestions wz-sell contacts searchUsers ' +
      'directory registerUser cardManagement vouchers redeemVoucher op-vote sendInvite viewProfile editProfile documents ' +
      'references feedbacks agreements mp-about rt-saved rt-new rt-loose op-both wz-tour',
  );
});

it('opens the pages of the entries that the server adds, and shows an administrator the records of the system', () => {
  // Without any permission only the profile and the server's entries are left. The record type
  // 'loose' of the user gives way to 'log' of the system, and the scope 'system' is passed on in
  // capitals. 'saved' opens RECORD_VIEW with id=5, 'new' opens RECORD_DETAILS without an id.
  expect(getMenu([], { as: 'administrator', data: ADDED })).toEqual([
    'rt-notes RECORD_MY_TILED recordTypeId=notes',
    'op-both RUN_CUSTOM_OPERATION id=both&scope=SYSTEM',
    'wz-sell RUN_CUSTOM_WIZARD id=sell',
    'op-vote RUN_CUSTOM_OPERATION id=vote&scope=USER',
    'ha-viewProfile MY_PROFILE',
    'mp-about CUSTOM_CONTENT id=9',
    'rt-saved RECORD_VIEW recordTypeId=saved&id=5&userId=self',
    'rt-new RECORD_DETAILS recordTypeId=new&userId=self',
    'rt-log RECORD_SYSTEM_SEARCH recordTypeId=log',
    'op-both RUN_CUSTOM_OPERATION id=both&scope=SYSTEM',
    'wz-tour RUN_CUSTOM_WIZARD id=tour',
  ]);
});

it('offers a point of sale nothing personal', () => {
  // Even with every permission, the marketplace, the user search and the profile are missing.
  // 'transactions' stands where a member has 'accounts', and 'posInformation' closes the menu.
  expect(stylesOf(getMenu(EVERYTHING, { as: 'point of sale' }))).toBe(
    'transactions scheduledPayments payment receivePayment externalPayments paymentRequests tickets receiveQrPayment ' +
      'contacts registerUser cardManagement vouchers redeemVoucher sendInvite documents references feedbacks agreements ' +
      'posInformation',
  );
});
