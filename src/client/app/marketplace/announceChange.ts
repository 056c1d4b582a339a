import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';

/** Call this after saving or removing something: the next page shows the notice, and lists in the history reload. */
export function announceChange(notice: PlainKey): void {
  shell().notices.deferToNextPage().showInfo(message(notice));
  shell().navigation.markKeptPagesForUpdate();
}
