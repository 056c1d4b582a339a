import { element } from '@/client/widgets/core/element';
import { isBlank } from '@/utils/MobileUtils';

/** The colour of the chip. Includes the values of `CircleStatus`, so that one can be passed as a tone. */
export type StatusTone = 'accepted' | 'waiting' | 'canceled' | 'neutral';

/** A chip that shows a status; null when there is no text. */
export function createStatus(
  text: string | null | undefined,
  tone: StatusTone = 'neutral',
): HTMLElement | null {
  return isBlank(text) ? null : element('span', `rowStatus rowStatus-${tone}`, text ?? '');
}
