import { isSamsung } from '@/host/platform';
import { openOutside } from '@/host/shell';
import { state } from '@/host/state';
import { decodeEscapes } from '@/utils/decodeEscapes';
import { handleOpenURL } from './deepLinks';

const OWN_SCHEME = 'tesmar:';

/** The schemes that may be opened. Others, above all scripts, are ignored. */
const SCHEMES = new Set(['http:', 'https:', 'ftp:', 'mailto:', 'tel:', 'sms:', 'geo:', OWN_SCHEME]);

function schemeOf(url: string): string {
  try {
    return new URL(url).protocol;
  } catch {
    return '';
  }
}

/** Opens an address outside the application. */
export function openURL(url: string): void {
  if (SCHEMES.has(schemeOf(url))) openOutside(url);
}

export function overrideLinks(): void {
  document.onclick = processClick;
}

/** False when the click was handled, which also keeps the web view from following the link. */
export function processClick(event: Event): boolean {
  return processLinkEvent(event) && processCopyContent(event);
}

export function processLinkEvent(event: Event): boolean {
  const link = (event.target as Element).closest('a, area');
  // Drawings may name the address in the older way.
  const address = (link?.getAttribute('href') ?? link?.getAttribute('xlink:href'))?.trim();
  // Leave a click on a download link to the web view, which saves the file.
  if (!link || address === undefined || (link.hasAttribute('download') && address.startsWith('blob:')))
    return true;
  // Handle links to this application here: if the phone opened them, they would count as links from outside. They are
  // safe, because only the administration can write them: members' texts can't contain such links.
  if (schemeOf(address) === OWN_SCHEME) handleOpenURL(address);
  else if (address.startsWith('#')) scrollToPlace(decodeEscapes(address.slice(1)), link);
  else openURL(address);
  return false;
}

/** Texts on the same page may use the same names, so the place that is nearest to the link counts. */
function scrollToPlace(name: string, link: Element): void {
  const places = `[id="${CSS.escape(name)}"], a[name="${CSS.escape(name)}"]`;
  let text: Element | null = link;
  while (text && !text.querySelector(places)) text = text.parentElement;
  const place = text?.querySelector(places) ?? (name === 'top' && link.closest('.contentHTML'));
  if (place) place.scrollIntoView();
}

export function processCopyContent(event: Event): boolean {
  const target = event.target as HTMLElement;
  if (!target.matches('.copyContent, .copyContent-icon')) return true;
  const clearSelection = () => getSelection()?.removeAllRanges();
  // biome-ignore lint/performance/useDomNodeTextContent: what is copied is what the user sees
  navigator.clipboard?.writeText(target.innerText).then(() => {
    clearSelection();
    if (!hasDefaultCopyToClipboard()) state.copiedToClipboard?.();
  }, clearSelection);
  return false;
}

/** Whether the phone shows its own notice after a copy. */
export function hasDefaultCopyToClipboard(): boolean {
  return isSamsung();
}
