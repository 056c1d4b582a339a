import { isAndroid } from './platform';

// Ignores clicks that the user didn't mean. There are two kinds: web views on Android may deliver one tap as two
// clicks, and people who tap twice hit whatever has come to that place after their first tap.

/** A second click on Android that comes within this time, in ms, and this distance, in px, belongs to the same tap. */
const GHOST_TIME = 50;
const GHOST_DISTANCE = 15;

/** How long something has to stand at the place of the last tap before it takes a tap, in ms. */
const READING_TIME = 900;
/** The page's clock and that of its events can differ after the phone has slept. Larger differences don't count, in ms. */
const CLOCK_FAULT = 10_000;
/** How far apart the two touches of a double tap can be, in px. */
const DOUBLE_TAP_DISTANCE = 30;

const TAPPABLE = 'a, button, input, label, select, textarea, [role=button]';

type Place = Pick<MouseEvent, 'clientX' | 'clientY'>;

interface Tap extends Place {
  /** Weak, since a page that was left must not stay in memory: another user may log in. */
  readonly tapped: WeakRef<Element>;
  /** What stands there now, and since when. */
  shown: Element | null;
  since: number;
}

const accepted: (Place & Pick<MouseEvent, 'target'>)[] = [];
let lastTap: Tap | null = null;
let isPressIgnored = false;
let frame = 0;

function isNear(a: Place, b: Place, distance: number): boolean {
  return Math.abs(a.clientX - b.clientX) < distance && Math.abs(a.clientY - b.clientY) < distance;
}

/** A tap on a button's text is a tap on the button, even if the text is replaced meanwhile. */
function toTappable(target: EventTarget | null): Element | null {
  return target instanceof Element ? (target.closest(TAPPABLE) ?? target) : null;
}

function findAt({ clientX, clientY }: Place): Element | null {
  return toTappable(document.elementFromPoint(clientX, clientY));
}

/** Notes whether something else has come to the place of the last tap. */
function watchPlace(): void {
  frame = 0;
  if (!lastTap) return;
  const shown = findAt(lastTap);
  if (shown !== lastTap.shown) Object.assign(lastTap, { shown, since: performance.now() });
}

function forgetTap(): void {
  lastTap = null;
}

/** A tap on a label also raises a click on the label's field, at the same place. That click must not be ignored. */
function isPassedOn({ target }: Event): boolean {
  const tapped = accepted[accepted.length - 1]?.target;
  return tapped !== target && tapped instanceof Element && tapped.closest('label')?.control === target;
}

function isGhost(event: MouseEvent): boolean {
  return isAndroid() && !isPassedOn(event) && accepted.some((place) => isNear(place, event, GHOST_DISTANCE));
}

/** Whether the tap was meant for what stood there before. */
function isTooEarly(event: MouseEvent): boolean {
  if (!lastTap || !isNear(lastTap, event, DOUBLE_TAP_DISTANCE)) return false;
  if (frame) watchPlace();
  const hit = toTappable(event.target);
  // The clicks of screen readers and of labels can name a place where their target isn't.
  if (hit !== findAt(event)) return false;
  const tapped = lastTap.tapped.deref();
  if (hit === tapped || findAt(lastTap) === tapped) return false;
  const age = event.timeStamp - lastTap.since;
  return age < READING_TIME && age > -CLOCK_FAULT;
}

function ignore(event: Event): void {
  event.stopImmediatePropagation();
  event.preventDefault();
}

/** Lets a control appear once more, so that the user sees that the tap didn't count. */
function showIgnored({ target }: Event): void {
  if (target instanceof Element) target.closest(TAPPABLE)?.animate?.({ opacity: [0.2, 1] }, 400);
}

// The browser opens selections and moves the focus when they are pressed, before the click.
document.addEventListener(
  'mousedown',
  (event) => {
    isPressIgnored = isTooEarly(event);
    if (isPressIgnored) ignore(event);
  },
  true,
);

document.addEventListener(
  'click',
  (event) => {
    // Keys, screen readers and scripts click without a touch: such a click is always meant.
    if (event.detail === 0) return;
    const isEarly = isPressIgnored || isTooEarly(event);
    if (isEarly || isGhost(event)) {
      if (isEarly) showIgnored(event);
      isPressIgnored = false;
      // biome-ignore lint/suspicious/noConsole: tells a developer why a tap did nothing
      console.log('... and ignored it.');
      ignore(event);
      return;
    }
    const { clientX, clientY, target } = event;
    accepted.push({ clientX, clientY, target });
    setTimeout(() => accepted.shift(), GHOST_TIME);
    const tapped = toTappable(target);
    if (!tapped || tapped !== findAt(event)) return;
    lastTap = { clientX, clientY, tapped: new WeakRef(tapped), shown: tapped, since: performance.now() };
  },
  true,
);

// Once the user has scrolled, they know that something else stands there.
document.addEventListener('pointercancel', forgetTap, true);
document.addEventListener('wheel', forgetTap, { capture: true, passive: true });

new MutationObserver(() => {
  if (lastTap && !frame) frame = requestAnimationFrame(watchPlace);
}).observe(document, { attributes: true, childList: true, subtree: true });
