import { getLayout } from '@/client/ui/MainLayout';
import type { Page } from '@/client/ui/Page';

/** Rebuilds the page after a change, and shows a notice. If the user has left the page, only the notice is shown. */
export function reloadWithNotice(page: Page, notice: string): void {
  const layout = getLayout();
  if (!layout.isTurnOf(page)) {
    page.notificationHandler.showInfo(notice);
    return;
  }
  page.notificationHandler.deferToNextPage().showInfo(notice);
  layout.reload();
}
