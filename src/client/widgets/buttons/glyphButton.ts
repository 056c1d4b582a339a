import type { Icon } from '@/client/model/Icon';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';

/**
 * A button that shows only a picture of the icon font.
 * @param label what a screen reader reads in place of the picture
 */
export function glyphButton(styleName: string, icon: Icon, label: string): HTMLButtonElement {
  const button = element('button', styleName, glyph(icon));
  button.setAttribute('aria-label', label);
  return button;
}
