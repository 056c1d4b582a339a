import { getLayout } from '@/client/ui/MainLayout';
import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';

/** Rebuilds the page after a change, and shows a notice. If the user has left the page, only the notice is shown. */
export function reloadWithNotice(page: Page, notice: string): void {
  const layout = getLayout();
  const { notices } = shell();
  if (!layout.isTurnOf(page)) {
    notices.showInfo(notice);
    return;
  }
  notices.deferToNextPage().showInfo(notice);
  layout.reload();
}
