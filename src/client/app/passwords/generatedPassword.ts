import { LoggedUser } from '@/client/ui/LoggedUser';
import { shell } from '@/client/utils/shell';
import type { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Html } from '@/utils/Html';

/**
 * The notices with generated passwords that came after a logout, by their owner's id. The server sends a generated
 * password only once.
 */
const unseen = new Map<string | null, Html>();

/**
 * Shows a generated password to its owner, after a logout at their next login.
 * @param opensLogin the owner needs this password to log in, so it is shown on the login page if that shows them
 */
export function tellGenerated(notice: Html, asker: Actor, opensLogin: boolean): void {
  const { navigation, notices } = shell();
  if (asker.isHere()) {
    notices.deferLastingInfo(notice);
  } else if (opensLogin && asker.userId === Configuration.getCurrentUserId()) {
    notices.deferLastingInfo(notice);
    if (!navigation.switching) notices.showDeferred();
  } else {
    unseen.set(asker.userId, notice);
  }
}

/** Called after a login, but also when a point of sale or a guest starts: they aren't shown anything. */
export function tellUnseen(): void {
  const userId = LoggedUser.getUser()?.id ?? null;
  const notice = unseen.get(userId);
  if (notice) shell().notices.deferLastingInfo(notice);
  unseen.delete(userId);
}
