import { element } from '@/client/widgets/core/element';
import { isBlank } from '@/utils/MobileUtils';

/** The first three are the constants of `CircleStatus`. */
export type StatusTone = 'accepted' | 'waiting' | 'canceled' | 'neutral';

/** A chip that shows a status; null when there is no text. */
export function createStatus(
  text: string | null | undefined,
  tone: StatusTone = 'neutral',
): HTMLElement | null {
  return isBlank(text) ? null : element('span', `rowStatus rowStatus-${tone}`, text ?? '');
}
