/*
 * Turns voucher data into text for the user: names of enum constants, money, weekdays and usage.
 * The three handlers build their message keys from the enum's own names and a prefix, so a new
 * constant also needs a message under that prefix.
 */
import { formatMoney } from '@/client/utils/format/formatMoney';
import { formatter } from '@/client/utils/format/MobileFormatter';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { keysByName, translationHandler } from '@/client/utils/text/translationHandler';
import {
  VoucherCreationTypeEnum,
  VoucherPinStatusForRedeemEnum,
  VoucherTransactionKind,
  type WeekDayEnum,
} from '@/rest/model/enums';
import type { VoucherType } from '@/rest/model/vouchers/Voucher';
import type { Decimal } from '@/utils/Decimal';

export const VoucherCreationTypeEnumTranslationHandler = translationHandler(
  keysByName(VoucherCreationTypeEnum, 'VOUCHERS.creationType.'),
);

export const VoucherPinStatusForRedeemEnumTranslationHandler = translationHandler(
  keysByName(VoucherPinStatusForRedeemEnum, 'VOUCHERS.pinStatus.'),
);

export const VoucherTransactionKindTranslatioHandler = translationHandler(
  keysByName(VoucherTransactionKind, 'VOUCHERS.voucherType.'),
);

export function formatInCurrencyOf(
  type: VoucherType | undefined,
  amount: Decimal | string | null | undefined,
): string {
  // Each step to the currency is optional, so a type without a configuration passes an undefined
  // currency to formatMoney.
  return formatMoney(type?.configuration?.currency, amount);
}

export function formatRedeemDays(days: readonly WeekDayEnum[] = []): string {
  // No days and all seven both read as any day, while three days are listed by name. The default
  // covers undefined only, not null.
  return days.length === 0 || days.length === 7
    ? message('VOUCHERS.redeemOnWeekDays.any')
    : formatter().formatWeekDays(days);
}

/**
 * Null and undefined read as the user's own usage, like false.
 */
export const formatUsage = (isGift: boolean | null | undefined): string =>
  message(isGift ? 'VOUCHERS.buyUsage.GIFT' : 'VOUCHERS.buyUsage.SELF');

/** A value with its label, for a line of a list's row; empty without the value. */
export const labelled = (label: PlainKey, value: string): string => value && `${message(label)}: ${value}`;
