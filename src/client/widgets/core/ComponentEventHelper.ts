import { type Content, elementOf } from './AbstractWidget';
import { markOpener } from './opens';

const INTERACTIVE = 'a[href], button, input, label, select, textarea';

/** Taps and presses on widgets. */
export const ComponentEventHelper = {
  /**
   * Runs the command on a click event. So a finger that scrolls doesn't run it, while keys and the gestures of screen
   * readers do. An element that isn't interactive becomes a button.
   * @param stopEvent whether to hide the tap from the elements around and from the browser
   */
  addTapHandler(target: Content, command: () => void, stopEvent = false): void {
    const element = elementOf(target);
    if (!element.matches(INTERACTIVE)) makeButton(element);
    markOpener(element, command);
    element.addEventListener('click', (event) => {
      if (stopEvent) stop(event);
      command();
    });
  },

  /** Adds the style while a finger or the mouse presses the widget. Scrolling removes it. */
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
