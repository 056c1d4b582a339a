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

/** On Android the keyboard lies over the web view: a spacer as high as the keyboard lets the last field scroll up. */
export function addKeyboardListeners(scrollIntoView: ScrollIntoView): void {
  const setSpacer = (id: string, height: number) => {
    const spacer = document.getElementById(id);
    if (spacer) spacer.style.height = `${height}px`;
  };
  const onShow = (event: Event) => {
    const height = Number((event as Event & { readonly keyboardHeight?: number }).keyboardHeight) || 0;
    const area = findPopupArea();
    setSpacer(area ? 'keyboardContent' : 'keyboard', height);
    scrollIntoView(getMainContentHeight(area) - height, area ?? undefined);
  };
  const onHide = () => {
    // The popup may have gone with the keyboard.
    setSpacer('keyboardContent', 0);
    setSpacer('keyboard', 0);
    state.scrollEl?.refresh();
  };
  // Shells raise these events on the window or on the document: the first phase passes here for both.
  window.addEventListener('keyboardWillShow', onShow, true);
  window.addEventListener('keyboardWillHide', onHide, true);
}
