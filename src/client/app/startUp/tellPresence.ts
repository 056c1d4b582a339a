import { getUptime } from '@/client/utils/device/uptime';
import { Actor } from '@/client/utils/store/Actor';
import { updateServerTime } from './followServerClock';

/** How long the server waits at least to hear of a user who is there, in ms. */
const PAUSE = 120_000;

/** What only a user does. Content of the server may also scroll by itself, for ever. */
const SIGNS = ['pointerdown', 'click', 'wheel', 'keydown', 'input'];

let lastTold = 0;

/**
 * The server ends a session in which nobody asks for anything, and writing a long message sends nothing. So while a member
 * types, taps or scrolls, ask for something small. Called when the member's data have been loaded.
 */
export function tellPresence(): void {
  lastTold = getUptime();
  for (const sign of SIGNS) window.addEventListener(sign, onSign, { capture: true, passive: true });
}

function onSign({ isTrusted }: Event): void {
  if (!isTrusted || Actor.current.kind !== 'member' || getUptime() - lastTold < PAUSE) return;
  lastTold = getUptime();
  // If the session is over, the event channel tells it.
  updateServerTime().catch(() => {});
}
