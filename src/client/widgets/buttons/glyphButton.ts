import type { Icon } from '@/client/model/Icon';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';

/**
 * A picture of the icon font to tap.
 * @param label what a screen reader says for it
 */
export function glyphButton(styleName: string, icon: Icon, label: string): HTMLButtonElement {
  const button = element('button', styleName);
  button.setAttribute('aria-label', label);
  button.append(glyph(icon));
  return button;
}
