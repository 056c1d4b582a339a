import type { CustomValues } from '@/rest/model/common/CustomValues';
import {
  VoucherCreationTypeEnum,
  VoucherOrderByEnum,
  VoucherRelationEnum,
  VoucherStatusEnum,
  VoucherTransactionKind,
} from '@/rest/model/enums';
import type { Voucher, VoucherPurchase } from '@/rest/model/vouchers/Voucher';
import type { Decimal } from '@/utils/Decimal';
import { boolean, dateTime, decimal, integer, object, text } from './kinds';
import { operations } from './operations';

interface VoucherPayment {
  readonly amount?: Decimal | string | null;
  readonly paymentCustomValues?: CustomValues | null;
}

export interface BuyVoucher extends VoucherPayment {
  readonly type?: string | null;
  readonly gift?: boolean | null;
  readonly count?: number | null;
  readonly voucherCustomValues?: CustomValues | null;
  /** In place of `paymentCustomValues` on servers older than 4.15. */
  readonly customValues?: CustomValues | null;
}

export interface SendVoucher extends VoucherPayment {
  readonly type?: string | null;
  readonly email?: string | null;
  readonly message?: string | null;
  readonly voucherCustomValues?: CustomValues | null;
}

export interface RedeemVoucher extends VoucherPayment {
  readonly pin?: string | null;
  /** In place of `paymentCustomValues` on servers older than 4.15. */
  readonly customValues?: CustomValues | null;
}

export interface TopUpVoucher extends VoucherPayment {
  readonly voucherCustomValues?: CustomValues | null;
  readonly pin?: string | null;
  readonly pinConfirmation?: string | null;
  readonly checkPinConfirmation?: boolean | null;
  readonly email?: string | null;
  readonly mobilePhone?: string | null;
}

export const VouchersApi = operations('VouchersApi', {
  buyVouchers: {
    send: 'POST /{user}/vouchers/buy-with-status',
    body: { buyVoucher: object<BuyVoucher> },
    confirmed: true,
    result: object<VoucherPurchase>,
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
    query: { fields: [text] },
    result: object,
  },
  getUserVouchersDataForSearch: {
    send: 'GET /{user}/vouchers/data-for-search',
    query: { fields: [text] },
    result: object,
  },
  getVoucherDataForBuy: {
    send: 'GET /{user}/vouchers/data-for-buy',
    query: { fields: [text], type: text },
    result: object,
  },
  getVoucherDataForRedeem: {
    send: 'GET /{user}/vouchers/{token}/data-for-redeem',
    query: { fields: [text] },
    result: object,
  },
  getVoucherDataForSend: {
    send: 'GET /{user}/vouchers/data-for-send',
    query: { fields: [text], type: text },
    result: object,
  },
  getVoucherDataForTopUp: {
    send: 'GET /{user}/vouchers/{token}/data-for-top-up',
    query: { fields: [text] },
    result: object,
  },
  getVoucherInitialDataForRedeem: {
    send: 'GET /{user}/vouchers/data-for-redeem',
    query: { fields: [text] },
    result: object,
  },
  getVoucherInitialDataForTopUp: {
    send: 'GET /{user}/vouchers/data-for-top-up',
    query: { fields: [text] },
    result: object,
  },
  previewBuyVouchers: {
    send: 'POST /{user}/vouchers/preview-buy',
    query: { fields: [text] },
    body: { buyVoucher: object<BuyVoucher> },
    result: object,
  },
  previewSendVoucher: {
    send: 'POST /{user}/vouchers/preview-send',
    query: { fields: [text] },
    body: { sendVoucher: object<SendVoucher> },
    result: object,
  },
  previewVoucherRedeem: {
    send: 'POST /{user}/vouchers/{token}/preview-redeem',
    query: { fields: [text] },
    optionalBody: { redeemVoucher: object<RedeemVoucher> },
    result: object,
  },
  previewVoucherTopUp: {
    send: 'POST /{user}/vouchers/{token}/preview-top-up',
    query: { fields: [text] },
    optionalBody: { topUpVoucher: object<TopUpVoucher> },
    result: object,
  },
  redeemVoucher: {
    send: 'POST /{user}/vouchers/{token}/redeem',
    once: true,
    optionalBody: { redeemVoucher: object<RedeemVoucher> },
    result: object,
  },
  resendVoucherEmail: { send: 'POST /vouchers/{key}/resend-email' },
  resendVoucherPin: { send: 'POST /vouchers/{key}/resend-pin', query: { user: text }, result: [text] },
  searchUserVoucherTransactions: {
    send: 'GET /{user}/voucher-transactions',
    query: {
      fields: [text],
      amountRange: [decimal],
      by: text,
      currency: text,
      datePeriod: [dateTime],
      kind: VoucherTransactionKind,
      kinds: [VoucherTransactionKind],
      page: integer,
      pageSize: integer,
      skipTotalCount: boolean,
      types: [text],
    },
    result: [object],
  },
  searchUserVouchers: {
    send: 'GET /{user}/vouchers',
    query: {
      fields: [text],
      amountRange: [decimal],
      creationPeriod: [dateTime],
      creationType: VoucherCreationTypeEnum,
      currency: text,
      expirationPeriod: [dateTime],
      orderBy: VoucherOrderByEnum,
      page: integer,
      pageSize: integer,
      redeemBy: text,
      redeemPeriod: [dateTime],
      relation: VoucherRelationEnum,
      skipTotalCount: boolean,
      statuses: [VoucherStatusEnum],
      token: text,
      types: [text],
    },
    result: [object<Voucher>],
  },
  searchVoucherTransactions: {
    send: 'GET /vouchers/{key}/transactions',
    query: { fields: [text], page: integer, pageSize: integer, skipTotalCount: boolean },
    result: [object],
  },
  sendVoucher: {
    send: 'POST /{user}/vouchers/send',
    body: { sendVoucher: object<SendVoucher> },
    confirmed: true,
    result: object,
  },
  topUpVoucher: {
    send: 'POST /{user}/vouchers/{token}/top-up',
    optionalBody: { topUpVoucher: object<TopUpVoucher> },
    confirmed: true,
    result: object,
  },
  unblockVoucherPin: { send: 'POST /vouchers/{key}/unblock-pin' },
  viewVoucher: { send: 'GET /vouchers/{key}', query: { fields: [text] }, result: object<Voucher> },
  viewVoucherTransaction: {
    send: 'GET /voucher-transactions/{id}',
    query: { fields: [text] },
    result: object,
  },
});
