import { Icon } from '@/client/model/Icon';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { createBlock } from '@/client/widgets/core/parts';
import { awaitPicture, forgetPicture } from './pictures';

/** Shows a picture that needs the user's session to load, or a replacement for it. */
export class ThumbnailHolder extends AbstractWidget {
  constructor(private readonly showsSpinner = false) {
    super();
    this.initWidget(element('div'));
  }

  loadImage(address: string): void {
    this.element.replaceChildren(...(this.showsSpinner ? [createSpinner()] : []));
    awaitPicture(this.element, address);
  }

  /** Shows a character of the icon font, or a text such as a user's initial. */
  setIcon(text: string, isIcon: boolean): void {
    forgetPicture(this.element);
    this.element.replaceChildren(isIcon ? glyph(text as Icon) : element('span', '', text));
    this.setDependentStyle('noIcon', !isIcon);
  }
}

function createSpinner(): HTMLElement {
  return createBlock('spinnerContainer', createBlock('spinner', glyph(Icon.SPINNER)));
}
