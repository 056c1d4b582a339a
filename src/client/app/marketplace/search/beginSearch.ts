import type { Navigator } from '@/client/utils/shell';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

/**
 * Opens the category browser in place of the advertisement list or map. These two show a search that was begun on
 * another page, so they have nothing to show when a link opens them.
 */
export function beginSearch(navigation: Navigator): Content {
  navigation.open('BROWSE_AD_CATEGORIES');
  return element('div');
}
