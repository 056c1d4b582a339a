import { messageHtml } from '@/client/utils/text/TranslationHelper';
import { unbroken } from '@/client/utils/text/unbroken';
import type { Part } from '@/client/widgets/core/parts';
import type { Html } from '@/utils/Html';
import { isBlank } from '@/utils/MobileUtils';

/** Names a payment on other pages, such as "€ 5.00 from Ben Okafor". A party that isn't a text is left out. */
export function nameMoney(amount: string, { from, to }: { from?: Part; to?: Part }): Html {
  const isNamed = (party: Part): party is string => typeof party === 'string' && !isBlank(party);
  const money = unbroken(amount);
  const sent = isNamed(from) ? messageHtml('PAYMENTS.amountFrom', money, from) : money;
  return isNamed(to) ? messageHtml('PAYMENTS.amountTo', sent, to) : sent;
}
