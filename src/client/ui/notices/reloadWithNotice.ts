import { getLayout } from '@/client/ui/MainLayout';
import { shell } from '@/client/utils/shell';

/** Rebuilds the page after a change, and shows a notice. */
export function reloadWithNotice(notice: string): void {
  shell().notices.deferToNextPage().showInfo(notice);
  getLayout().reload();
}
