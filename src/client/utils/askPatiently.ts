import { pause } from '@/utils/pause';
import type { Turn } from './Turn';

const TRIES = 5;
/** Between two tries, in ms. */
const PAUSE = 3000;

/** Asks in the background, where the user can't try again himself. No failure is told: null when all tries fail. */
export async function askPatiently<T>(
  turn: Pick<Turn, 'wait'>,
  question: () => Promise<T>,
): Promise<T | null> {
  for (let tries = 1; ; tries++) {
    try {
      return await turn.wait(question());
    } catch {
      if (tries === TRIES) return null;
    }
    await turn.wait(pause(PAUSE));
  }
}
