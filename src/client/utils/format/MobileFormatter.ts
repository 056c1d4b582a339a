/*
 * Turns values of the server into texts in the user's language and formats. The methods read the
 * raw value through `JsonHelper` or `Decimal`, pass numbers and dates to the inherited methods,
 * and put the results into translated messages. Custom fields are handed on together with this
 * formatter, so that they come out in the same style. Callers get one shared instance from
 * `formatter()`, which lives until `dropFormatter()` is called; ranges of any kind end in
 * `formatRange`, where an empty text means an open end.
 */
import type { AddressDistance } from '@/client/model/AddressDistance';
import type { FileSize } from '@/client/model/files/FileSize';
import type { IntegerRange } from '@/client/model/IntegerRange';
import type { CurrencyAmount } from '@/client/model/payments/CurrencyAmount';
import { getTransactionAccount } from '@/client/utils/compatibility/banking';
import { getCustomFieldText } from '@/client/utils/customFields/customFieldTexts';
import { cleanHtml } from '@/client/utils/text/cleaner';
import {
  DistanceUnitEnumTranslationHandler,
  TimeFieldHelper,
  WeekDayTranslationHandler,
} from '@/client/utils/text/enumTranslationHandlers';
import { message } from '@/client/utils/text/TranslationHelper';
import type { TranslationHandler } from '@/client/utils/text/translationHandler';
import { withinSentence } from '@/client/utils/text/withinSentence';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Transaction } from '@/rest/model/banking/Transaction';
import type { CustomFieldValue } from '@/rest/model/common/CustomField';
import type { AdKind, DistanceUnitEnum, WeekDayEnum } from '@/rest/model/enums';
import { TimeFieldEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { DatePeriod, NumberRange, TimeInterval } from '@/rest/model/json/ranges';
import type { Address } from '@/rest/model/users/Address';
import { Decimal } from '@/utils/Decimal';
import type { Html } from '@/utils/Html';
import type { Maybe } from '@/utils/Maybe';
import { isBlank } from '@/utils/MobileUtils';
import { EntityFormatter } from './EntityFormatter';
import { getDecimalDigits } from './getDecimalDigits';

/** Formats values of the server for the user. An absent value gives an empty text. */
export class MobileFormatter extends EntityFormatter {
  // Numbers and amounts

  formatOneDecimal(value: Maybe<number>): string {
    return value == null ? '' : this.formatNumber(Decimal.of(value), 1);
  }

  /** @param fraction 1 means 100% */
  formatPercentage(fraction: Maybe<number>): string {
    // Multiplied as a decimal to avoid the errors of binary fractions: 0.453 gives exactly 45.3.
    return fraction == null ? '' : `${this.formatNumber(Decimal.of(fraction).multiply(Decimal.of(100)), 1)}%`;
  }

  /**
   * Zero is shown, as only a missing amount gives an empty text. Without a currency the number
   * stands alone. The minus sign belongs to the number and so follows the prefix: -5 with the
   * prefix "€ " and no decimals gives "€ -5".
   */
  formatCurrencyAmount(currency: Maybe<Currency>, amount: Maybe<Decimal>): string {
    if (!amount) return '';
    const number = this.formatNumber(amount, getDecimalDigits(currency));
    return `${currency?.prefix ?? ''}${number}${currency?.suffix ?? ''}`;
  }

  formatAmount(value: Maybe<CurrencyAmount>): string {
    return this.formatCurrencyAmount(value?.currency, value?.amount);
  }

  formatFileSize(size: FileSize | null): string {
    if (!size) return '';
    return `${this.formatInteger(size.amount)} ${message(`UI.fileSize.${size.unit}`)}`;
  }

  /** Formats a rate that is counted in days, such as "2 Days + 12 hours". */
  formatDays(rate: Maybe<Decimal>): string {
    if (!rate) return '';
    // From here on `rest` is the fraction of the unit just split off: of a day, then of an hour,
    // then of a minute.
    let [days, rest] = splitWhole(rate);
    let hours: number;
    let minutes: number;
    [hours, rest] = splitWhole(rest.multiply(Decimal.of(24)));
    [minutes, rest] = splitWhole(rest.multiply(Decimal.of(60)));
    // Rounds from the smallest unit up, so the order matters. For 0.99999 days there are 23 hours,
    // 59 minutes and 59 seconds: the seconds make it 60 minutes, and these make it 24 hours.
    // Exactly 30 seconds or 30 minutes don't round up.
    if (rest.multiply(Decimal.of(60)).setScale(0).toNumber() > 30) minutes += 1;
    if (minutes > 30) hours += 1;
    // Rounding can fill up the day. The hours are then carried over, so that "1 Day" is shown and
    // not "0 Day + 24 hours".
    if (hours === 24) {
      days += 1;
      hours = 0;
    }
    // Zero days take the singular here, as in "0 Day + 6 hours".
    const text = `${days} ${message(days <= 1 ? 'UI.day' : 'UI.days')}`;
    return hours === 0 ? text : `${text} + ${hours} ${message(hours === 1 ? 'UI.hour' : 'UI.hours')}`;
  }

  formatTimeInterval(interval: Maybe<TimeInterval>): string {
    const amount = JsonHelper.getInteger(interval, 'amount');
    const field = JsonHelper.getEnum(interval, TimeFieldEnum, 'field');
    // Compared with null because an amount of 0 is valid and must be shown.
    if (amount === null || !field) return '';
    // Only 1 takes the singular, so 0 gets the plural, unlike in `formatDays`.
    const unit = amount === 1 ? TimeFieldHelper.getSingularKey(field) : TimeFieldHelper.getPluralKey(field);
    return `${this.formatInteger(amount)} ${withinSentence(message(unit))}`;
  }

  // Periods and ranges

  formatDatePeriod(period: Maybe<DatePeriod>): string {
    return formatRange(
      this.formatDate(JsonHelper.getDateTime(period, 'begin')),
      this.formatDate(JsonHelper.getDateTime(period, 'end')),
    );
  }

  formatNumberRange(range: Maybe<NumberRange>, decimals: number): string {
    // A missing bound gives an empty text, which `formatRange` takes as an open end.
    const format = (bound: 'min' | 'max') =>
      this.formatNumber(JsonHelper.getBigDecimal(range, bound), decimals);
    return formatRange(format('min'), format('max'));
  }

  formatIntegerRange(range: IntegerRange): string {
    return formatRange(this.formatInteger(range.minimum), this.formatInteger(range.maximum));
  }

  formatWeekDays(days: Maybe<readonly Maybe<WeekDayEnum>[]>): string {
    return this.formatEnums(days, WeekDayTranslationHandler);
  }

  formatAdKind(kind: Maybe<AdKind>): string {
    return kind ? message(`MARKETPLACE.${kind}`) : '';
  }

  formatEnums<Constant extends string>(
    constants: Maybe<readonly Maybe<Constant>[]>,
    handler: TranslationHandler<Constant>,
  ): string {
    // A constant without a translation is dropped by `flatMap`, so it leaves no empty item between
    // the commas.
    return (constants ?? []).flatMap((constant) => handler.translate(constant) ?? []).join(', ');
  }

  formatBoolean(value: Maybe<boolean>): string {
    // A missing value reads as "no", not as an empty text.
    return message(value ? 'UI.yes' : 'UI.no');
  }

  /** The distance filter of a search, such as "10 km near me". */
  formatDistanceFilter(
    distance: Maybe<AddressDistance>,
    address: Maybe<Address>,
    unit: Maybe<DistanceUnitEnum>,
  ): string {
    // A distance of 0 is kept; only a missing one means that there is no filter.
    if (distance?.maxDistance == null) return '';
    const unitText = DistanceUnitEnumTranslationHandler.translate(unit) ?? '';
    const reach = `${Math.trunc(distance.maxDistance)} ${unitText}`;
    if (!address?.location) return reach;
    // An address without an id is the phone's own position.
    return `${reach} ${isBlank(address.id) ? message('UI.nearMe') : message('UI.nearFrom', address.name)}`;
  }

  /** Who may authorise a pending payment. */
  formatAwaitingAuthorization(transaction: Transaction): string {
    if (transaction.authorizationType === 'operator') {
      const payer = getTransactionAccount(transaction, true);
      return payer
        ? message('PAYMENTS.awaitingAuthorizationBy.operatorOwner', this.formatDisplayName(payer.user))
        : '';
    }
    const level = transaction.authorizationLevelData;
    if (!level) return '';
    // Tests whether the list was sent, not whether it has entries: an empty array is truthy.
    const brokers = level.brokers ? 'broker' : 'missingBroker';
    // The order here is the order in the text. Flags that are false or missing leave a falsy
    // entry, which is filtered out below.
    const allowed = [
      level.allowPayer && 'payer',
      level.allowReceiver && 'receiver',
      level.allowBroker && brokers,
      level.allowAdmin && 'admin',
    ] as const;
    return allowed
      .flatMap((who) => (who ? [message(`PAYMENTS.awaitingAuthorizationBy.${who}`)] : []))
      .join(', ');
  }

  /** Returns rich text as markup, unless `asText` is true; all other types give plain text. */
  formatCustomFieldValue(value: Maybe<CustomFieldValue>, asText: true): string;
  /**
   * For callers that know only at run time which form they need; they must handle both results.
   */
  formatCustomFieldValue(value: Maybe<CustomFieldValue>, asText: boolean): string | Html;
  formatCustomFieldValue(value: Maybe<CustomFieldValue>, asText: boolean): string | Html {
    const type = value?.field?.type;
    if (!value || !type) return '';
    if (type === 'richText' && !asText) return cleanHtml(value.stringValue);
    // Passing this formatter on keeps numbers in custom fields in the same format as the rest of
    // the page that holds it.
    return getCustomFieldText(value, this);
  }
}

let shared: MobileFormatter | null = null;

/** The formatter for the current formats of numbers, dates and times. */
export function formatter(): MobileFormatter {
  // Created on first use and then shared, so the formats must be stored before the first call or
  // `dropFormatter` must be called after it.
  shared ??= new MobileFormatter();
  return shared;
}

/** Called when the formats of numbers, dates and times may have changed: the next formatter reads them again. */
export function dropFormatter(): void {
  // Formatters that were already handed out go on working, with the number format they started
  // with.
  shared = null;
}

/** An empty text is an open end of the range. */
function formatRange(from: string, to: string): string {
  if (from && to) return message('UI.rangeFromTo', from, to);
  if (from) return message('UI.rangeFrom', from);
  // If both ends are open, this returns the empty `to` and not a message.
  return to && message('UI.rangeTo', to);
}

/**
 * Cuts off towards zero, so that the two parts add up to the value again: 2.5 gives 2 and 0.5.
 */
function splitWhole(value: Decimal): [whole: number, rest: Decimal] {
  const whole = value.truncate(0);
  return [whole.toNumber(), value.subtract(whole)];
}
