import { stop } from '@/client/widgets/core/ComponentEventHelper';

export interface RowTapOptions {
  /** Taps go through to whatever stands around while this says no. */
  readonly isTappable: () => boolean;
  /** Whether a row looks pressed under the finger. */
  readonly showsPress: () => boolean;
  readonly onTap: (row: HTMLElement) => void;
}

/** The style of a block of rows within the panel. */
export const ROW_BLOCK = 'rowBlock';
const PRESSED = 'rowWrapper-active';

/** Hears the taps on all rows of a panel at once, however many there are. */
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
  // "pointercancel" comes when the finger begins to scroll.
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

/** What keys and screen readers need to know of a row. */
export function makeTappable(row: HTMLElement): void {
  const button = buttonOf(row);
  button.setAttribute('role', 'button');
  button.tabIndex = 0;
}

/** A screen reader finds no button inside another: in a row with buttons of its own, the texts stand for the row. */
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
