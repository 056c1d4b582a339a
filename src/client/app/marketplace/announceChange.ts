import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';

/** Call this after saving or removing something: the next page shows the notice, and lists in the history reload. */
export function announceChange(page: Page, notice: PlainKey): void {
  page.notificationHandler.deferToNextPage().showInfo(message(notice));
  shell().navigation.markKeptPagesForUpdate();
}
