import { message } from '@/client/utils/text/TranslationHelper';
import { createAmount } from '@/client/widgets/display/createAmount';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Decimal } from '@/utils/Decimal';
import { isNegative } from '@/utils/MobileUtils';

/** A total, whose color shows if it's negative, or a text that says that the server sent none. */
export function createTotal(
  currency: Currency | undefined,
  total: Decimal | null,
  kind: 'plain' | 'balance' = 'plain',
): HTMLElement | string {
  const figure = createAmount(currency, total, kind);
  figure?.classList.toggle('amountNegative', isNegative(total));
  return figure ?? message('TRANSACTIONS.unavailable');
}
