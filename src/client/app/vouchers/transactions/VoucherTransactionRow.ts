/*
 * Turns a voucher transaction into a list row with the user, the date, the amount and optional
 * lines. The options let the lists share this row although their transactions carry different
 * data: a list may have to supply the currency, and decides whether to name who made the
 * transaction and its kind.
 */
import { Icon } from '@/client/model/Icon';
import { getVoucherTitle } from '@/client/utils/compatibility/vouchers';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatMoment } from '@/client/utils/format/serverDates';
import { createPart } from '@/client/widgets/core/parts';
import { ListRow } from '@/client/widgets/lists/ListRow';
import type { Currency } from '@/rest/model/banking/Currency';
import { VoucherTransactionKind } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { VoucherTransaction } from '@/rest/model/vouchers/Voucher';
import { isNegative } from '@/utils/MobileUtils';
import { formatInCurrencyOf, labelled, VoucherTransactionKindTranslatioHandler } from '../voucherTexts';

/**
 * The list of a single voucher supplies a currency if it has one; the list of a user's
 * transactions leaves it out.
 */
export interface VoucherTransactionRowOptions {
  /** The currency for transactions that don't include the type of their voucher. */
  readonly currency?: Currency | null;
  /**
   * If true, the row names who made the transaction, unless that is the user already shown in the
   * title.
   */
  readonly showsBy: boolean;
  /** If false, only chargebacks are labeled with their kind. */
  readonly showsEveryKind: boolean;
}

export class VoucherTransactionRow extends ListRow {
  constructor(
    transaction: VoucherTransaction,
    { currency, showsBy, showsEveryKind }: VoucherTransactionRowOptions,
  ) {
    const { user, by, date, kind, type } = transaction;
    const amount = JsonHelper.getBigDecimal(transaction, 'amount');
    // With a type, -20 is shown as 20 and just the style tells that it is negative. Without a
    // type, the amount keeps its sign and is formatted in the currency from the options.
    const figure = type ? formatInCurrencyOf(type, amount?.abs()) : formatMoney(currency, amount);
    // Chargebacks are labeled even in a list that otherwise hides the kinds, since they would look
    // like ordinary redeems there.
    const showsKind = showsEveryKind || kind === VoucherTransactionKind.CHARGEBACK;
    super({
      picture: { image: user?.image, icon: Icon.USER },
      title: formatter().formatDisplayName(user),
      sub: formatMoment(date),
      lines: [
        showsKind && VoucherTransactionKindTranslatioHandler.translate(kind),
        getVoucherTitle(type),
        showsBy &&
          !EntityHelper.areSame(by, user) &&
          labelled('VOUCHERS.by', formatter().formatDisplayName(by)),
      ],
      figure: createPart(isNegative(amount) ? 'amountMin' : 'amountPlus', figure),
    });
  }
}
