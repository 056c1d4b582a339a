import { shell } from '@/client/utils/shell';

/** Goes back to the product search if it's in the history, or else opens the categories. */
export function goShopping(move: 'open' | 'replace'): void {
  const { navigation } = shell();
  if (navigation.findInHistory(['AD_SEARCH'])) navigation.back({ anchors: ['AD_SEARCH'] });
  else navigation[move]('BROWSE_AD_CATEGORIES');
}
