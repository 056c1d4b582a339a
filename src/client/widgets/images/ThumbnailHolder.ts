import { Icon } from '@/client/model/Icon';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { fetchBlob } from '@/rest/fetchBlob';
import { ResponseCallback } from '@/rest/ResponseCallback';

/** Shows a picture that needs the user's session to load, or a replacement for it. */
export class ThumbnailHolder extends AbstractWidget {
  /** The address of the picture that was requested last. The responses to earlier requests are ignored. */
  private address: string | null = null;

  constructor(private readonly showsSpinner = false) {
    super();
    this.initWidget(element('div'));
  }

  loadImage(address: string): void {
    this.address = address;
    const spinner = this.showsSpinner ? createSpinner() : null;
    this.element.replaceChildren(...(spinner ? [spinner] : []));
    const onImage = (data: string) => {
      if (this.address !== address) return;
      spinner?.remove();
      this.setImage(data);
    };
    fetchBlob(
      address,
      ResponseCallback.of(onImage, () => spinner?.remove()),
    );
  }

  /** Shows a character of the icon font, or a text such as a user's initial. */
  setIcon(text: string, isIcon: boolean): void {
    this.address = null;
    this.setImage('');
    this.element.replaceChildren(isIcon ? glyph(text as Icon) : element('span', '', text));
    this.setDependentStyle('noIcon', !isIcon);
  }

  private setImage(data: string): void {
    const { style } = this.element;
    style.backgroundImage = data && `url(${JSON.stringify(data)})`;
    style.backgroundColor = data && 'transparent';
  }
}

function createSpinner(): HTMLElement {
  const spinner = element('div', 'spinner');
  spinner.append(glyph(Icon.SPINNER));
  const container = element('div', 'spinnerContainer');
  container.append(spinner);
  return container;
}
