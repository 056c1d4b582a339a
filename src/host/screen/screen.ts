export function getTopBarHeight(): number {
  return document.getElementById('topBar')?.offsetHeight ?? 0;
}

/** The window's height without the top bar; 0 as long as there is no content. */
export function getMainContentHeight(element?: HTMLElement | null): number {
  const content = element ?? document.getElementById('mainContent');
  return content ? window.innerHeight - getTopBarHeight() : 0;
}

export function getMainContentWidth(): number {
  return window.innerWidth;
}
