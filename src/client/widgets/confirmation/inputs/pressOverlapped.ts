import { whileShown } from '@/client/widgets/core/whileShown';

interface Finger {
  readonly id: number;
  readonly key: HTMLElement;
  /** What the key showed then. Virtual keyboards rearrange their keys after each press. */
  readonly label: string | null;
  /** Where the finger was lifted. */
  lifted: Pick<PointerEvent, 'clientX' | 'clientY'> | null;
}

/**
 * Presses the keys of a keypad for people who type with two thumbs. As soon as two fingers are on the screen, browsers click
 * neither's key. These keys count when they are lifted, in the order in which they were touched.
 */
export function pressOverlapped(keypad: HTMLElement): void {
  /** The fingers on keys, in that order. A lifted one is kept while an earlier one is still down. */
  let fingers: Finger[] = [];
  let isOverlapping = false;

  const onDown = ({ target, pointerType, pointerId: id, isPrimary }: PointerEvent) => {
    if (pointerType !== 'touch') return;
    // The primary finger is alone when it comes down.
    isOverlapping = !isPrimary;
    if (isPrimary) fingers = [];
    const cell = [...keypad.children].find((child) => child.contains(target as Node));
    const key = cell?.querySelector('button');
    if (key) fingers.push({ id, key, label: key.textContent, lifted: null });
  };

  const onEnd = ({ type, pointerId, clientX, clientY }: PointerEvent) => {
    const finger = fingers.find(({ id }) => id === pointerId);
    if (!finger) return;
    if (isOverlapping && type === 'pointerup') finger.lifted = { clientX, clientY };
    else fingers = fingers.filter((other) => other !== finger);
    while (fingers[0]?.lifted) {
      const { key, label, lifted } = fingers.shift() as Finger;
      const hit = lifted && document.elementFromPoint(lifted.clientX, lifted.clientY);
      if (hit && key.parentElement?.contains(hit) && key.textContent === label) key.click();
    }
  };

  keypad.addEventListener('pointerup', onEnd);
  keypad.addEventListener('pointercancel', onEnd);
  // The second finger may be beside the keypad.
  whileShown(keypad, () => {
    document.addEventListener('pointerdown', onDown, true);
    return () => document.removeEventListener('pointerdown', onDown, true);
  });
}
