import { isAndroid, isIos } from '@/host/platform';
import { state } from '@/host/state';
import { FIELDS } from '@/utils/fieldSelector';
import { ContentScroller } from './ContentScroller';
import { getCursorLine } from './getCursorLine';
import { addKeyboardListeners, hideKeyBoard, isKeyboardShown, makeRoom, noteWindowHeight } from './keyboard';
import { getMainContentHeight, getTopBarHeight } from './screen';

/** Room for the bar that Android shows above the keyboard, in pixels. */
const KEYBOARD_MARGIN = 50;
const REFRESH_DELAY = 50;

let sizeCheck = 0;

/** To be called once the element "mainContent" is in the document. */
export function initializeScroller(): void {
  const content = document.getElementById('mainContent');
  if (!content) return;
  state.scrollEl = new ContentScroller(content, {
    onPullDown: () => state.showPullDownRefresh(),
    onPullUp: () => state.pullUpAction(),
  });
  window.addEventListener('resize', () => checkSize(state.timeout));
  document.addEventListener('hidekeyboard', hideKeyBoard);
  if (isAndroid()) addKeyboardListeners(scrollIntoView);
  checkSize(state.timeout);
}

/** Fits the content into the window after the delay, in ms. A new call replaces one that still waits. */
export function checkSize(delay: number): void {
  clearTimeout(sizeCheck);
  sizeCheck = window.setTimeout(() => {
    const height = getMainContentHeight();
    const content = document.getElementById('mainContent');
    if (content) content.style.height = `${height}px`;
    noteWindowHeight();
    // The room for the keyboard depends on the window's height, which may shrink only after the keyboard has opened.
    if (isKeyboardShown()) makeRoom(scrollIntoView);
    else scrollIntoView(height);
  }, delay);
}

/**
 * Scrolls the main content until the focused field is visible or, if it is higher than the visible part, the line with the
 * cursor. In a popup, scrolls `scrollable` instead.
 * @param height the height of the visible part, such as that above the keyboard
 */
export function scrollIntoView(height: number, scrollable?: HTMLElement | null): void {
  const scroller = state.scrollEl;
  if (!scrollable) scroller?.refresh();
  const focused = document.activeElement;
  const area = scrollable ?? document.getElementById('mainContent');
  // A title or button that has the focus must not scroll the page, nor must a field in a popup above it.
  if (!focused?.matches(FIELDS) || !area?.contains(focused)) return;
  const box = focused.getBoundingClientRect();
  const isLong = box.height > height - KEYBOARD_MARGIN && focused.matches('textarea, [contenteditable]');
  const { top, bottom } = isLong ? getCursorLine(focused) : box;
  const start = getTopBarHeight();
  const end = start + height;
  let way = 0;
  if (bottom > end) way = bottom - end + KEYBOARD_MARGIN;
  else if (isLong && top < start) way = top - start - KEYBOARD_MARGIN;
  if (way === 0) return;
  if (scrollable) scrollable.scrollTop += way;
  else scroller?.scrollTo(0, scroller.y - way);
}

/** Redraws the content for web views that leave scrolled content blank. On iOS this would hide the content. */
export function repaintScroll(): void {
  const content = document.getElementById('mainContent')?.firstElementChild as HTMLElement | null | undefined;
  if (!content || isIos()) return;
  content.style.willChange = 'transform';
  requestAnimationFrame(() => {
    content.style.willChange = '';
  });
}

/** To be called after the content has changed. Also scrolls to the top, unless `reset` is false. */
export function refresh(reset?: boolean | null): void {
  setTimeout(() => {
    state.scrollEl?.refresh();
    if (reset !== false) resetScroll();
  }, REFRESH_DELAY);
}

export function resetScroll(): void {
  scroll(0);
}

export function scroll(top: number): void {
  state.scrollEl?.scrollTo(0, top);
}

export function enableBounce(enable: boolean): void {
  if (state.scrollEl) state.scrollEl.options.bounce = enable;
}

let stepTimer = 0;

function scrollInSteps(id: string, step: number): void {
  stopScroll();
  stepTimer = window.setInterval(() => {
    const element = document.getElementById(id);
    const before = element?.scrollTop;
    if (element) element.scrollTop += step;
    if (element?.scrollTop === before) stopScroll();
  }, 10);
}

export function scrollUp(id: string): void {
  scrollInSteps(id, -10);
}

export function scrollDown(id: string): void {
  scrollInSteps(id, 10);
}

export function stopScroll(): void {
  clearInterval(stepTimer);
}

export function scrollTop(): number {
  return window.scrollY;
}
