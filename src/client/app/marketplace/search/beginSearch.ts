import type { Navigator } from '@/client/utils/shell';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

/** A link brings no search along: the list and the map then give way to the category browser, and are never shown. */
export function beginSearch(navigation: Navigator): Content {
  navigation.open('BROWSE_AD_CATEGORIES');
  return element('div');
}
