import type { Notices } from '@/client/utils/shell';
import { shell } from '@/client/utils/shell';

/** For a notice that may come in the middle of a page switch: it then waits for the page that is on its way. */
export function getLateNotices(): Notices {
  const { navigation, notices } = shell();
  return navigation.switching ? notices.deferToNextPage() : notices;
}
