import type { FailureNote } from '@/client/utils/failureNotes';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { describeUnclearOutcome } from './describeUnclearOutcome';

/** Says that a request may have been carried out, on the page that sent it or, if that isn't on screen, by a notice. */
export function warnOfUnclearOutcome({ title, warn }: FailureNote): void {
  // Let all that shows the server's data load them again.
  shell().navigation.markKeptPagesForUpdate();
  Configuration.isMenuOutdated = true;
  if (warn?.()) return;
  shell().notices.showWarning(describeUnclearOutcome(title));
}
