import { Session } from '@/client/model/Session';
import type { Asker } from '@/client/utils/Asker';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Html } from '@/utils/Html';

/**
 * The notices with generated passwords that came when another user had been chosen, by their owner's id. The server sends
 * a generated password only once.
 */
const unseen = new Map<string | null, Html>();

/** Shows a generated password to its owner, also on the login page: it may be the one that they need there. */
export function tellGenerated(notice: Html, asker: Asker): void {
  const { navigation, notices } = shell();
  if (asker.userId !== Configuration.getCurrentUserId()) {
    unseen.set(asker.userId, notice);
    return;
  }
  notices.deferLastingInfo(notice);
  if (!asker.isHere() && !navigation.switching) notices.showDeferred();
}

/** Called after a login, but also when a point of sale or a guest starts: they aren't shown anything. */
export function tellUnseen(): void {
  const userId = Session.data?.user?.id ?? null;
  const notice = unseen.get(userId);
  if (notice) shell().notices.deferLastingInfo(notice);
  unseen.delete(userId);
}
