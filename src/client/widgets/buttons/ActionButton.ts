import type { KeyArguments, PlainKey } from '@/client/utils/text/KeyArguments';
import type { TranslationKey } from '@/client/utils/text/MobileKeys';
import { lookUp, message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { createIcon } from '@/client/widgets/core/createIcon';
import { element } from '@/client/widgets/core/element';
import { markOpener } from '@/client/widgets/core/opens';
import { listen, type Registration } from '@/client/widgets/core/WidgetEvent';
import { Html, setContent } from '@/utils/Html';
import { isBlank, toCamelCase } from '@/utils/MobileUtils';

export interface ActionButtonOptions {
  /** A character of the icon font, or markup such as an SVG drawing. */
  readonly icon?: string;
  /** The key of the text. The element's id is made from this key, too. */
  readonly key?: PlainKey;
  readonly text?: string | Html;
  /** The element's id if there is no `key`. By default it is made from the text. */
  readonly id?: string;
  readonly description?: string;
  readonly isSecondary?: boolean;
  readonly hasPressedStyle?: boolean;
  readonly onTap?: () => void;
}

/** The colours, the picture and the style name of an identity provider's button. */
export interface ButtonLook {
  readonly backgroundColor?: string;
  readonly textColor?: string;
  readonly borderColor?: string;
  readonly image?: string;
  readonly suffix?: string;
}

/** The standard button, which all pages use. */
export class ActionButton extends AbstractWidget {
  private readonly button = element('button', 'inputButton buttonWithWidgets');
  private icon: HTMLElement | null = null;
  private text: string | Html = '';
  /** The remaining seconds of a countdown, shown after the text. */
  private remaining = '';
  private description: string | null;
  private badge: string | null = null;
  /**
   * Whether `setTextKey` has set the text. Such a text is put directly into the button if there is no icon, description
   * or badge.
   */
  private hasKey = false;
  private hasIconStyle = true;
  private clickRegistration: Registration | null = null;
  private countdown = 0;

  constructor(options: ActionButtonOptions = {}) {
    super();
    const { icon, key, text, id, description, isSecondary, hasPressedStyle = true, onTap } = options;
    this.initWidget(this.button);
    if (hasPressedStyle) ComponentEventHelper.addPressedStyle(this, 'inputButton-active');
    if (isSecondary) this.setSecondary(true);
    this.description = description ?? null;
    this.icon = icon ? createIcon(icon) : null;
    if (key) this.setTextKey(key as TranslationKey);
    else this.setText(text ?? '', id);
    if (onTap) this.setClickHandler(onTap);
  }

  addClickHandler(handler: () => void): Registration {
    return listen(this.button, 'click', handler);
  }

  /** Replaces the handler that was set before. */
  setClickHandler(handler: () => void): void {
    this.clickRegistration?.();
    this.clickRegistration = this.addClickHandler(handler);
    markOpener(this.button, handler);
  }

  isEnabled(): boolean {
    return !this.button.disabled;
  }

  setEnabled(enabled: boolean): void {
    this.button.disabled = !enabled;
    this.setDependentStyle('disabled', !enabled);
  }

  setText(text: string | Html, id?: string): void {
    this.hasKey = false;
    this.text = text;
    this.setId(isBlank(id) ? toCamelCase(String(text).replace(/ /g, '')) : id);
    this.draw();
  }

  setTextKey<K extends TranslationKey>(key: K, ...args: KeyArguments<K>): void {
    this.hasKey = true;
    this.text = lookUp(key, args);
    this.setId(key.slice(key.indexOf('.') + 1));
    this.draw();
  }

  setIcon(icon: string): void {
    this.icon = createIcon(icon);
    this.draw();
  }

  removeIcon(): void {
    this.icon = null;
    this.draw();
  }

  setIconAndText<K extends TranslationKey>(icon: string, key: K, ...args: KeyArguments<K>): void {
    this.icon = createIcon(icon);
    this.setTextKey(key, ...args);
  }

  /** Makes this button the "clear all" key of a virtual keyboard. */
  setClearAllIcon(icon: string): void {
    this.setIcon(icon);
    this.setId('clearAll');
  }

  setDescription(description: string | null): void {
    this.description = description;
    this.draw();
  }

  setBadge(badge: string | null): void {
    this.badge = badge;
    this.draw();
  }

  setSecondary(isSecondary: boolean): void {
    this.setDependentStyle('secondary', isSecondary);
  }

  setNoIconStyle(): void {
    this.hasIconStyle = false;
    this.addStyleName('noIconButtonStyle');
    this.draw();
  }

  applyStyle({ backgroundColor, textColor, borderColor, image, suffix }: ButtonLook): void {
    const { style } = this.button;
    if (backgroundColor) style.backgroundColor = backgroundColor;
    if (textColor) style.color = textColor;
    if (borderColor) style.border = `calc(1px * var(--factor, 1)) solid ${borderColor}`;
    if (suffix) this.setDependentStyle(suffix, true);
    if (!image) return;
    const picture = element('img', 'inputButton-image');
    picture.src = image;
    picture.alt = '';
    this.icon = element('span', 'inputButtonIcon', picture);
    this.setNoIconStyle();
  }

  /** Disables the button for some seconds, and shows the remaining ones after its text. */
  startCountdown(seconds: number): void {
    clearInterval(this.countdown);
    this.setEnabled(false);
    let left = seconds;
    this.countdown = window.setInterval(() => {
      this.remaining = left > 0 ? ` ${message('UI.remainingSeconds', left)}` : '';
      this.draw();
      if (left <= 0) {
        clearInterval(this.countdown);
        this.setEnabled(true);
      }
      left -= 1;
    }, 1000);
  }

  private setId(id: string | undefined): void {
    if (!isBlank(id)) this.button.id = id ?? '';
  }

  private draw(): void {
    const { icon, description, badge } = this;
    const text =
      this.text instanceof Html ? Html.join([this.text, this.remaining]) : this.text + this.remaining;
    this.button.classList.toggle('iconButton', icon !== null && this.hasIconStyle);
    if (this.hasKey && !icon && description === null && badge === null) {
      setContent(this.button, text);
      return;
    }
    const iconContainer = element('span', 'inputButtonIconContainer');
    if (icon) iconContainer.append(icon);
    const label = element('span', 'inputButtonText');
    setContent(label, text);
    const textContainer = element('span', 'inputButtonTextContainer', label);
    if (description === null) textContainer.classList.add('inputButtonTextContainer-noDescription');
    else textContainer.append(element('span', 'inputButtonDescription', description));
    if (badge !== null) {
      textContainer.classList.add('inputButtonTextContainer-withBadge');
      textContainer.append(element('span', 'inputButtonBadge', badge));
    }
    this.button.replaceChildren(iconContainer, textContainer);
  }
}
