import { Configuration } from '@/client/utils/store/Configuration';

/**
 * Whoever sends a request: a member, a point of sale or a guest. Phones are shared, so when the response comes, somebody
 * else may have logged in.
 */
export class Asker {
  /** Null for a guest. */
  readonly userId = Configuration.getSessionUserId();
  private readonly isPosMode = Configuration.isPosMode();

  /** False after a logout, until the same member logs in again. */
  isHere(): boolean {
    return Configuration.getSessionUserId() === this.userId && Configuration.isPosMode() === this.isPosMode;
  }

  /** Whether somebody else has logged in. */
  isReplaced(): boolean {
    const userId = Configuration.getSessionUserId();
    return userId !== null && userId !== this.userId;
  }
}
