import type { Notices } from '@/client/utils/shell';
import { shell } from '@/client/utils/shell';

/** Shows notices on the current page or, while another page is opening, on that page. */
export function getLateNotices(): Notices {
  const { navigation, notices } = shell();
  return navigation.switching ? notices.deferToNextPage() : notices;
}
