import { cleanHtml } from '@/client/utils/text/cleaner';
import type { Currency } from '@/rest/model/banking/Currency';
import type { RunOperationResultColumnTypeEnum } from '@/rest/model/enums';
import { DateTime } from '@/rest/model/json/DateTime';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { ResultColumn } from '@/rest/model/operations/ResultColumn';
import { Decimal } from '@/utils/Decimal';
import { Html } from '@/utils/Html';
import { isBlank, isTrue } from '@/utils/MobileUtils';
import { formatter } from './MobileFormatter';

/** Keeps the row of an empty cell as high as other rows. */
const EMPTY_CELL = Html.trust('&nbsp;');

const UNCHANGED = -1;
const MAX_DECIMALS = 9;

interface AmountCell {
  readonly amount: unknown;
  readonly currency?: Currency;
}

const CELL_TEXTS: Readonly<
  Record<RunOperationResultColumnTypeEnum, (value: unknown, column: ResultColumn) => string>
> = {
  boolean: (value) => formatter().formatBoolean(isTrue(value)),
  currencyAmount: (value) => {
    const { amount, currency } = value as AmountCell;
    // A response's null members are dropped: an empty amount without a currency is an empty object.
    const isEmpty = typeof value === 'object' && Object.keys(value ?? {}).length === 0;
    if (isEmpty || (currency && isBlank(amount))) return '';
    return formatter().formatCurrencyAmount(currency, Decimal.parse(String(amount).trim()));
  },
  date: (value) => formatter().formatDateTime(DateTime.parse(String(value))),
  number: (value, column) => {
    const decimals = JsonHelper.getInteger(column, 'decimalDigits') ?? UNCHANGED;
    return decimals < 0 || decimals > MAX_DECIMALS
      ? ownText(value)
      : formatter().formatNumber(Decimal.parse(String(value).trim()), decimals);
  },
  string: ownText,
};

/**
 * Formats a cell in the result of a custom operation. Scripts on the server write its texts, which may contain markup.
 * A value that doesn't fit the type of its column is shown as it is.
 * @param column absent for a heading
 */
export function formatResultCell(value: unknown, column?: ResultColumn | null): Html {
  const text = value == null ? '' : toText(value, column ?? {});
  if (isBlank(text)) return EMPTY_CELL;
  return (column?.type ?? 'string') === 'string' ? cleanHtml(text) : Html.escape(text);
}

function toText(value: unknown, column: ResultColumn): string {
  const format = (column.type && CELL_TEXTS[column.type]) || ownText;
  try {
    return format(value, column);
  } catch {
    return ownText(value);
  }
}

/** The value as it is. Unlike in other texts, the digits of numbers aren't grouped. */
function ownText(value: unknown): string {
  return typeof value === 'number' ? Decimal.of(value).toPlainString() : formatter().formatValue(value);
}
