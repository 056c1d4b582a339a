/*
 * Wraps an icon button and an optional separator in one block and forwards calls to the button.
 * Taps and styles thus apply to the button alone, not to the separator.
 */
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '../core/parts';
import { IconButton, type IconButtonOptions } from './IconButton';

export interface TopBarButtonOptions extends IconButtonOptions {
  readonly isLeft?: boolean;
  readonly hasSeparator?: boolean;
}

/** A button on one side of the top bar. */
export class TopBarButton extends AbstractWidget {
  private readonly button: IconButton;

  constructor({ isLeft = false, hasSeparator = true, ...button }: TopBarButtonOptions) {
    super();
    this.button = new IconButton(button);
    // Assigning className replaces all classes on the button, so this has to come before any
    // dependent style is added.
    this.button.element.className = `topBarItem ${isLeft ? 'topBarLeft' : 'topBarRight'}`;
    const separator = element('div', `topBarSeparator ${isLeft ? 'leftSeparator' : 'rightSeparator'}`);
    // Without a separator, false is passed in place of the element. On both sides the separator is
    // handed over after the button.
    this.initWidget(createBlock('', this.button, hasSeparator && separator));
  }

  addTapHandler(command: () => void): void {
    this.button.addTapHandler(command);
  }

  setLabel(label: string): void {
    this.button.setLabel(label);
  }

  get info(): string {
    return this.button.info;
  }

  /** A blank text hides the badge. */
  setInfo(info: string | null): void {
    this.button.setInfo(info);
  }

  addDependentStyle(suffix: string): void {
    this.button.setDependentStyle(suffix, true);
  }
}
