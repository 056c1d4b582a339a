import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';

/** Something was saved or removed: the next page says so, and the lists in the history load anew. */
export function announceChange(notice: PlainKey): void {
  shell().notices.deferToNextPage().showInfo(message(notice));
  shell().navigation.markKeptPagesForUpdate();
}
