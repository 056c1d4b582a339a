/*
 * Pairs an address with its text; `of` gives null only if both are blank.
 */
import { isBlank } from '@/utils/MobileUtils';

/** An address with its link text. */
export interface LinkData {
  readonly url: string | null;
  readonly text: string | null;
}

export const LinkData = {
  of: (url: string | null, text: string | null): LinkData | null =>
    isBlank(url) && isBlank(text) ? null : { url, text },
};
