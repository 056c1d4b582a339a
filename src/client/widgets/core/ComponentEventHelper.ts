import { type Content, elementOf } from './AbstractWidget';

const INTERACTIVE = 'a[href], button, input, label, select, textarea';

/** Taps and presses on widgets. */
export const ComponentEventHelper = {
  /**
   * Runs the command on a tap, which the browser reports as a click: never for a finger that scrolled, and also for the
   * keys and the screen reader's own gesture. What isn't interactive by itself becomes so.
   * @param stopEvent neither the widgets around nor the browser see the tap
   */
  addTapHandler(target: Content, command: () => void, stopEvent = false): void {
    const element = elementOf(target);
    if (!element.matches(INTERACTIVE)) makeButton(element);
    element.addEventListener('click', (event) => {
      if (stopEvent) stop(event);
      command();
    });
  },

  /** The style stands while a finger or the mouse presses the widget, and goes once the finger scrolls. */
  addPressedStyle(target: Content, styleName: string): void {
    const element = elementOf(target);
    element.addEventListener('pointerdown', () => element.classList.add(styleName));
    for (const type of ['pointerup', 'pointercancel', 'pointerleave']) {
      element.addEventListener(type, () => element.classList.remove(styleName));
    }
  },
};

export function stop(event: Event): void {
  event.stopPropagation();
  event.preventDefault();
}

/** Lets keys and screen readers reach an element that only looks like a button. */
export function makeButton(element: HTMLElement): void {
  element.setAttribute('role', 'button');
  element.tabIndex = 0;
  element.addEventListener('keydown', (event) => {
    if (event.target !== element || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    element.click();
  });
}
