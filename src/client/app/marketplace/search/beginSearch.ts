import type { Navigator } from '@/client/utils/shell';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';

/** When a link opens the list or the map, there is no search to show: the category browser opens instead. */
export function beginSearch(navigation: Navigator): Content {
  navigation.open('BROWSE_AD_CATEGORIES');
  return element('div');
}
