import type { Page } from '@/client/ui/Page';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';

/** Call this after saving or removing something: the next page shows the notice. */
export function announceChange(page: Page, notice: PlainKey): void {
  page.notificationHandler.deferToNextPage().showInfo(message(notice));
}
