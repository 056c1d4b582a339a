/*
 * Turns the server's data for a purchase into a box of labelled rows, followed by notes. Values
 * are formatted on the way, and limits that would only repeat a fixed amount are left out.
 */
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { formatDay } from '@/client/utils/format/serverDates';
import { message } from '@/client/utils/text/TranslationHelper';
import type { DetailsBox } from '@/client/widgets/forms/DetailsBox';
import { TimeFieldEnum, VoucherGiftEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { DataForBuy } from '@/rest/model/vouchers/voucherData';
import { createInformationBox, row } from '../voucherParts';
import { formatRedeemDays } from '../voucherTexts';

/** The conditions of the voucher type, and the account that pays for the voucher. */
export function createTermsBox(data: DataForBuy, isSending: boolean): DetailsBox {
  const { account, type, amountRange } = data;
  const fixed = JsonHelper.getBigDecimal(data, 'fixedAmount');
  // Gives false for a limit equal to the fixed amount. With a fixed amount of 20, a minimum of 20
  // gets no text, while a maximum of 50 is formatted in the currency of the account.
  const formatLimit = (end: 'min' | 'max') => {
    const limit = JsonHelper.getBigDecimal(amountRange, end);
    return !limit?.equals(fixed) && formatMoney(account?.currency, limit);
  };
  return createInformationBox()
    .addRows(
      row('VOUCHERS.originAccount', account?.type?.name),
      row('VOUCHERS.originAccountNumber', account?.number),
      row('VOUCHERS.availableBalance', formatMoney(account?.currency, account?.status?.availableBalance)),
      row('VOUCHERS.minTimeToRedeem', formatWaitingTime(data)),
      row('VOUCHERS.expirationDate', formatDay(data.expirationDate)),
      row('VOUCHERS.redeemOnWeekDays', formatRedeemDays(data.redeemOnWeekDays)),
      row('VOUCHERS.buyMinAmount', formatLimit('min')),
      row('VOUCHERS.buyMaxAmount', formatLimit('max')),
    )
    .addNote(!isSending && type?.gift === VoucherGiftEnum.NEVER && message('VOUCHERS.buyUsage.alwaysSelf'))
    .addNote(type?.voucherDescription);
}

/**
 * Gives null if no waiting time is set; an amount of 0 still counts as set.
 */
function formatWaitingTime({ minimumTimeToRedeem: time, redeemAfterDate }: DataForBuy): string | null {
  if (time?.amount === undefined) return null;
  const text = message('VOUCHERS.minTimeToRedeemAfterBuy', formatter().formatTimeInterval(time));
  // A waiting time in hours or minutes is shown without a date. For 3 days the day from
  // redeemAfterDate follows in brackets, if there is one; for 12 hours the text stands alone.
  const isShort = time.field === TimeFieldEnum.HOURS || time.field === TimeFieldEnum.MINUTES;
  const day = isShort ? '' : formatDay(redeemAfterDate);
  return day ? `${text} (${day})` : text;
}
