/*
 * Compares what the compatibility functions return for servers before and after a change of
 * version. The tables go through checkRows, which reads a value with an unknown version, just
 * before the change, at the change and at 4.99. A row passes a function instead of a value,
 * because the result must be computed after `version` is set, which the hook in restSettings then
 * returns. Test data often hold the properties of older and newer servers side by side with
 * different values, so that the result tells which one was read.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { Parameters } from '@/client/model/Parameters';
import { Session } from '@/client/model/Session';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import { getLocalStorage } from '@/host/storage';
import type { CustomOperation } from '@/rest/model/operations/CustomOperation';
import { restSettings } from '@/rest/restHooks';
import * as banking from './banking';
import * as customFields from './customFields';
import * as home from './home';
import * as marketplace from './marketplace';
import * as operations from './operations';
import * as passwords from './passwords';
import * as tokens from './tokens';
import * as users from './users';
import * as vouchers from './vouchers';

/** What `read` returns with servers before the version `since`, and with that version and newer ones. */
type Row = [since: string, read: () => unknown, older: unknown, newer: unknown];

let version: string | null = null;
restSettings.getServerVersion = () => version;

// Runs before each row of a table as well, since each is a test of its own, so a session that one
// row sets doesn't reach the next.
beforeEach(() => {
  Object.assign(host, { getLocalStorage });
  Session.data = null;
  Configuration.setGuestAuth(null);
});

/**
 * Gives a version just below `since`: 4.12.1 becomes 4.12.0, and 4.17, whose missing patch counts
 * as 0, becomes 4.16.9.
 */
function versionBefore(since: string): string {
  const [minor = 0, patch = 0] = since.split('.').slice(1).map(Number);
  return patch > 0 ? `4.${minor}.${patch - 1}` : `4.${minor - 1}.9`;
}

/**
 * Registers one test per row, so it must be called while a `describe` block is being set up. A
 * row's `read` runs four times and must not depend on earlier runs: rows whose function changes
 * its argument therefore create that argument inside `read`.
 */
function checkRows(rows: readonly Row[]): void {
  test.each(rows)('%s: %s', (since, read, older, newer) => {
    const readAt = (at: string | null) => {
      version = at;
      return read();
    };
    expect([null, versionBefore(since)].map(readAt)).toEqual([older, older]);
    expect([since, '4.99'].map(readAt)).toEqual([newer, newer]);
  });
}

const ann = { id: '1' };
const bob = { id: '2' };

describe('banking', () => {
  // Before 4.13 the account is put together from `fromUser`, `fromKind` and one end of `type`;
  // since then `from` is returned. With the same second argument, the older account has type `t`
  // for a payment request but `f` for a payment, so the kind decides which end is used.
  const request = {
    kind: 'paymentRequest',
    fromUser: ann,
    fromKind: 'user',
    type: { from: { id: 'f' }, to: { id: 't' } },
    from: { id: 'a' },
  } as const;
  const oldAccount = { user: ann, kind: 'user' };

  // The rate is compared as text, so a missing one shows as the text `null`. In the rows of
  // isPaymentRequestKind, an amount of -0.01 is enough before 4.13 to make an entry of kind
  // `payment` count as a request; since then the kind `paymentRequest` counts, and neither the
  // ticket nor the negative amount does.
  checkRows([
    ['4.17', () => String(banking.getARate({ ARate: '1.50' })), '1.50', 'null'],
    ['4.17', () => banking.getMaturityPolicy({ maturityPolicy: 'zero' }), 'zero', null],
    [
      '4.17',
      () => banking.isLimitedAwaitingAuthorization({ limitedAwaitingAuthorization: true }),
      true,
      false,
    ],
    [
      '4.11',
      () =>
        banking.getDescriptionAvailability({
          requiresDescription: true,
          descriptionAvailability: 'disabled',
        }),
      'required',
      'disabled',
    ],
    ['4.11', () => banking.getDescriptionAvailability({}), 'optional', null],
    ['4.14', () => banking.isScheduledRequest({ scheduled: true, scheduling: 'direct' }), true, false],
    ['4.12', () => banking.canAccept({ authorize: true }), true, false],
    [
      '4.13',
      () => banking.getTransactionAccount(request, true),
      { ...oldAccount, type: { id: 't' } },
      { id: 'a' },
    ],
    [
      '4.13',
      () => banking.getTransactionAccount({ ...request, kind: 'payment' }, true),
      { ...oldAccount, type: { id: 'f' } },
      { id: 'a' },
    ],
    ['4.13', () => banking.isPaymentRequestKind({ kind: 'ticket' }, null), true, false],
    ['4.13', () => banking.isPaymentRequestKind({ kind: 'payment' }, { amount: '-0.01' }), true, false],
    ['4.13', () => banking.isPaymentRequestKind({ kind: 'paymentRequest' }, null), false, true],
    ['4.13', () => banking.getRelatedUser({ relatedUser: ann, related: { user: bob } }), ann, bob],
    [
      '4.12',
      () => {
        Configuration.setDeviceActivation({ device: { id: 'd' } });
        return home.canScanQr();
      },
      true,
      false,
    ],
  ]);

  test("a ticket without an address of its own is paid at the server's address", () => {
    Configuration.setMobileData({ rootUrl: 'https://bank/' }, 'guestData');
    version = '4.14';
    expect(banking.getTicketUrl('https://pay/7', '7')).toBe('https://pay/7');
    // An address of blanks counts as missing, and is replaced by one built from `rootUrl` and the
    // ticket's number.
    expect(banking.getTicketUrl(' ', '7')).toBe('https://bank/pay/7');
    version = '4.12';
    expect(banking.getTicketUrl('https://pay/7', '7')).toBe('https://bank/pay/7');
  });
});

describe('vouchers', () => {
  const payment = { id: 'p' };
  const singleRedeem = { date: '2024-05-06T00:00:00', user: bob };
  // Holds what a redeem consists of before 4.15. Its year, 2023, differs from the 2024 in
  // `singleRedeem`, so the first four characters of the result show which date was taken.
  const redeemed = { amount: '5', redeem: payment, redeemer: ann, redeemDate: '2023-01-02T00:00:00' };
  const changed = <T extends object>(body: T, change: (body: T) => void) => {
    change(body);
    return body;
  };
  // Puts a menu entry into one line of action, anchor and query. Without parameters the query is
  // empty, which is why some expected lines end with a space.
  const describeMenu = (...entries: vouchers.VoucherMenuEntry[]) =>
    entries.map(({ action, opens: { anchor, parameters } }) =>
      [action, anchor, Parameters.of(parameters).toQueryString()].join(' '),
    );

  // Of the kinds `redeem` and `topUp`, just the first fits into `kind` before 4.16, and an empty
  // list removes a `kind` set earlier. The newer form leaves that `kind` alone and sets an empty
  // `kinds`. A voucher without the older redeem properties gives its `singleRedeem` with either
  // version.
  checkRows([
    ['4.11', () => vouchers.canBuyMultiple({}), true, false],
    ['4.15', () => vouchers.getVoucherTitle({ name: 'a', voucherTitle: 'b' }), 'a', 'b'],
    ['4.15', () => String(vouchers.getVoucherBalance({ remainingAmount: '1', balance: '2' })), '1', '2'],
    ['4.15', () => vouchers.getConfirmationPasswordInput({ confirmationPasswordInput: ann }), ann, null],
    [
      '4.15',
      () => vouchers.getPaymentCustomFields({ customFields: [ann], paymentCustomFields: [bob] }),
      [ann],
      [bob],
    ],
    [
      '4.15',
      () => changed({}, (body) => vouchers.setPaymentCustomValues(body, { a: 'b' })),
      { customValues: { a: 'b' } },
      { paymentCustomValues: { a: 'b' } },
    ],
    [
      '4.15',
      () => vouchers.getSingleRedeem({ ...redeemed, singleRedeem }),
      { amount: '5', user: ann, date: redeemed.redeemDate, payment },
      singleRedeem,
    ],
    ['4.15', () => vouchers.getSingleRedeem({ singleRedeem }), singleRedeem, singleRedeem],
    ['4.15', () => String(vouchers.getRedeemDate({ ...redeemed, singleRedeem })).slice(0, 4), '2023', '2024'],
    ['4.17', () => vouchers.allowsPartialRedeems({ type: { allowPartialRedeems: true } }), true, false],
    [
      '4.16',
      () => changed({}, (query) => vouchers.setVoucherTransactionKinds(query, ['redeem', 'topUp'])),
      { kind: 'redeem' },
      { kinds: ['redeem', 'topUp'] },
    ],
    [
      '4.16',
      () => changed({ kind: 'redeem' } as const, (q) => vouchers.setVoucherTransactionKinds(q, [])),
      {},
      { kind: 'redeem', kinds: [] },
    ],
    [
      '4.15',
      () => describeMenu(...vouchers.createVoucherListActions()),
      ['VIEW_OPEN VOUCHER_SEARCH voucherStatus=OPEN', 'VIEW_REDEEMED VOUCHER_SEARCH voucherStatus=REDEEMED'],
      ['VIEW_VOUCHERS VOUCHER_SEARCH '],
    ],
    [
      '4.15',
      () => describeMenu(vouchers.createRedeemsAction()),
      ['VOUCHER_REDEEMS VOUCHER_SEARCH voucherRelation=REDEEMED'],
      ['VOUCHER_REDEEMS VOUCHER_USER_TRANSACTION_SEARCH '],
    ],
  ]);
});

describe('users', () => {
  const fields = { fieldsInSearch: ['a'], fieldsInBasicSearch: ['b'], fieldsInAdvancedSearch: ['c'] };
  // Before 4.16 `validateSms` makes this a step that verifies the phone; since then the field with
  // `requireVerification` counts, which makes it one that verifies the e-mail address.
  const emailStep = {
    step: { validateSms: true, fields: [{ basicProfileField: 'email', requireVerification: true }] },
  } as const;

  checkRows([
    ['4.13', () => users.canEdit({ edit: true }), true, false],
    ['4.13', () => users.canRemove({ remove: true }), true, false],
    ['4.15', () => users.getReferenceDirections({ directions: ['given'] }), ['given', 'received'], ['given']],
    [
      '4.15',
      () => users.getReferenceDirections({ directions: [] }),
      ['given', 'received'],
      ['given', 'received'],
    ],
    // Called twice, to check that the first call doesn't change the lists that the server has sent.
    [
      '4.15',
      () => [users.getFieldsInSearch(fields), users.getFieldsInSearch(fields)],
      [['a'], ['a']],
      [
        ['b', 'c'],
        ['b', 'c'],
      ],
    ],
    [
      '4.15',
      () =>
        users.getRegistrationCaptchaInput({
          captchaType: 'internal',
          captchaInput: { provider: 'recaptchaV2' },
        }),
      { provider: 'internal' },
      { provider: 'recaptchaV2' },
    ],
    ['4.15', () => users.getForgotPasswordCaptchaInput({ forgotPasswordCaptchaInput: {} }), null, {}],
    ['4.16', () => users.requiresEmailVerification(emailStep), false, true],
    ['4.16', () => users.requiresPhoneVerification(emailStep), true, false],
  ]);

  test('a profile can be viewed unless the server denies it', () => {
    expect([null, {}, { canViewProfile: false }].map(users.canViewProfile)).toEqual([false, true, false]);
  });
});

describe('marketplace', () => {
  const days = { amount: 3 };
  const order = { deliveryMethodName: 'Bike', maxDeliveryTime: days, deliveryMethod: { name: 'Car' } };

  checkRows([
    ['4.13', () => marketplace.getAdOwner({ owner: ann, user: bob }), ann, bob],
    ['4.15', () => marketplace.getDeliveryMethod(order)?.name, 'Bike', 'Car'],
    ['4.17', () => marketplace.canCreateAds({ createNew: true }), true, false],
    ['4.17', () => marketplace.canCreateAd({ canCreateNew: true }), true, false],
    ['4.17', marketplace.loadAlternateMarker, 'img/marker-alternate.png', null],
  ]);

  test('builds the delivery method from the properties that an order of 4.14 has', () => {
    version = '4.14';
    // `deliveryType` is not among the order's properties: the function adds it. The nested method
    // `Car` is ignored.
    expect(marketplace.getDeliveryMethod({ ...order, deliveryPrice: '2.50' })).toEqual({
      deliveryType: 'deliver',
      name: 'Bike',
      maxTime: days,
      price: '2.50',
    });
  });
});

describe('passwords', () => {
  const { getCredentialAvailability } = passwords;
  const typed = { name: 'own', passwordType: { name: 'type' } };

  // An input with just a name is its own password type before 4.16; since then, without
  // `hasActivePassword`, it isn't taken for an old one and yields null. For the credential
  // `device`, the older answer is read from `deviceAvailability`, null if absent. The newer one
  // goes by the allowed list: `device` alone is required, together with `password` it is optional,
  // and a list without it means disabled.
  checkRows([
    ['4.16', () => passwords.getPasswordTypeName({ name: 'own' }), 'own', null],
    ['4.16', () => passwords.getPasswordTypeName(typed), 'type', 'type'],
    ['4.16', () => passwords.getPasswordNumberOfButtons(null), 0, 0],
    [
      '4.14',
      () => passwords.getVirtualKeyboardId({ passwordType: { id: 't' }, virtualKeyboardId: 'k' }),
      't',
      'k',
    ],
    [
      '4.16',
      () => passwords.getActiveCredentials({ hasActiveDevice: true, activeCredentials: ['pin'] }),
      ['device'],
      ['pin'],
    ],
    [
      '4.16',
      () =>
        getCredentialAvailability(
          { deviceAvailability: 'optional', allowedCredentials: ['device'] },
          'device',
        ),
      'optional',
      'required',
    ],
    [
      '4.16',
      () => getCredentialAvailability({ allowedCredentials: ['password', 'device'] }, 'device'),
      null,
      'optional',
    ],
    [
      '4.16',
      () => getCredentialAvailability({ allowedCredentials: ['password'] }, 'device'),
      null,
      'disabled',
    ],
    ['4.15', () => passwords.isGeneratedPassword({ passwordType: { mode: 'generated' } }), false, true],
    [
      '4.11',
      () => {
        // Two sources with different ids: before 4.11 `accessPasswordType` gives 1, and since then
        // the password type of the session, 2, comes first. With neither, `loginPasswordInput`
        // would be the fallback.
        Configuration.setMobileData({ dataForLogin: { accessPasswordType: ann } }, 'guestData');
        Session.data = { passwordType: bob };
        return passwords.getExpiredPasswordTypeId();
      },
      '1',
      '2',
    ],
  ]);
});

describe('custom operations and fields', () => {
  const { canRunWithoutForm } = operations;
  const optional = { missingOptionalParameters: ['a'] };
  const word = 'application/msword';

  // With `optional` alone, the form is shown by default: before 4.13 because
  // `showFormForMissingOptionalParameters` isn't false, later because an absent `showForm` counts
  // as `missingAny`. Since 4.11 a result page runs all the same. In the row with
  // `missingRequired`, 4.12.9 doesn't go by that value yet and still shows the form.
  checkRows([
    ['4.15', () => operations.getExportFormat({ pageContext: 'csv', exportFormat: 'pdf' }), 'csv', 'pdf'],
    ['4.11', () => operations.hasFileUpload({ hasFileUpload: true }), false, true],
    ['4.17', () => operations.canCreateRecord({ create: true }), true, false],
    ['4.11', () => canRunWithoutForm({}), false, true],
    ['4.11', () => canRunWithoutForm({ canRunDirectly: true, showForm: 'always' }), true, false],
    [
      '4.11',
      () => canRunWithoutForm({ canRunDirectly: true, missingRequiredParameters: ['a'] }),
      true,
      false,
    ],
    ['4.11', () => canRunWithoutForm(optional), false, false],
    ['4.11', () => canRunWithoutForm({ ...optional, resultType: 'resultPage' }), false, true],
    [
      '4.13',
      () => canRunWithoutForm({ ...optional, canRunDirectly: false, showForm: 'missingRequired' }),
      false,
      true,
    ],
    ['4.17', () => customFields.isPhoneField({ internalName: 'landLine' }), false, true],
    [
      '4.11',
      () =>
        customFields.getUploadAccept({ allowedMimeTypes: ['pdf'], mimeTypes: ['image/png', 'image/gif'] }),
      'application/*',
      'image/*',
    ],
    [
      '4.11',
      () =>
        customFields.getUploadAccept({
          allowedMimeTypes: ['others'],
          otherMimeTypes: ['a/b', 'c/d'],
          mimeTypes: ['image/png', word],
        }),
      'a/b,c/d',
      null,
    ],
  ]);

  // `given` is prefilled, `missing` isn't. A missing required parameter stops the run; an optional
  // one does so unless the operation is internal and `showFormForMissingParameters` is false. For
  // a result page, `searchAutomatically` decides before missing optional parameters are counted. A
  // confirmation password prevents the run whatever the parameters are.
  test.each<[CustomOperation, boolean]>([
    [{ formParameters: [{ internalName: 'given', required: true }] }, true],
    [{ formParameters: [{ internalName: 'missing', required: true }] }, false],
    [{ formParameters: [{ internalName: 'missing' }] }, false],
    [
      {
        formParameters: [{ internalName: 'missing' }],
        scope: 'internal',
        showFormForMissingParameters: false,
      },
      true,
    ],
    [{ resultType: 'resultPage', formParameters: [{ internalName: 'missing' }] }, false],
    [
      { resultType: 'resultPage', searchAutomatically: true, formParameters: [{ internalName: 'missing' }] },
      true,
    ],
    [{ confirmationPasswordInput: {} }, false],
  ])('before 4.11 the page of %j runs the operation at once: %s', (operation, runs) => {
    version = '4.10';
    const prefilled = new Map([['given', '1']]);
    expect(operations.canRunDirectly(operation, prefilled)).toBe(runs);
  });

  test('before 4.11 the question to confirm is loaded with the whole operation', () => {
    // Starts from `none`, so that a call that never comes can be told from one with null. Both
    // callbacks run at once, which is why the text can be returned directly.
    const ask = (operation: CustomOperation) => {
      let text: string | null = 'none';
      operations.confirmWithText(
        operation,
        (receive) => receive({ confirmationText: 'Loaded?' }),
        (answer) => {
          text = answer;
        },
      );
      return text;
    };
    version = '4.10';
    // The second operation has a text of its own, but without `hasConfirmationText` nothing is
    // loaded and the answer is null.
    expect([{ hasConfirmationText: true }, { confirmationText: 'Own?' }].map(ask)).toEqual(['Loaded?', null]);
    version = '4.11';
    expect([{ hasConfirmationText: true }, { confirmationText: 'Own?' }].map(ask)).toEqual([null, 'Own?']);
  });
});

describe('cards of users', () => {
  const tag = { id: '1', tokenType: 'nfcTag', physicalType: 'nfcTag' };
  const other = { id: '2', tokenType: 'swipe', physicalType: 'swipe' };
  const manage = (type: { id: string } | null) => {
    // Both types have the same rights here and differ in the `nfc` list below, where `tag` lacks
    // `personalize`. Before 4.12.1 `tag` is therefore refused and `other` accepted; since then it
    // is the other way round, although the rights in `user` are equal, so the type itself makes
    // the difference.
    const user = [
      { type: tag, create: true, activate: true },
      { type: other, create: true, activate: true },
    ];
    const nfc = [
      { type: other, initialize: true, personalize: true },
      { type: tag, initialize: true },
    ];
    Session.data = { permissions: { tokens: { user, nfc } } };
    return tokens.canInitializeAndPersonalizeAsManager(type);
  };

  // The first switch lies at a patch release, so its older reading is at 4.12.0. The newer result
  // is collected from `tokens`: it has `tag` once, although two entries name it, and leaves out
  // `other` in spite of its `activate`.
  checkRows([
    [
      '4.12.1',
      () =>
        tokens.getPersonalizableTokenTypes({
          personalizeNfcTokens: [other],
          tokens: [{ type: tag, activate: true }, { type: tag }, { type: other, activate: true }],
        }),
      [other],
      [tag],
    ],
    ['4.12.1', () => manage(null), true, true],
    ['4.12.1', () => manage(tag), false, true],
    ['4.12.1', () => manage(other), true, false],
    [
      '4.11',
      () => {
        // Set inside `read`, because the session is cleared before each test. The broker is `ann`:
        // before 4.11 she may manage the cards of both users, later just of the one who has her
        // among the brokers.
        Session.data = { role: 'broker', user: ann };
        return [{ brokers: [{ broker: ann }] }, { brokers: [{ broker: bob }] }].map(
          tokens.canManageUserTokens,
        );
      },
      [true, true],
      [true, false],
    ],
  ]);
});
