import { readPackageFile } from './files';
import { isIos } from './platform';
import { scaleSheet } from './scaledSizes';
import { state } from './state';

export function removeElement(id: string): void {
  document.getElementById(id)?.remove();
}

/** The sheet that is written last wins. */
export function writeCss(
  content: string,
  id?: string | null,
  overwrite?: boolean | null,
  onFinish?: (() => void) | null,
): void {
  if (id && overwrite) removeElement(id);
  else if (id && document.getElementById(id)) return;
  const style = document.createElement('style');
  if (id) style.id = id;
  style.textContent = state.supportScaleFactor ? scaleSheet(content) : content;
  document.head.append(style);
  onFinish?.();
}

export async function addCss(path: string, id?: string | null, overwrite?: boolean | null): Promise<void> {
  const content = await readPackageFile(path);
  if (content !== null) writeCss(content, id, overwrite);
}

export async function addCompatibilityCss(): Promise<void> {
  if (isIos()) await addCss('css/compatibility_ios.css', 'ios', true);
}
