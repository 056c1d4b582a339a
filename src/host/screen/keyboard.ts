import { isAndroid } from '@/host/platform';
import { state } from '@/host/state';
import { getMainContentHeight } from './screen';

type ScrollIntoView = (height: number, scrollable?: HTMLElement) => void;

export function hideKeyBoard(): void {
  if (isAndroid() && state.mobilePlugin) state.mobilePlugin.hideKeyBoard();
  else leaveField();
}

/** The device plugin calls this when the keyboard has gone. */
export function onHideKeyBoard(): void {
  leaveField();
  state.resizeScreen();
}

function leaveField(): void {
  (document.activeElement as HTMLElement | null)?.blur();
}

/** A popup scrolls by itself while the page behind it stands still. */
function findPopupArea(): HTMLElement | null {
  const popup = document.querySelector('.popupContainer');
  if (!popup?.getClientRects().length || state.scrollEl?.enabled !== false) return null;
  return popup.querySelector<HTMLElement>('.relativeContent');
}

/** The highest that the window was, by its width: each orientation has a height of its own. */
const fullHeights = new Map<number, number>();
let keyboardHeight = 0;
/** How much of the window lies behind the keyboard: in a shell that shrinks the window nothing, however it is turned. */
let covered = 0;

/** To be called whenever the window has another size. */
export function noteWindowHeight(): void {
  const { innerWidth: width, innerHeight: height } = window;
  // Turned with the keyboard open, the window may have shrunk already.
  if (isKeyboardShown() && !fullHeights.has(width)) return;
  fullHeights.set(width, Math.max(height, fullHeights.get(width) ?? 0));
}

export function isKeyboardShown(): boolean {
  return keyboardHeight > 0;
}

function setSpacer(id: string, height: number): void {
  const spacer = document.getElementById(id);
  if (spacer) spacer.style.height = `${height}px`;
}

/**
 * Lets the focused field scroll above the keyboard. Where the keyboard lies over the web view, a spacer as high makes room
 * for the last field; newer shells shrink the window instead.
 */
export function makeRoom(scrollIntoView: ScrollIntoView): void {
  const fullHeight = fullHeights.get(window.innerWidth);
  if (fullHeight !== undefined) covered = Math.max(0, keyboardHeight - (fullHeight - window.innerHeight));
  else if (covered > 0) covered = keyboardHeight;
  const area = findPopupArea();
  setSpacer(area ? 'keyboardContent' : 'keyboard', covered);
  scrollIntoView(getMainContentHeight(area) - covered, area ?? undefined);
}

export function addKeyboardListeners(scrollIntoView: ScrollIntoView): void {
  const onShow = (event: Event) => {
    keyboardHeight = Number((event as Event & { readonly keyboardHeight?: number }).keyboardHeight) || 0;
    makeRoom(scrollIntoView);
  };
  const onHide = () => {
    keyboardHeight = 0;
    // The popup may have gone with the keyboard.
    setSpacer('keyboardContent', 0);
    setSpacer('keyboard', 0);
    state.scrollEl?.refresh();
  };
  // Shells raise these events on the window or on the document: the first phase passes here for both.
  window.addEventListener('keyboardWillShow', onShow, true);
  window.addEventListener('keyboardWillHide', onHide, true);
}
