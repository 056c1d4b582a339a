import { formatter } from '@/client/utils/format/MobileFormatter';
import { element } from '@/client/widgets/core/element';
import type { Currency } from '@/rest/model/banking/Currency';
import type { Decimal } from '@/utils/Decimal';
import { isNegative, isPositive } from '@/utils/MobileUtils';
import { fitFigure } from './fitFigure';

const STYLES = {
  plain: '',
  /** Money that was received or paid. */
  movement: 'infoBoxLabelNormalRight rowInfoAmount',
  /** The large balance of an account. */
  balance: 'infoBoxLabelNormalRight infoBoxSpace-small infoBoxLabelBalance',
};

/** An amount in the colour for its sign; null when there is no amount. */
export function createAmount(
  currency: Currency | null | undefined,
  amount: Decimal | null | undefined,
  kind: keyof typeof STYLES = 'plain',
): HTMLElement | null {
  if (!amount) return null;
  const styleName = `${isNegative(amount) ? 'amountMin' : 'amountPlus'} ${STYLES[kind]}`.trim();
  const text = formatter().formatCurrencyAmount(currency, amount);
  if (kind !== 'movement' || !isPositive(amount)) {
    const whole = element('span', styleName, text);
    if (kind === 'balance') fitFigure(whole);
    return whole;
  }
  // Not everybody sees the colour, so received money also has a plus. It follows the prefix, as a minus would.
  const prefix = currency?.prefix ?? '';
  return element('span', styleName, prefix, element('span', 'amountPlus-signed', text.slice(prefix.length)));
}
