import { message } from '@/client/utils/text/TranslationHelper';
import { announce } from '@/client/widgets/core/announce';

/**
 * Lets a screen reader say how a search has ended: its results appear without getting the focus.
 * @param hasMore whether further results can be loaded
 * @param emptyText what is shown when there are none
 */
export function announceResults(
  count: number,
  hasMore = false,
  emptyText = message('UI.noSearchResults'),
): void {
  announce(count > 0 ? message('UI.searchResults', `${count}${hasMore ? '+' : ''}`) : emptyText);
}
