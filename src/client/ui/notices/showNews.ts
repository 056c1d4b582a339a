import { shell } from '@/client/utils/shell';
import type { Html } from '@/utils/Html';

/** Shows a notice on the current page or, while another page is opening, on that page. */
export function showNews(text: string | Html, tapAction: (() => void) | null = null): void {
  const { navigation, notices } = shell();
  if (navigation.switching) notices.deferToNextPage();
  notices.showInfo(text, tapAction);
}
