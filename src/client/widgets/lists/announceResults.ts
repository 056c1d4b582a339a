import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';

/** Screen readers speak only what changes in a region that they know already. In ms. */
const REGION_DELAY = 100;

let region: HTMLElement | undefined;
let timer = 0;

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
  region ??= createRegion();
  // Two searches may end in the same way, so the former text goes first.
  region.textContent = '';
  const text = count > 0 ? message('UI.searchResults', `${count}${hasMore ? '+' : ''}`) : emptyText;
  clearTimeout(timer);
  timer = window.setTimeout(() => region?.replaceChildren(text), REGION_DELAY);
}

function createRegion(): HTMLElement {
  const created = element('div', 'announcement');
  created.setAttribute('role', 'status');
  document.body.append(created);
  return created;
}
