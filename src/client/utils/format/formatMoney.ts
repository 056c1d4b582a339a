import type { Currency } from '@/rest/model/banking/Currency';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Decimal } from '@/utils/Decimal';
import { formatter } from './MobileFormatter';

/** Formats an amount that the server sent or the application calculated; empty if it is absent. */
export function formatMoney(
  currency: Currency | null | undefined,
  amount: Decimal | string | number | null | undefined,
): string {
  return formatter().formatCurrencyAmount(currency, JsonHelper.getBigDecimal({ amount }, 'amount'));
}
