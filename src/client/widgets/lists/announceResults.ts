import { message } from '@/client/utils/text/TranslationHelper';
import { element } from '@/client/widgets/core/element';

/** Screen readers speak only what changes in a region that they know already. In ms. */
const REGION_DELAY = 100;
/** After this time, in ms, the text goes: who reads on to the end of the page must not find an old one. */
const LIFETIME = 3000;

let known: HTMLElement | undefined;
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
  known ??= createRegion();
  const region = known;
  const text = count > 0 ? message('UI.searchResults', `${count}${hasMore ? '+' : ''}`) : emptyText;
  // Two searches may end in the same way, so the former text goes first.
  region.textContent = '';
  clearTimeout(timer);
  timer = window.setTimeout(() => {
    region.textContent = text;
    timer = window.setTimeout(() => {
      region.textContent = '';
    }, LIFETIME);
  }, REGION_DELAY);
}

function createRegion(): HTMLElement {
  const created = element('div', 'announcement');
  created.setAttribute('role', 'status');
  document.body.append(created);
  return created;
}
