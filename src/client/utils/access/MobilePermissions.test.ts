/*
 * Checks how the permission rules turn the server's JSON into a yes or no, for a current server,
 * an older one and no permissions at all. The permissions come from the guest's data or from the
 * session, and the server version selects between old and new rules. Permissions are read anew at
 * each call, so a test can change version or role and ask again.
 */
import { beforeEach, expect, test } from 'vitest';
import { Session } from '@/client/model/Session';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { getLocalStorage } from '@/host/storage';
import type { MobileAppOperationEnum } from '@/rest/model/enums';
import type { JsonObject } from '@/rest/model/json/JsonHelper';
import { restSettings } from '@/rest/restHooks';
import { MobilePermissions } from './MobilePermissions';

let version = '4.17';
// The function reads the variable at each call, so assigning `version` is enough to switch
// servers.
restSettings.getServerVersion = () => version;

beforeEach(() => {
  Object.assign(host, { getLocalStorage });
  version = '4.17';
  Session.data = null;
});

const nfc = { type: { tokenType: 'nfcTag' } };
const card = { type: { tokenType: 'swipe' } };

// A false answer lets the next rule or list element be tried, but a missing property can deny at
// once. For `formatNfc`, `{}` lacks `create` and is skipped, so the tag after it grants; `{
// create: true }` passes that check but has no `type`, which ends the search.
// `viewAccountInformation` is strict: an element without `viewStatus` denies, while one with false
// is skipped.
test.each<[MobileAppOperationEnum, JsonObject, boolean]>([
  ['acceptTicket', { banking: { tickets: { approve: 'TRUE' } } }, true],
  ['acceptTicket', { banking: { tickets: { approve: 'yes' } } }, false],
  ['acceptTicket', { banking: {} }, false],
  ['managePasswords', { passwords: [{ change: true }] }, false],
  // `questions` in `mySimple` or in `myWebshop` is enough. But if `mySimple` is missing, `myWebshop` isn't checked.
  ['adQuestions', { marketplace: { myWebshop: { questions: true } } }, false],
  ['adQuestions', { marketplace: { mySimple: { questions: false }, myWebshop: { questions: true } } }, true],
  // For `marketplace`, `userWebshop` is checked even if `userSimple` is missing, but not if `userSimple` lacks `view`.
  ['marketplace', { marketplace: { userWebshop: { view: true } } }, true],
  ['marketplace', { marketplace: { userSimple: {}, userWebshop: { view: true } } }, false],
  ['documents', { documents: { viewShared: [{}] } }, true],
  ['documents', { documents: { viewShared: [] } }, false],
  ['documents', { documents: { viewIndividual: true } }, true],
  ['personalizeNfc', { tokens: { user: [{ ...nfc, activate: true }] } }, true],
  [
    'formatNfc',
    {
      tokens: {
        user: [
          { ...card, create: true },
          { ...nfc, create: true },
        ],
      },
    },
    true,
  ],
  ['formatNfc', { tokens: { user: [{ ...card, create: true }, nfc] } }, false],
  ['formatNfc', { tokens: { user: [{ create: true }, { ...nfc, create: true }] } }, false],
  ['formatNfc', { tokens: { user: [{}, { ...nfc, create: true }] } }, true],
  ['redeemVoucher', { vouchers: { vouchers: [{}, { redeem: true }] } }, true],
  ['redeemVoucher', { vouchers: { vouchers: [] } }, false],
  ['viewAccountInformation', { banking: { accounts: [{ viewStatus: false }, { viewStatus: true }] } }, true],
  ['viewAccountInformation', { banking: { accounts: [{}, { viewStatus: true }] } }, false],
  ['assignPos', { clients: { my: [{ allowedForAccessInCurrentChannel: true, activate: true }] } }, true],
  ['assignPos', { clients: { my: [{ activate: true }] } }, false],
])('%s with %j: %s', (operation, permissions, granted) => {
  Configuration.setGuestAuth({ permissions });
  expect(MobilePermissions.hasPermission(operation)).toBe(granted);
  // `viewAdvertisements` has no rule and is never granted, so the result depends on the other
  // operation alone.
  expect(MobilePermissions.hasAnyPermission(['viewAdvertisements', operation])).toBe(granted);
});

test('reads the permissions of older servers', () => {
  // 4.14 lies below both limits in the rules, 15 and 17, so each rule with an `old` part uses it.
  version = '4.14';
  Session.data = {
    user: { id: '7' },
    role: 'broker',
    permissions: {
      marketplace: { search: true, ownAdvertisements: true },
      tokens: { user: [{ type: { physicalType: 'nfcTag' } }] },
    },
  };
  // This one entry grants both `assignPos` and `unassignPos`, because their old rules look for the
  // same operation.
  Configuration.setMobileData({ allowedOperations: ['assignPos'] }, 'userData');
  for (const operation of [
    'marketplace',
    'myAdvertisements',
    'readNfc',
    'assignPos',
    'unassignPos',
  ] as const) {
    // Comparing pairs makes a failure name the operation.
    expect([operation, MobilePermissions.hasPermission(operation)]).toEqual([operation, true]);
  }
  // The token stays in the permissions: only the role now denies `readNfc`.
  Session.data = { ...Session.data, role: 'member' };
  expect(MobilePermissions.hasPermission('readNfc')).toBe(false);
});

test('grants nothing without a user or a guest', () => {
  Configuration.setGuestAuth(null);
  expect(MobilePermissions.hasPermission('usersSearch')).toBe(false);
});
