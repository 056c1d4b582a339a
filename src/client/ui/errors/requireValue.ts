import type { Page } from '@/client/ui/Page';
import type { PlainKey } from '@/client/utils/text/KeyArguments';
import { message } from '@/client/utils/text/TranslationHelper';
import { refuseField } from './refuseField';

/** Returns false for a missing value, after marking its field and showing a notice. */
export function requireValue(page: Page, value: unknown, property: string, label: PlainKey): boolean {
  if (value !== null && value !== undefined) return true;
  refuseField(page, property, message('GENERAL.error.required', message(label)));
  return false;
}
