import { getAndroidVersion } from './platform';

// Web views on Android may deliver one tap as two clicks. The second click is ignored here.

const HOLD_TIME = getAndroidVersion() >= 5 ? 50 : 200;
const NEARNESS = 15;

const accepted: { readonly x: number; readonly y: number; readonly target: EventTarget | null }[] = [];

/** A tap on a label also raises a click on the label's field, at the same place. That click must not be ignored. */
function isPassedOn({ target }: Event): boolean {
  const tapped = accepted[accepted.length - 1]?.target;
  return tapped !== target && tapped instanceof Element && tapped.closest('label')?.control === target;
}

document.addEventListener(
  'click',
  (event) => {
    const { clientX: x, clientY: y, target } = event;
    if (isPassedOn(event)) return;
    if (accepted.some((click) => Math.abs(click.x - x) < NEARNESS && Math.abs(click.y - y) < NEARNESS)) {
      // biome-ignore lint/suspicious/noConsole: tells a developer why a tap did nothing
      console.log('... and ignored it.');
      event.stopImmediatePropagation();
      event.preventDefault();
      return;
    }
    accepted.push({ x, y, target });
    setTimeout(() => accepted.shift(), HOLD_TIME);
  },
  true,
);
