/*
 * Lets the voucher pages work with old and new servers through one set of functions. The readers
 * pick the member that the server's version fills, the writers put values where that version
 * expects them, and the menu functions describe pages and parameters that suit it. Most switches
 * lie at 4.15, with others at 4.11, 4.16 and 4.17. The version is asked again on each call and
 * nothing is cached here.
 */
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters, type ParameterValues } from '@/client/model/Parameters';
import { Configuration } from '@/client/utils/store/Configuration';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { VouchersApi } from '@/rest/api/banking/VouchersApi';
import type { RequestOf } from '@/rest/ask';
import { isOlderThan } from '@/rest/isOlderThan';
import type { PasswordInput } from '@/rest/model/access/PasswordInput';
import type { CustomField } from '@/rest/model/common/CustomField';
import type { CustomValues } from '@/rest/model/common/CustomValues';
import { VoucherTransactionKind } from '@/rest/model/enums';
import type { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type {
  DataForVoucher,
  Voucher,
  VoucherPurchase,
  VoucherRedeem,
  VoucherType,
} from '@/rest/model/vouchers/Voucher';
import type { BuyVoucher, RedeemVoucher } from '@/rest/model/vouchers/voucherOrders';
import type { VouchersDataForSearch } from '@/rest/model/vouchers/voucherSearches';
import type { Decimal } from '@/utils/Decimal';
import type { Maybe } from '@/utils/Maybe';
import type { Navigator } from '../shell';

/**
 * Joins the members of both orders, so that the same reader and writer serve a body for buying and
 * one for redeeming.
 */
type PaymentValues = Pick<BuyVoucher & RedeemVoucher, 'customValues' | 'paymentCustomValues'>;

/** An entry of the vouchers menu. */
export interface VoucherMenuEntry {
  /** The action of the home page whose label and icon this entry uses. */
  readonly action:
    | 'BUY_VOUCHERS'
    | 'SEND_VOUCHER'
    | 'TOPUP_VOUCHER'
    | 'VIEW_OPEN'
    | 'VIEW_REDEEMED'
    | 'VIEW_VOUCHERS'
    | 'VOUCHER_REDEEMS'
    | 'VOUCHER_TRANSACTIONS';
  readonly description: PlainKey;
  readonly opens: { readonly anchor: MobilePageAnchor; readonly parameters?: ParameterValues };
}

/**
 * Servers before 4.11 are taken to allow it without looking at the data; later ones have to say
 * so, and missing data means no.
 */
export function canBuyMultiple(data: Maybe<DataForVoucher>): boolean {
  return isOlderThan(11, 0) || data?.canBuyMultiple === true;
}

export function getVoucherTitle(type: Maybe<VoucherType>): string | null {
  return (isOlderThan(15, 0) ? type?.name : type?.voucherTitle) ?? null;
}

export function getVoucherBalance(voucher: Maybe<Voucher>): Decimal | null {
  return JsonHelper.getBigDecimal(voucher, isOlderThan(15, 0) ? 'remainingAmount' : 'balance');
}

/** Null for servers from 4.15 on: the password is entered later, on the page that shows what will be bought. */
export function getConfirmationPasswordInput(data: Maybe<DataForVoucher>): PasswordInput | null {
  // The && yields false from 4.15 on and undefined when there is no input; || null folds both into
  // the null that callers expect.
  return (isOlderThan(15, 0) && data?.confirmationPasswordInput) || null;
}

export function getPaymentCustomFields(data: Maybe<DataForVoucher>): readonly CustomField[] {
  return (isOlderThan(15, 0) ? data?.customFields : data?.paymentCustomFields) ?? [];
}

export function getPaymentCustomValues(body: Maybe<PaymentValues>): CustomValues | null {
  return body?.[getValuesMember()] ?? null;
}

/**
 * Changes the given body in place. It takes the member's name from getValuesMember, as
 * getPaymentCustomValues does, so values written here are found again by that reader.
 */
export function setPaymentCustomValues(body: PaymentValues, values: CustomValues): void {
  JsonHelper.setStringMap(body, getValuesMember(), values);
}

function getValuesMember(): keyof PaymentValues {
  return isOlderThan(15, 0) ? 'customValues' : 'paymentCustomValues';
}

/**
 * Before 4.15 the date lies on the voucher itself, afterwards on its single redeem.
 */
export function getRedeemDate(voucher: Maybe<Voucher>): DateTime | null {
  return isOlderThan(15, 0)
    ? JsonHelper.getDateTime(voucher, 'redeemDate')
    : JsonHelper.getDateTime(voucher?.singleRedeem, 'date');
}

/** The redeem of a voucher that can be redeemed only once. */
export function getSingleRedeem(voucher: Maybe<Voucher>): VoucherRedeem | null {
  // An older voucher without a redeem falls through to singleRedeem as well, so the result is null
  // unless that member is filled.
  if (!voucher?.redeem || !isOlderThan(15, 0)) return voucher?.singleRedeem ?? null;
  const { amount, redeemer, redeemDate, redeem } = voucher;
  // Rebuilds the newer shape from the flat members of the voucher; the amount is that of the whole
  // voucher.
  return { amount, user: redeemer, date: redeemDate, payment: redeem };
}

/**
 * Before 4.17 the flag belongs to the voucher's type, from then on to the data itself.
 */
export function allowsPartialRedeems(data: Maybe<DataForVoucher>): boolean {
  return (isOlderThan(17, 0) ? data?.type : data)?.allowPartialRedeems === true;
}

/** Servers before 4.16 search for one kind at a time. */
export function setVoucherTransactionKinds(
  query: { kind?: VoucherTransactionKind; kinds?: readonly VoucherTransactionKind[] },
  kinds: Maybe<readonly VoucherTransactionKind[]>,
): void {
  // Only the first kind reaches an older server: for two kinds, the second is dropped without
  // notice. An empty or missing list passes null.
  if (isOlderThan(16, 0)) JsonHelper.setEnum(query, VoucherTransactionKind, 'kind', kinds?.[0] ?? null);
  else JsonHelper.setEnumList(query, VoucherTransactionKind, 'kinds', kinds ?? null);
}

export async function buyVouchers(
  request: RequestOf<typeof VouchersApi.buyVouchers>,
): Promise<VoucherPurchase> {
  // Newer servers answer with a complete VoucherPurchase; the older call gives only a list of
  // keys, from which the steps below build one.
  if (!isOlderThan(15, 0)) return VouchersApi.buyVouchers(request);
  const vouchers = await VouchersApi.buyVouchersDeprecated(request);
  const [key] = vouchers;
  // Without a key there is no voucher to look up, so the purchase is returned without a status.
  if (key === undefined) return { vouchers };
  // The vouchers are already bought: report the purchase even if this request fails.
  const voucher = await VouchersApi.viewVoucher({ key, fields: ['status'] }).catch(() => null);
  // The status is that of the first voucher and stands for the whole purchase; it is undefined if
  // the lookup failed.
  return { vouchers, voucherStatus: voucher?.status };
}

/** Resolves to null for servers before 4.15, which offer no filters. */
export async function loadVoucherSearchData(): Promise<VouchersDataForSearch | null> {
  return isOlderThan(15, 0) ? null : VouchersApi.getUserVouchersDataForSearch({ user: 'self' });
}

/** Opens the redeemed voucher, or its transaction, in place of the page on which the user redeemed it. */
export function openRedeemResult(
  navigation: Navigator,
  result: { readonly id?: string; readonly voucherId?: string },
): void {
  // Page and identifier have to change together: the voucher's page needs voucherId, the
  // transaction's page needs id.
  const [anchor, id]: [MobilePageAnchor, string | undefined] = isOlderThan(15, 0)
    ? ['VOUCHER_DETAILS', result.voucherId]
    : ['VOUCHER_TRANSACTION', result.id];
  const parameters = Parameters.ofIds(id);
  // The mark is set before navigating, as it travels to the opened page with the identifier.
  parameters.setValue('redeemDone', true);
  navigation.replace(anchor, parameters);
}

/** The menu entry that opens the list of redeems. */
export function createRedeemsAction(): VoucherMenuEntry {
  // Without "as const" the two members would widen to string and no longer fit VoucherMenuEntry.
  const redeems = { action: 'VOUCHER_REDEEMS', description: 'VOUCHERS.voucherRedeems.description' } as const;
  if (isOlderThan(15, 0)) return { ...redeems, opens: searchFor('voucherRelation', 'REDEEMED') };
  const opens = { anchor: 'VOUCHER_USER_TRANSACTION_SEARCH' } as const;
  // With top-up enabled only the label and description change, from redeems to transactions; both
  // entries open the same page.
  return Configuration.getDataForUser()?.topUpEnabled
    ? { action: 'VOUCHER_TRANSACTIONS', description: 'VOUCHERS.voucherTransactions.description', opens }
    : { ...redeems, opens };
}

/** The menu entries that open the lists of vouchers that the user bought. */
export function createVoucherListActions(): readonly VoucherMenuEntry[] {
  // From 4.15 on a single entry opens the search without a preset filter; older servers get two
  // entries, each with a preset status.
  if (!isOlderThan(15, 0)) {
    return [
      {
        action: 'VIEW_VOUCHERS',
        description: 'VOUCHERS.viewVouchers.description',
        opens: { anchor: 'VOUCHER_SEARCH' },
      },
    ];
  }
  return [
    {
      action: 'VIEW_OPEN',
      description: 'VOUCHERS.viewOpen.description',
      opens: searchFor('voucherStatus', 'OPEN'),
    },
    {
      action: 'VIEW_REDEEMED',
      description: 'VOUCHERS.viewRedeemed.description',
      opens: searchFor('voucherStatus', 'REDEEMED'),
    },
  ];
}

/**
 * The key becomes the parameter's name: searchFor('voucherStatus', 'OPEN') gives the parameters {
 * voucherStatus: 'OPEN' }. Both arguments are plain strings, so the compiler won't notice a
 * misspelt one.
 */
function searchFor(key: string, name: string): VoucherMenuEntry['opens'] {
  return { anchor: 'VOUCHER_SEARCH', parameters: { [key]: name } };
}
