import { lowerCaseFirst } from '@/utils/MobileUtils';
import { setDependentStyle } from './dependentStyle';

/** What can be put into a panel. */
export type Content = AbstractWidget | HTMLElement;

export function elementOf(content: Content): HTMLElement {
  return content instanceof AbstractWidget ? content.element : content;
}

/**
 * Base of everything that a page is made of. It wraps one root element, which is set once in the constructor and gets
 * the style name of the class, which themes select.
 */
export abstract class AbstractWidget {
  private root: HTMLElement | undefined;

  get element(): HTMLElement {
    if (!this.root) throw new Error(`${this.constructor.name} has no root element`);
    return this.root;
  }

  /** "ActionButton" becomes "actionButton". A class without a name takes that of its nearest named base class. */
  static buildStyleName(type: object): string {
    let named = type as { readonly name?: string } | null;
    while (named && !named.name) named = Object.getPrototypeOf(named);
    return lowerCaseFirst(named?.name ?? '');
  }

  protected initWidget(content: Content): void {
    if (this.root) throw new Error(`${this.constructor.name} has a root element already`);
    this.root = elementOf(content);
    this.root.classList.add(AbstractWidget.buildStyleName(this.constructor));
  }

  setVisible(visible: boolean): void {
    this.element.hidden = !visible;
  }

  isVisible(): boolean {
    return !this.element.hidden;
  }

  addStyleName(...names: string[]): void {
    this.element.classList.add(...names);
  }

  removeStyleName(...names: string[]): void {
    this.element.classList.remove(...names);
  }

  /** Adds or removes a style name for a state: the first class of the root element, a hyphen and the suffix. */
  setDependentStyle(suffix: string, on = true): this {
    setDependentStyle(this.element, suffix, on);
    return this;
  }
}
