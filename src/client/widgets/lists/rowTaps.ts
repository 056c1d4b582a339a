import { stop } from '@/client/widgets/core/ComponentEventHelper';
import { markOpener } from '@/client/widgets/core/opens';

export interface RowTapOptions {
  /** While this returns false, taps on the rows go to the elements around the panel. */
  readonly isTappable: () => boolean;
  /** Whether a row is highlighted while it is pressed. */
  readonly showsPress: () => boolean;
  readonly onTap: (row: HTMLElement) => void;
}

/** The style name of a block of rows within the panel. */
export const ROW_BLOCK = 'rowBlock';
const PRESSED = 'rowWrapper-active';

/** Handles the taps on all rows with one set of listeners on the panel, however many rows there are. */
export function addRowTaps(panel: HTMLElement, { isTappable, showsPress, onTap }: RowTapOptions): void {
  let pressed: HTMLElement | null = null;

  const release = () => {
    pressed?.classList.remove(PRESSED);
    pressed = null;
  };

  panel.addEventListener('pointerdown', (event) => {
    release();
    pressed = showsPress() ? rowOf(panel, event.target) : null;
    pressed?.classList.add(PRESSED);
  });
  // The browser fires "pointercancel" when the finger begins to scroll.
  for (const type of ['pointerup', 'pointerleave', 'pointercancel']) panel.addEventListener(type, release);

  panel.addEventListener('click', (event) => {
    const row = isTappable() ? rowOf(panel, event.target) : null;
    if (!row) return;
    stop(event);
    onTap(row);
  });
  panel.addEventListener('keydown', (event) => {
    const isTap = event.key === 'Enter' || event.key === ' ';
    const row = isTap && isTappable() ? rowOf(panel, event.target) : null;
    if (!row || buttonOf(row) !== event.target) return;
    stop(event);
    onTap(row);
  });
}

/** Makes a row accessible for the keyboard and for screen readers. */
export function makeTappable(row: HTMLElement, onTap: object): void {
  const button = buttonOf(row);
  for (const part of [row, button]) markOpener(part, onTap);
  button.setAttribute('role', 'button');
  button.tabIndex = 0;
}

/**
 * Screen readers ignore a button inside another one. So if a row contains buttons, only the part with its texts gets
 * the role of a button, not the whole row.
 */
function buttonOf(row: HTMLElement): HTMLElement {
  const hasButtons = row.querySelector('button') !== null;
  return (hasButtons && row.querySelector<HTMLElement>('.rowInfoContainer')) || row;
}

function rowOf(panel: HTMLElement, target: EventTarget | null): HTMLElement | null {
  let inner: HTMLElement | null = null;
  let element = target as HTMLElement | null;
  while (element && element.parentElement !== panel) [inner, element] = [element, element.parentElement];
  return element?.classList.contains(ROW_BLOCK) ? inner : element;
}
