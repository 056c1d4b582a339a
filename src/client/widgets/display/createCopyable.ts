import { element } from '@/client/widgets/core/element';
import { isBlank } from '@/utils/MobileUtils';

/** A text that a tap copies; null for a blank one. */
export function createCopyable(text: string | null | undefined): HTMLElement | null {
  return isBlank(text) ? null : element('span', 'copyContent', text ?? '');
}
