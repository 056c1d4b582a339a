import { cleanHtml } from '@/client/utils/text/cleaner';
import type { Html } from '@/utils/Html';

/** What a member wrote, with these tags alone. The text of all others stays. */
export function sanitizeHtml(text: string | null | undefined, tags: readonly string[]): Html | null {
  // Editors fill texts with spaces at which no line breaks.
  return text == null ? null : cleanHtml(text.replace(/&nbsp;/g, ' '), tags);
}
