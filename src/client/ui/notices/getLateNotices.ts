import type { Notices } from '@/client/utils/shell';
import { shell } from '@/client/utils/shell';

/** For a notice that may come during a page switch: it is then shown on the new page. */
export function getLateNotices(): Notices {
  const { navigation, notices } = shell();
  return navigation.switching ? notices.deferToNextPage() : notices;
}
