import { isAndroid } from '@/host/platform';
import { state } from '@/host/state';
import { FIELDS } from '@/utils/fieldSelector';
import { getMainContentHeight } from './screen';

type ScrollIntoView = (height: number, scrollable?: HTMLElement) => void;

export function hideKeyBoard(): void {
  if (isAndroid() && state.mobilePlugin) state.mobilePlugin.hideKeyBoard();
  else leaveField();
}

/** Called by the device plugin when the keyboard was closed. */
export function onHideKeyBoard(): void {
  leaveField();
  state.resizeScreen();
}

/** Leaves a button or a title focused: screen readers would lose their place. */
function leaveField(): void {
  const focused = document.activeElement as HTMLElement | null;
  if (focused?.matches(`${FIELDS}, iframe`)) focused.blur();
}

/** The part of an open popup that scrolls while the page behind it is locked. */
function findPopupArea(): HTMLElement | null {
  const popup = document.querySelector('.popupContainer');
  if (!popup?.getClientRects().length || state.scrollEl?.enabled !== false) return null;
  return popup.querySelector<HTMLElement>('.relativeContent');
}

/**
 * The largest height that the window had at each width, which is its height without the keyboard. Portrait and
 * landscape have different widths.
 */
const fullHeights = new Map<number, number>();
let keyboardHeight = 0;
/** The height of the window's part that the keyboard covers: 0 where the native app shrinks the window instead. */
let covered = 0;

/** Call this whenever the size of the window has changed. */
export function noteWindowHeight(): void {
  const { innerWidth: width, innerHeight: height } = window;
  // If the phone was turned with the keyboard open, this may be the height of a window shrunk for the keyboard.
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
 * Scrolls the focused field above the keyboard. If the keyboard covers a part of the window, a spacer of that height
 * below the content lets the last field scroll up. Newer versions of the native app shrink the window instead.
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
    // Reset both spacers, because the popup may have closed together with the keyboard.
    setSpacer('keyboardContent', 0);
    setSpacer('keyboard', 0);
    state.scrollEl?.refresh();
  };
  // Some versions of the native app raise these events on the window, others on the document. Capturing them on the
  // window gets both.
  window.addEventListener('keyboardWillShow', onShow, true);
  window.addEventListener('keyboardWillHide', onHide, true);
  // Browsers keep the cursor within the window, of which the keyboard may cover a part.
  document.addEventListener('input', () => {
    if (isKeyboardShown() && covered > 0) makeRoom(scrollIntoView);
  });
}
