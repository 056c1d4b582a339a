import type { PageConfiguration } from '@/client/ui/PageConfiguration';
import type { Navigator } from '@/client/utils/shell';

/**
 * Opens the category browser in place of the advertisement list or map. These two show a search that was begun on
 * another page, so they have nothing to show when a link opens them.
 */
export function beginSearch(navigation: Navigator): PageConfiguration {
  return { leadOn: () => navigation.open('BROWSE_AD_CATEGORIES') };
}
