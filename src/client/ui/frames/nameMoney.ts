import { message } from '@/client/utils/text/TranslationHelper';
import type { Part } from '@/client/widgets/core/parts';
import { isBlank } from '@/utils/MobileUtils';

/**
 * Names a payment on other pages, such as "€ 5.00 from Ben Okafor". The amount comes first in all languages, so that no
 * line ends within it. A party that isn't a text is left out.
 */
export function nameMoney(amount: string, { from, to }: { from?: Part; to?: Part }): string {
  const isNamed = (party: Part): party is string => typeof party === 'string' && !isBlank(party);
  const sent = isNamed(from) ? message('PAYMENTS.amountFrom', amount, from) : amount;
  return isNamed(to) ? message('PAYMENTS.amountTo', sent, to) : sent;
}
