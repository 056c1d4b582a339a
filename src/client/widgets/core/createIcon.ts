import { cleanHtml } from '@/client/utils/text/cleaner';
import { Html, setContent } from '@/utils/Html';
import { cleanSvg } from './cleanSvg';
import { element } from './element';

/**
 * The picture of a button: a character of the icon font or, if an administrator defined the button, markup. A drawing
 * is scaled to the size of the text.
 */
export function createIcon(icon: string): HTMLSpanElement {
  const picture = element('span', 'inputButtonIcon');
  picture.setAttribute('aria-hidden', 'true');
  picture.translate = false;
  if (/<svg\s/i.test(icon)) {
    const drawing = cleanSvg(icon);
    drawing?.setAttribute('width', '1em');
    drawing?.setAttribute('height', '1em');
    picture.classList.add('inputButtonSvg');
    if (drawing) picture.append(drawing);
  } else {
    // "<" and "&" are characters of the icon font, too, so a single character is never markup.
    setContent(picture, icon.length > 1 ? Html.trust(cleanHtml(icon).markup) : icon);
  }
  return picture;
}
