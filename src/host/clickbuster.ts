import { isAndroid } from './platform';

// Ignores clicks that the user didn't mean. There are two kinds: web views on Android may deliver one tap as two
// clicks, and people who tap twice hit whatever has come to that place after their first tap.

/** A second click on Android that comes within this time, in ms, and this distance, in px, belongs to the same tap. */
const GHOST_TIME = 50;
const GHOST_DISTANCE = 15;

/** How long something has to stand at the place of the last tap before it takes a tap, in ms. */
const READING_TIME = 900;
/** The same for what only opens a page or a list: a double tap lasts no longer, and the user can go back. */
const DOUBLE_TAP_TIME = 400;
/** The page's clock and that of its events can differ after the phone has slept. Larger differences don't count, in ms. */
const CLOCK_FAULT = 10_000;
/** How far apart the two touches of a double tap can be, in px. */
const DOUBLE_TAP_DISTANCE = 30;

/** Controls that only open a page or a list: the widgets mark them. */
const OPENER = '[data-opens]';
const TAPPABLE = `a, button, input, label, select, textarea, [role=button], ${OPENER}`;
/** The types of the boxes in which a tap only places the cursor. */
const TYPED_INTO = /^(text|tel|email|number|password|search|url|textarea)$/;

type Place = Pick<MouseEvent, 'clientX' | 'clientY'>;

interface Tap extends Place {
  /** Where the finger was, if the browser has moved the click's place into the control. */
  readonly finger: Place;
  /**
   * Where the control was. All of it counts as the place of the tap, because the other thumb may hit its other end. Not set
   * for what only opens something: there, users soon go on to tap what they were looking for.
   */
  readonly box: DOMRect | undefined;
  /** Weak, since a page that was left must not stay in memory: another user may log in. */
  readonly tapped: WeakRef<Element>;
  readonly time: number;
  /** Whether the application has begun to wait for an answer since. */
  hasSent: boolean;
  /** What stands there now, and since when. */
  shown: Element | null;
  since: number;
}

interface Press extends Place {
  /** What the finger touched. Weak like `tapped`: a press without a click is kept until the next one. */
  readonly touched: WeakRef<Element>;
  /**
   * How long something had stood at the place of the last tap by then, in ms. Not to be measured later: a pressed control
   * changes its size.
   */
  readonly age: number;
}

const accepted: (Place & Pick<MouseEvent, 'target'>)[] = [];
let lastTap: Tap | null = null;

/**
 * Where the finger came down, until its click: browsers give a tap beside a control to that control, and move the click's
 * place into it. Screen readers click without a finger.
 */
let press: Press | null = null;
let frame = 0;
/** Dims a control that isn't ready for a tap yet. */
let dimming: Animation | undefined;

function isNear(a: Place, b: Place, distance: number): boolean {
  return Math.abs(a.clientX - b.clientX) < distance && Math.abs(a.clientY - b.clientY) < distance;
}

/** Whether the finger has come to the place of the last tap. */
function isAtLastTap(finger: Place): boolean {
  if (!lastTap) return false;
  const { x = 0, y = 0, width = 0, height = 0 } = lastTap.box ?? {};
  const [right, down] = [finger.clientX - x, finger.clientY - y];
  const isInBox = right >= 0 && right < width && down >= 0 && down < height;
  return isInBox || isNear(lastTap.finger, finger, DOUBLE_TAP_DISTANCE);
}

/** A tap on a button's text is a tap on the button, even if the text is replaced meanwhile. */
function toTappable(target: EventTarget | null): Element | null {
  return target instanceof Element ? (target.closest(TAPPABLE) ?? target) : null;
}

function findAt({ clientX, clientY }: Place): Element | null {
  return toTappable(document.elementFromPoint(clientX, clientY));
}

/** How long the control has to stand at the place of the last tap before it takes a tap, in ms. */
function getPause(control: Element): number {
  const target = control instanceof HTMLLabelElement ? control.control : control;
  const isTypedInto = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement;
  if (isTypedInto && TYPED_INTO.test(target.type)) return 0;
  if (target instanceof HTMLElement && target.isContentEditable) return 0;
  return control.matches(OPENER) ? DOUBLE_TAP_TIME : READING_TIME;
}

/** Lets the control look as if it weren't there yet. A new call ends the former one. */
function dim(control: Element | null, time: number): void {
  dimming?.cancel();
  dimming =
    control?.matches(TAPPABLE) && time > 0 ? control.animate?.({ opacity: [0.5, 0.5] }, time) : undefined;
}

/** Notes whether something else has come to the place of the last tap. */
function watchPlace(): void {
  frame = 0;
  if (!lastTap) return;
  const shown = findAt(lastTap);
  if (shown === lastTap.shown) return;
  Object.assign(lastTap, { shown, since: performance.now() });
  dim(shown, shown && shown !== lastTap.tapped.deref() ? getPause(shown) : 0);
}

/** @param shown what stands there now: something else than what was tapped, if it has come while the finger was down */
function noteTap(event: MouseEvent, finger: Place, tapped: Element, shown = tapped): void {
  const { clientX, clientY, timeStamp } = event;
  lastTap = {
    clientX,
    clientY,
    finger,
    box: shown.matches(TAPPABLE) && !shown.matches(OPENER) ? shown.getBoundingClientRect() : undefined,
    tapped: new WeakRef(tapped),
    time: timeStamp,
    hasSent: false,
    shown,
    since: performance.now(),
  };
}

function forgetTap(): void {
  lastTap = null;
  dim(null, 0);
}

/** A tap on a label also raises a click on the label's field, at the same place. That click must not be ignored. */
function isPassedOn({ target }: Event): boolean {
  const tapped = accepted[accepted.length - 1]?.target;
  return tapped !== target && tapped instanceof Element && tapped.closest('label')?.control === target;
}

function isGhost(event: MouseEvent): boolean {
  return isAndroid() && !isPassedOn(event) && accepted.some((place) => isNear(place, event, GHOST_DISTANCE));
}

/** Whether the tap was meant for what stood there before. If so, the user sees that the control isn't ready yet. */
function isTooEarly(event: MouseEvent): boolean {
  const hit = toTappable(event.target);
  if (!press || !hit) return false;
  const touched = press.touched.deref();
  const pause = getPause(hit);
  if (hit !== touched && findAt(press) !== touched && hit !== lastTap?.tapped.deref()) {
    // It has come while the finger was down. From now on it stands at the place of the last tap.
    if (pause === 0) return false;
    noteTap(event, press, touched ?? document.body, hit);
    dim(hit, pause);
    return true;
  }
  if (!lastTap || !isAtLastTap(press)) return false;
  const tapped = lastTap.tapped.deref();
  // The same control may be meant twice, like a digit, but not if it has asked the server for something.
  if (hit === tapped) {
    const isOver = !lastTap.hasSent || event.timeStamp - lastTap.time >= DOUBLE_TAP_TIME;
    return hit.getAttribute('aria-busy') === 'true' || !isOver;
  }
  if (findAt(lastTap) === tapped) return false;
  const { age } = press;
  if (pause === 0 || age >= pause || age <= -CLOCK_FAULT) return false;
  dim(hit, pause - age);
  return true;
}

function ignore(event: Event): void {
  event.stopImmediatePropagation();
  event.preventDefault();
}

document.addEventListener(
  'pointerdown',
  (event) => {
    if (frame) watchPlace();
    const { clientX, clientY, timeStamp } = event;
    press = {
      clientX,
      clientY,
      touched: new WeakRef(findAt(event) ?? document.body),
      age: timeStamp - (lastTap?.since ?? 0),
    };
  },
  true,
);

// The browser opens selections and moves the focus when they are pressed, before the click.
document.addEventListener('mousedown', (event) => isTooEarly(event) && ignore(event), true);

document.addEventListener(
  'click',
  (event) => {
    // Keys, screen readers and scripts click without a touch: such a click is always meant.
    if (event.detail === 0) return;
    const finger = press;
    const isIgnored = isTooEarly(event) || isGhost(event);
    press = null;
    if (isIgnored) {
      // biome-ignore lint/suspicious/noConsole: tells a developer why a tap did nothing
      console.log('... and ignored it.');
      ignore(event);
      return;
    }
    const { clientX, clientY, target } = event;
    accepted.push({ clientX, clientY, target });
    setTimeout(() => accepted.shift(), GHOST_TIME);
    const tapped = toTappable(target);
    if (!tapped || !finger) return;
    // A box takes an early tap, but what stands close to it still has to wait.
    if (isAtLastTap(finger) && getPause(tapped) === 0) return;
    dim(null, 0);
    noteTap(event, finger, tapped);
  },
  true,
);

// Once the user has scrolled, they know that something else stands there.
document.addEventListener('pointercancel', forgetTap, true);
document.addEventListener('wheel', forgetTap, { capture: true, passive: true });

new MutationObserver((changes) => {
  if (!lastTap) return;
  lastTap.hasSent ||= changes.some(({ attributeName }) => attributeName === 'inert');
  if (!frame) frame = requestAnimationFrame(watchPlace);
}).observe(document, { attributes: true, childList: true, subtree: true });
