import type { Icon } from '@/client/model/Icon';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { isBlank } from '@/utils/MobileUtils';

export interface IconButtonOptions {
  readonly icon: Icon;
  /** What a screen reader says for the picture. */
  readonly label: string;
}

/** A picture to tap, with a small text such as an unread count. */
export class IconButton extends AbstractWidget {
  private label: string;
  private readonly infoLabel = element('span', 'info');

  constructor({ icon, label }: IconButtonOptions) {
    super();
    this.label = label;
    this.initWidget(element('button', '', glyph(icon, 'icon'), this.infoLabel));
    this.setInfo(null);
  }

  addTapHandler(command: () => void): void {
    ComponentEventHelper.addTapHandler(this, command, true);
  }

  /** Changes the label, for a button that stays on screen when the user changes the language. */
  setLabel(label: string): void {
    this.label = label;
    this.setInfo(this.info);
  }

  get info(): string {
    return this.infoLabel.textContent ?? '';
  }

  setInfo(info: string | null): void {
    const text = isBlank(info) ? '' : (info ?? '');
    this.infoLabel.textContent = text;
    this.infoLabel.hidden = text === '';
    this.element.setAttribute('aria-label', text ? `${this.label} (${text})` : this.label);
  }
}
