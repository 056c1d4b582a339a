/*
 * Maps the anchors of the voucher pages to functions that import the page modules dynamically. A
 * module is requested when its function is called, not when this table is loaded, so the table
 * itself depends on no page code at startup. `FeaturePages` is the type that the table has to fit.
 */
import type { FeaturePages } from '@/client/ui/pageFactory';

/**
 * Shared by two anchors, so that buying and sending open the same page module.
 */
const buy = () => import('./buying/BuyVoucherPage');

export const vouchersPages: FeaturePages = {
  VOUCHERS: () => import('./VouchersPage'),
  VOUCHER_TYPE_SELECT: () => import('./types/VoucherTypeSelectPage'),
  BUY_VOUCHER: buy,
  SEND_VOUCHER: buy,
  BUY_VOUCHER_PREVIEW: () => import('./buying/BuyVoucherPreviewPage'),
  REDEEM_VOUCHER: () => import('./counter/RedeemVoucherPage'),
  CONFIRM_REDEEM_VOUCHER: () => import('./counter/ConfirmRedeemVoucherPage'),
  PREVIEW_REDEEM_VOUCHER: () => import('./counter/RedeemVoucherPreviewPage'),
  TOPUP_VOUCHER: () => import('./counter/TopupVoucherPage'),
  CONFIRM_TOPUP_VOUCHER: () => import('./counter/ConfirmTopupVoucherPage'),
  PREVIEW_TOPUP_VOUCHER: () => import('./counter/TopupVoucherPreviewPage'),
  VOUCHER_SEARCH: () => import('./search/VouchersSearchPage'),
  VOUCHER_DETAILS: () => import('./details/VoucherDetailsPage'),
  VOUCHER_TRANSACTION: () => import('./transactions/VoucherTransactionPage'),
  VOUCHER_TRANSACTION_SEARCH: () => import('./transactions/VoucherTransactionsSearchPage'),
  VOUCHER_USER_TRANSACTION_SEARCH: () => import('./transactions/UserVoucherTransactionsSearchPage'),
};
