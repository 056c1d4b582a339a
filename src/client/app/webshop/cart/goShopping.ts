import { shell } from '@/client/utils/shell';

/** Back to the search that the user came from, or else on to the categories. */
export function goShopping(move: 'open' | 'replace'): void {
  const { navigation } = shell();
  if (navigation.findInHistory(['AD_SEARCH'])) navigation.back({ anchors: ['AD_SEARCH'] });
  else navigation[move]('BROWSE_AD_CATEGORIES');
}
