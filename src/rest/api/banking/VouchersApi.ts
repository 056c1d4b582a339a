import { dateTime, decimal, object, PAGING, text } from '@/rest/api/kinds';
import { operations } from '@/rest/api/operations';
import {
  VoucherCreationTypeEnum,
  VoucherOrderByEnum,
  VoucherRelationEnum,
  VoucherStatusEnum,
  VoucherTransactionKind,
} from '@/rest/model/enums';
import type { Voucher, VoucherPurchase, VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import type {
  BuyVoucherPreview,
  DataForBuy,
  DataForRedeem,
  DataForTopUp,
  InitialVoucherData,
  RedeemPreview,
  TopUpPreview,
} from '@/rest/model/vouchers/voucherData';
import type {
  BuyVoucher,
  RedeemVoucher,
  SendVoucher,
  TopUpVoucher,
} from '@/rest/model/vouchers/voucherOrders';
import type {
  VouchersDataForSearch,
  VoucherTransactionsDataForSearch,
} from '@/rest/model/vouchers/voucherSearches';

export const VouchersApi = operations('VouchersApi', {
  buyVouchers: {
    send: 'POST /{user}/vouchers/buy-with-status',
    body: { buyVoucher: object<BuyVoucher> },
    confirmed: true,
    result: object<VoucherPurchase>,
    has: ['vouchers', 'voucherStatus'],
  },
  /** For servers older than 4.15. */
  buyVouchersDeprecated: {
    send: 'POST /{user}/vouchers/buy',
    body: { buyVoucher: object<BuyVoucher> },
    confirmed: true,
    result: [text],
  },
  getUserVoucherTransactionsDataForSearch: {
    send: 'GET /{user}/voucher-transactions/data-for-search',
    result: object<VoucherTransactionsDataForSearch>,
  },
  getUserVouchersDataForSearch: {
    send: 'GET /{user}/vouchers/data-for-search',
    result: object<VouchersDataForSearch>,
  },
  getVoucherDataForBuy: {
    send: 'GET /{user}/vouchers/data-for-buy',
    query: { type: text },
    result: object<DataForBuy>,
  },
  getVoucherDataForRedeem: {
    send: 'GET /{user}/vouchers/{token}/data-for-redeem',
    result: object<DataForRedeem>,
  },
  getVoucherDataForSend: {
    send: 'GET /{user}/vouchers/data-for-send',
    query: { type: text },
    result: object<DataForBuy>,
  },
  getVoucherDataForTopUp: {
    send: 'GET /{user}/vouchers/{token}/data-for-top-up',
    result: object<DataForTopUp>,
  },
  getVoucherInitialDataForRedeem: {
    send: 'GET /{user}/vouchers/data-for-redeem',
    result: object<InitialVoucherData>,
  },
  getVoucherInitialDataForTopUp: {
    send: 'GET /{user}/vouchers/data-for-top-up',
    result: object<InitialVoucherData>,
  },
  previewBuyVouchers: {
    send: 'POST /{user}/vouchers/preview-buy',
    body: { buyVoucher: object<BuyVoucher> },
    result: object<BuyVoucherPreview>,
  },
  previewSendVoucher: {
    send: 'POST /{user}/vouchers/preview-send',
    body: { sendVoucher: object<SendVoucher> },
    result: object<BuyVoucherPreview>,
  },
  previewVoucherRedeem: {
    send: 'POST /{user}/vouchers/{token}/preview-redeem',
    optionalBody: { redeemVoucher: object<RedeemVoucher> },
    result: object<RedeemPreview>,
  },
  previewVoucherTopUp: {
    send: 'POST /{user}/vouchers/{token}/preview-top-up',
    optionalBody: { topUpVoucher: object<TopUpVoucher> },
    result: object<TopUpPreview>,
  },
  redeemVoucher: {
    send: 'POST /{user}/vouchers/{token}/redeem',
    once: true,
    optionalBody: { redeemVoucher: object<RedeemVoucher> },
    result: object<VoucherTransaction>,
  },
  resendVoucherEmail: { send: 'POST /vouchers/{key}/resend-email' },
  resendVoucherPin: { send: 'POST /vouchers/{key}/resend-pin', query: { user: text }, result: [text] },
  searchUserVoucherTransactions: {
    send: 'GET /{user}/voucher-transactions',
    query: {
      amountRange: [decimal],
      by: text,
      currency: text,
      datePeriod: [dateTime],
      kind: VoucherTransactionKind,
      kinds: [VoucherTransactionKind],
      ...PAGING,
      types: [text],
    },
    result: [object<VoucherTransaction>],
  },
  searchUserVouchers: {
    send: 'GET /{user}/vouchers',
    query: {
      amountRange: [decimal],
      creationPeriod: [dateTime],
      creationType: VoucherCreationTypeEnum,
      currency: text,
      expirationPeriod: [dateTime],
      orderBy: VoucherOrderByEnum,
      ...PAGING,
      redeemBy: text,
      redeemPeriod: [dateTime],
      relation: VoucherRelationEnum,
      statuses: [VoucherStatusEnum],
      token: text,
      types: [text],
    },
    result: [object<Voucher>],
  },
  searchVoucherTransactions: {
    send: 'GET /vouchers/{key}/transactions',
    query: { ...PAGING },
    result: [object<VoucherTransaction>],
  },
  sendVoucher: {
    send: 'POST /{user}/vouchers/send',
    body: { sendVoucher: object<SendVoucher> },
    confirmed: true,
    result: object<VoucherPurchase>,
    has: ['vouchers', 'voucherStatus'],
  },
  topUpVoucher: {
    send: 'POST /{user}/vouchers/{token}/top-up',
    optionalBody: { topUpVoucher: object<TopUpVoucher> },
    confirmed: true,
    result: object<VoucherTransaction>,
  },
  unblockVoucherPin: { send: 'POST /vouchers/{key}/unblock-pin' },
  viewVoucher: { send: 'GET /vouchers/{key}', result: object<Voucher> },
  viewVoucherTransaction: {
    send: 'GET /voucher-transactions/{id}',
    result: object<VoucherTransaction>,
  },
});
