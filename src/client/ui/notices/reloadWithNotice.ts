import { getLayout } from '@/client/ui/MainLayout';
import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';

/** Builds the page anew after a change, and tells of it. Who has gone on meanwhile is only told. */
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
