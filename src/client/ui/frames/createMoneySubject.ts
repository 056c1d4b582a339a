import { Subject } from '@/client/utils/Subject';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Part } from '@/client/widgets/core/parts';
import { isBlank } from '@/utils/MobileUtils';

/**
 * Names a payment on other pages, such as "€ 5.00 from Ben Okafor". Once the user has logged out, only its amount is
 * named. A party that isn't a text is left out.
 */
export function createMoneySubject(
  amount: string,
  { from, to }: { readonly from?: Part; readonly to?: Part } = {},
): Subject {
  const isNamed = (party: Part): party is string => typeof party === 'string' && !isBlank(party);
  const sent = isNamed(from) ? message('PAYMENTS.amountFrom', amount, from) : amount;
  return new Subject(isNamed(to) ? message('PAYMENTS.amountTo', sent, to) : sent, amount);
}
