import { type ShownPopup, shell } from '@/client/utils/shell';
import { AbstractWidget, type Content, elementOf } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '../core/parts';

/** Base of everything that opens over the page. Only one popup is open at a time. */
export abstract class Popup extends AbstractWidget implements ShownPopup {
  closesOnOutsideClick = true;
  /** Whether the back buttons and the Escape key close the popup. */
  closesOnBack = true;
  hasNoBackground = false;
  protected readonly contentBox = element('div', 'contentBox');

  /** @param label what a screen reader says when the popup opens */
  constructor(label: string | null = null) {
    super();
    this.contentBox.setAttribute('role', 'dialog');
    this.contentBox.tabIndex = -1;
    this.setLabel(label);
    this.initWidget(createBlock('popupCell', this.contentBox));
  }

  addContent(...contents: readonly Content[]): void {
    this.contentBox.append(...contents.map(elementOf));
  }

  /** True while any popup is open, even if it isn't this one. */
  override isVisible(): boolean {
    return shell().popups.isShowing();
  }

  override setVisible(visible: boolean): void {
    if (visible) shell().popups.show(this);
    else shell().popups.hide();
  }

  /** Closes this popup, but not another one that has replaced it. */
  hideIfShown(): void {
    if (this.element.isConnected && this.isVisible()) this.setVisible(false);
  }

  keepsNotificationOnTop(): boolean {
    return false;
  }

  onShow(): void {}

  protected setLabel(label: string | null): void {
    if (label) this.contentBox.setAttribute('aria-label', label);
  }
}
