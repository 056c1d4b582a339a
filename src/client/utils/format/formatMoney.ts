import type { Currency } from '@/rest/model/banking/Currency';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { Decimal } from '@/utils/Decimal';
import { formatter } from './MobileFormatter';

/** An amount as the server sent it, or one worked out here; empty when it is absent. */
export function formatMoney(
  currency: Currency | null | undefined,
  amount: Decimal | string | number | null | undefined,
): string {
  return formatter().formatCurrencyAmount(currency, JsonHelper.getBigDecimal({ amount }, 'amount'));
}
