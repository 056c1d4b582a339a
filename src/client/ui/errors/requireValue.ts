import type { Page } from '@/client/ui/Page';
import { shell } from '@/client/utils/shell';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';

/** False for a missing value: then its field is marked, and the user told. */
export function requireValue(page: Page, value: unknown, property: string, label: PlainKey): boolean {
  if (value !== null && value !== undefined) return true;
  page.markFieldAsError(property);
  shell().notices.showError(message('GENERAL.error.required', message(label)));
  return false;
}
