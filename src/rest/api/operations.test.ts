import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ApiClient } from '@/rest/ApiClient';
import { buildPath } from '@/rest/buildPath';
import { SendMediumEnum, TransferKind, VoucherRelationEnum, VoucherStatusEnum } from '@/rest/model/enums';
import { DateTime } from '@/rest/model/json/DateTime';
import type { AdQuery } from '@/rest/model/marketplace/AdSearch';
import type { RestRequest } from '@/rest/RestRequest';
import { Decimal } from '@/utils/Decimal';
import { AuthApi } from './access/AuthApi';
import { ClientsApi } from './access/ClientsApi';
import { DevicePinsApi } from './access/DevicePinsApi';
import { DevicesApi } from './access/DevicesApi';
import { NfcApi } from './access/NfcApi';
import { PasswordsApi } from './access/PasswordsApi';
import { AccountsApi } from './banking/AccountsApi';
import { PosApi } from './banking/PosApi';
import { TicketsApi } from './banking/TicketsApi';
import { VouchersApi } from './banking/VouchersApi';
import { ImagesApi } from './common/ImagesApi';
import { MobileApi } from './common/MobileApi';
import { ContactsApi as OlderContactsApi } from './compatibility/ContactsApi';
import { DevicesApi as OlderDevicesApi } from './compatibility/DevicesApi';
import { TicketsApi as OlderTicketsApi } from './compatibility/TicketsApi';
import { OperationsApi } from './customization/OperationsApi';
import { AdQuestionsApi } from './marketplace/AdQuestionsApi';
import { MarketplaceApi } from './marketplace/MarketplaceApi';
import { ShoppingCartsApi } from './marketplace/ShoppingCartsApi';
import { FirebaseApi } from './messaging/FirebaseApi';
import { MessagesApi } from './messaging/MessagesApi';
import { PhonesApi } from './users/PhonesApi';
import { UsersApi } from './users/UsersApi';

const sendRequest = vi.spyOn(ApiClient, 'sendRequest').mockImplementation(() => {});
beforeEach(() => sendRequest.mockClear());

/** The request that a call passes to the client. */
function sent(call: () => void): RestRequest<unknown> {
  call();
  expect(sendRequest).toHaveBeenCalledOnce();
  return sendRequest.mock.calls[0]?.[0] as RestRequest<unknown>;
}

const JSON_TYPE = 'application/json';
const TEXT_TYPE = 'text/plain';

interface Expected {
  readonly body?: unknown;
  readonly contentType?: string;
  readonly confirmationPassword?: string;
  readonly accept?: string;
}

const REQUESTS: [call: () => void, address: string, expected?: Expected][] = [
  [() => AuthApi.logout({}), 'DELETE /auth/session'],
  [
    () => AuthApi.newOtp({ mobilePhones: ['1', '2'], medium: SendMediumEnum.SMS }),
    'POST /auth/otp?medium=sms&mobilePhones=1%2C2',
  ],
  [
    () => AuthApi.getDataForLogin({ deviceId: 'd', extraQuery: new Map([['pinId', 'p']]) }),
    'GET /auth/data-for-login?deviceId=d&pinId=p',
  ],
  [
    () => PasswordsApi.changeGenerated({ type: 'login', confirmationPassword: '1234' }),
    'POST /passwords/login/change-generated',
    { confirmationPassword: '1234', accept: 'application/json,text/plain,' },
  ],
  [
    () => FirebaseApi.deleteFcmToken({ removeFcmTokenParams: { token: 't', users: ['1'] } }),
    'DELETE /firebase/fcm-tokens',
    { body: { token: 't', users: ['1'] }, contentType: JSON_TYPE },
  ],
  [
    () => FirebaseApi.assignFcmToken({ body: 't' }),
    'POST /firebase/fcm-tokens',
    { body: 't', contentType: TEXT_TYPE },
  ],
  [
    () => DevicePinsApi.deleteDevicePin({ key: 'a/b', devicePinRemoveParams: {} }),
    'DELETE /device-pins/a%2Fb',
    { body: {}, contentType: JSON_TYPE },
  ],
  [
    () => DevicesApi.deviceActivation({ deviceActivation: { code: '1' } }),
    'POST /devices/activate',
    { body: { code: '1' }, contentType: JSON_TYPE },
  ],
  [() => OlderDevicesApi.deviceActivation({ code: '1' }), 'POST /devices/activate?code=1'],
  [
    () => ClientsApi.sendClientActivationCode({ sendOtp: { medium: 'email', mobilePhone: null } }),
    'POST /clients/send-activaction-code',
    { body: { medium: 'email', mobilePhone: null }, contentType: JSON_TYPE },
  ],
  [
    () => NfcApi.deleteDeviceConfirmationForPersonalizeNfc({ id: '1', type: 'card', user: 'self' }),
    'DELETE /nfc/personalize/device-confirmations/1?user=self&type=card',
  ],
  [
    () => MessagesApi.searchMessages({ onlyUnread: false, page: 0, period: [null, '2024-03-05'] }),
    'GET /messages?onlyUnread=false&page=0&period=%2C2024-03-05T00%3A00%3A00.000',
  ],
  [
    () => {
      // `addressId` and `fieldsForSearch` only store what the user chose in the filters. They must not be sent.
      const search: AdQuery = { keywords: 'bike', addressId: '1', fieldsForSearch: [{}] };
      MarketplaceApi.searchAds(search);
    },
    'GET /marketplace?keywords=bike',
  ],
  [
    () => {
      const period = [new DateTime(2024, 0, 31), null];
      AccountsApi.searchAccountHistory({ owner: 'self', accountType: 'a', datePeriod: period });
    },
    'GET /self/accounts/a/history?datePeriod=2024-01-31T00%3A00%3A00.000%2C',
  ],
  [
    () =>
      AccountsApi.getAccountStatusByOwnerAndType({
        owner: 'self',
        accountType: 'a',
        kinds: [TransferKind.PAYMENT],
        user: 'u',
        extraQuery: new Map([
          ['transferKinds', 'payment'],
          ['kinds', 'import'],
        ]),
      }),
    'GET /self/accounts/a?kinds=import&user=u&transferKinds=payment',
  ],
  [
    () => {
      const invoice = {
        user: 'u',
        amount: Decimal.parse('10.50'),
        currency: 'c',
        type: 't',
        description: 'd',
      };
      OlderTicketsApi.getDataForEasyInvoice(invoice);
    },
    'GET /tickets/data-for-easy-invoice/u?amount=10.50&type=t&currency=c',
  ],
  [() => TicketsApi.previewTicket({ ticket: '7' }), 'POST /tickets/7/preview'],
  [() => PosApi.getPosDataForPos({}), 'GET /pos/data-for-pos'],
  [
    () => VouchersApi.topUpVoucher({ user: 'self', token: 't' }),
    'POST /self/vouchers/t/top-up',
    { contentType: JSON_TYPE },
  ],
  [
    () => {
      const statuses = [VoucherStatusEnum.OPEN, VoucherStatusEnum.ACTIVATION_EXPIRED];
      const relation = VoucherRelationEnum.REDEEMED;
      const amountRange = [null, Decimal.parse('100')];
      VouchersApi.searchUserVouchers({ user: 'self', statuses, relation, amountRange });
    },
    'GET /self/vouchers?amountRange=%2C100&relation=redeemed&statuses=open%2CactivationExpired',
  ],
  [
    () => MarketplaceApi.setAdAsDraft({ ad: '1' }),
    'POST /marketplace/1/set-as-draft',
    { contentType: TEXT_TYPE },
  ],
  [
    () => ShoppingCartsApi.modifyItemQuantityOnShoppingCart({ ad: '1', quantity: 1.5 }),
    'PUT /shopping-carts/items/1?quantity=1.5',
  ],
  [() => ImagesApi.reorderProfileImages({ user: 'self', ids: [] }), 'PUT /self/images/order?ids='],
  [() => ImagesApi.reorderProfileImages({ user: 'self' }), 'PUT /self/images/order'],
  [
    () => PhonesApi.verifyPhone({ idOrNumber: '+49 1', code: '2' }),
    'POST /phones/%2B49%201/verify?code=2',
    { accept: 'application/json,text/plain,' },
  ],
  [
    () => MobileApi.mobilePageContent({ key: 'news' }),
    'GET /mobile/page/news',
    { accept: 'application/json,text/html,' },
  ],
  [
    () =>
      OperationsApi.getTransferOperationDataForRun({
        key: '1',
        operation: 'o',
        extraQuery: new Map([['2', 'x']]),
      }),
    'GET /transfer/1/operations/o/data-for-run?2=x',
  ],
];

describe('operations', () => {
  it.each(REQUESTS.map(([call, address, expected]) => ({ call, address, expected })))(
    'send $address',
    ({ call, address, expected }) => {
      const request = sent(call);
      const path = buildPath(request.path, request.pathParameters, request.queryParameters);
      expect(`${request.method} ${path}`).toBe(address);
      expect({
        body: request.body ?? undefined,
        contentType: request.contentType ?? undefined,
        confirmationPassword: request.headers?.confirmationPassword ?? undefined,
        accept: request.accept,
      }).toEqual({ accept: 'application/json,', ...expected });
    },
  );

  it('refuse to send without a required parameter, and name the first one', async () => {
    sendRequest.mockImplementationOnce(({ callback }) => callback.onSuccess('sent' as never));
    const messageOf = (answer: Promise<unknown>) =>
      answer.catch((error: Error) => error.message.replace('Missing the required parameter ', ''));
    const messages = await Promise.all([
      // @ts-expect-error
      messageOf(AuthApi.newOtp({ mobilePhones: ['1'] })),
      // @ts-expect-error
      messageOf(AuthApi.newOtp({ medium: 'fax' })),
      // @ts-expect-error
      messageOf(OlderDevicesApi.deviceActivation(null)),
      // @ts-expect-error
      messageOf(VouchersApi.topUpVoucher({})),
      // @ts-expect-error
      messageOf(VouchersApi.topUpVoucher({ user: 'self' })),
      // @ts-expect-error
      messageOf(PosApi.receivePaymentOtp({})),
      // @ts-expect-error
      messageOf(PosApi.receivePaymentOtp({ medium: 'sms' })),
      // @ts-expect-error
      messageOf(AdQuestionsApi.createAdQuestion({ ad: '1' })),
      messageOf(AdQuestionsApi.createAdQuestion({ ad: '1', body: '' })),
    ]);
    expect(messages).toEqual([
      "'medium' when calling AuthApi.newOtp",
      "'medium' when calling AuthApi.newOtp",
      "'code' when calling DevicesApi.deviceActivation",
      "'user' when calling VouchersApi.topUpVoucher",
      "'token' when calling VouchersApi.topUpVoucher",
      "'medium' when calling PosApi.receivePaymentOtp",
      "'performPayment' when calling PosApi.receivePaymentOtp",
      "'body' when calling AdQuestionsApi.createAdQuestion",
      'sent',
    ]);
    expect(sendRequest).toHaveBeenCalledOnce();
  });

  it('take no parameter and no result that the server does not know', () => {
    const medium = SendMediumEnum.SMS;
    // @ts-expect-error
    AuthApi.newOtp({ medium, mobilePhone: ['1'] });
    // @ts-expect-error
    PasswordsApi.changePassword({ user: 'self', type: 't', changePassword: { newPasword: '1' } });
    // @ts-expect-error
    const count: Promise<number> = AuthApi.newOtp({ medium });
    expect(count).toBeInstanceOf(Promise);
  });

  it.each([
    [
      { 'X-Current-Page': '1', 'X-Page-Size': '40', 'X-Has-Next-Page': 'true' },
      { currentPage: 1, pageSize: 40, hasNextPage: true },
    ],
    [{}, { currentPage: null, pageSize: null, hasNextPage: false }],
  ])('hand over the rows of a page with what its headers say: %o', async (headers, paging) => {
    const values = new Map(Object.entries(headers));
    sendRequest.mockImplementationOnce(({ callback }) => {
      callback.setResponse({ status: 200, text: '', getHeader: (name) => values.get(name) ?? null });
      callback.onSuccess([{ id: '1' }] as never);
    });
    expect(await MessagesApi.searchMessages({ page: 1 })).toEqual({ rows: [{ id: '1' }], ...paging });
  });

  it.each<[string, () => void, unknown, unknown]>([
    ['a number as text', () => MarketplaceApi.createAd({ user: 'self', adNew: {} }), 12, '12'],
    ['a count', () => ShoppingCartsApi.removeItemFromShoppingCart({ ad: '1' }), '3', 3],
    ['no count', () => ShoppingCartsApi.removeItemFromShoppingCart({ ad: '1' }), null, null],
    ['a state', () => PhonesApi.verifyPhone({ idOrNumber: '1', code: '2' }), 'failed', 'failed'],
    ['an unknown state', () => PhonesApi.verifyPhone({ idOrNumber: '1', code: '2' }), 'new', null],
    ['nothing', () => AuthApi.logout({}), { id: '1' }, null],
    ['an object', () => UsersApi.viewUser({ user: 'self' }), { id: '1' }, { id: '1' }],
    ['no object', () => UsersApi.viewUser({ user: 'self' }), null, {}],
    ['no list', () => ImagesApi.listAdImages({ ad: '1' }), null, []],
    ['no objection', () => DevicePinsApi.validateDevicePinValue({ value: '1' }), null, null],
    ['true', () => OlderContactsApi.addContact({ user: 'self', contact: '1' }), true, true],
    ['no "true"', () => OlderContactsApi.addContact({ user: 'self', contact: '1' }), 'true', false],
  ])('hand over %s', (_, call, answer, result) => {
    expect(sent(call).convert(answer)).toEqual(result);
  });
});
