import { Point } from './geometry';

export interface Gestures {
  drag(by: Point): void;
  zoom(steps: number, around: Point): void;
  tap(): void;
}

/** A finger that has moved this far, in px, doesn't tap. */
const TAP_RANGE = 6;
/** How far the wheel turns (`deltaY`) for one zoom level. */
const WHEEL_STEP = 200;

/** Recognises dragging, pinching, taps, double taps and the mouse wheel. */
export function followGestures(surface: HTMLElement, gestures: Gestures): void {
  const fingers = new Map<number, Point>();
  let travelled = 0;
  const placeOf = ({ clientX, clientY }: MouseEvent) => {
    const { left, top } = surface.getBoundingClientRect();
    return new Point(clientX - left, clientY - top);
  };
  const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y) || 1;

  surface.addEventListener('pointerdown', (event) => {
    if (fingers.size === 0) travelled = 0;
    fingers.set(event.pointerId, placeOf(event));
    surface.setPointerCapture(event.pointerId);
  });
  surface.addEventListener('pointermove', (event) => {
    const before = fingers.get(event.pointerId);
    if (!before) return;
    const now = placeOf(event);
    const other = [...fingers.values()].find((finger) => finger !== before);
    fingers.set(event.pointerId, now);
    travelled += Math.hypot(now.x - before.x, now.y - before.y);
    if (other) gestures.zoom(Math.log2(distance(now, other) / distance(before, other)), other);
    else gestures.drag(new Point(now.x - before.x, now.y - before.y));
  });
  surface.addEventListener('lostpointercapture', (event) => fingers.delete(event.pointerId));
  surface.addEventListener('click', () => travelled < TAP_RANGE && gestures.tap());
  surface.addEventListener('dblclick', (event) => gestures.zoom(1, placeOf(event)));
  surface.addEventListener('wheel', (event) => {
    event.preventDefault();
    gestures.zoom(-event.deltaY / WHEEL_STEP, placeOf(event));
  });
  // Keeps the page around the map in place: it would follow a finger that drags the map down.
  surface.addEventListener('touchmove', (event) => event.stopPropagation(), { passive: true });
}
