import { getItem } from './localItems';

/** The stored item of `siteVisits`, which is a module of its own so that the start needn't load it. */
export const SITE_VISITS = 'siteVisits';

export function hasSiteVisits(): boolean {
  return getItem(SITE_VISITS) !== null;
}
