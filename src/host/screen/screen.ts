export function getTopBarHeight(): number {
  return document.getElementById('topBar')?.offsetHeight ?? 0;
}

/** What the top bar leaves of the window; 0 while there is no content. */
export function getMainContentHeight(element?: HTMLElement | null): number {
  const content = element ?? document.getElementById('mainContent');
  return content ? window.innerHeight - getTopBarHeight() : 0;
}

export function getMainContentWidth(): number {
  return window.innerWidth;
}
