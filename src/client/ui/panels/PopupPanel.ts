import { type ShownPopup, shell } from '@/client/utils/shell';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';

/** The layer above the page: the open popup, and a notice above it. */
export class PopupPanel extends AbstractWidget {
  private readonly notification = element('div', 'popupNotification');
  private readonly content = element('div', 'popupContent');
  private popup: ShownPopup | null = null;
  private isPressedOutside = false;

  constructor() {
    super();
    const container = createBlock('popupContainer noBodySelect', this.notification, this.content);
    this.notification.setAttribute('aria-live', 'polite');
    container.addEventListener('pointerdown', ({ target }) => {
      this.isPressedOutside = this.isOutside(target);
    });
    container.addEventListener('click', (event) => this.onClick(event));
    this.initWidget(container);
    this.setVisible(false);
  }

  setPopup(popup: ShownPopup | null): void {
    this.popup = popup;
    this.content.replaceChildren(...(popup ? [popup.element] : []));
    this.setDependentStyle('nobackground', popup?.hasNoBackground ?? false);
  }

  /** The content of the open popup; null if none is open. */
  getOpen(): Element | null {
    return this.isVisible() ? this.content.firstElementChild : null;
  }

  setNotification(notice: HTMLElement | null): void {
    this.notification.replaceChildren(...(notice ? [notice] : []));
  }

  private onClick({ target }: MouseEvent): void {
    // Otherwise the mouse was drawn over a text in the popup, and beyond it.
    if (this.isPressedOutside && this.isOutside(target) && this.popup?.closesOnOutsideClick) {
      shell().popups.hide();
    }
  }

  private isOutside(target: EventTarget | null): boolean {
    const around = [this.element, this.notification, this.content, this.popup?.element];
    return around.some((layer) => layer === target);
  }
}
