import { pause } from '@/utils/pause';
import type { Turn } from './Turn';

const TRIES = 5;
/** The pause between two tries, in ms. */
const PAUSE = 3000;

/**
 * Repeats a failing request in the background, where the user can't try again. Shows no error: resolves to null when
 * all tries fail.
 */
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
