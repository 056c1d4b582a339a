import { cleanHtml } from '@/client/utils/text/cleaner';
import type { Html } from '@/utils/Html';

/** Keeps only the given tags in what a member wrote. The text inside other tags stays. */
export function sanitizeHtml(text: string | null | undefined, tags: readonly string[]): Html | null {
  // Text editors insert many non-breaking spaces, at which lines can't wrap.
  return text == null ? null : cleanHtml(text.replace(/&nbsp;/g, ' '), tags);
}
