import type { Icon } from '@/client/model/Icon';
import { element } from './element';

/** A picture of the icon font. It is hidden from screen readers, which would read its character as a letter. */
export function glyph(icon: Icon, styleName = ''): HTMLSpanElement {
  const picture = element('span', `glyph ${styleName}`.trim(), icon);
  picture.setAttribute('aria-hidden', 'true');
  picture.translate = false;
  return picture;
}
