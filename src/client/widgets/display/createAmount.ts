import { formatter } from '@/client/utils/format/MobileFormatter';
import { element } from '@/client/widgets/core/element';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Decimal } from '@/utils/Decimal';
import { isNegative, isPositive } from '@/utils/MobileUtils';

const STYLES = {
  plain: '',
  /** Money that came in or went out. */
  movement: 'infoBoxLabelNormalRight rowInfoAmount',
  /** The large figure of an account. */
  balance: 'infoBoxLabelNormalRight infoBoxSpace-small infoBoxLabelBalance',
};

/** An amount in the colour of its sign; null for one that is absent. */
export function createAmount(
  currency: Currency | null | undefined,
  amount: Decimal | null | undefined,
  kind: keyof typeof STYLES = 'plain',
): HTMLElement | null {
  if (!amount) return null;
  const styleName = `${isNegative(amount) ? 'amountMin' : 'amountPlus'} ${STYLES[kind]}`.trim();
  const text = formatter().formatCurrencyAmount(currency, amount);
  if (kind !== 'movement' || !isPositive(amount)) return element('span', styleName, text);
  // Colour alone doesn't tell everybody that money came in. The plus stands where a minus would: after the prefix.
  const prefix = currency?.prefix ?? '';
  const figure = element('span', styleName, prefix);
  figure.append(element('span', 'amountPlus-signed', text.slice(prefix.length)));
  return figure;
}
