import { readPackageFile } from './files';
import { isIos } from './platform';
import { scaleSheet } from './screen/scaledSizes';

/** The id of the style sheet that holds the server's theme. */
export const STYLE_ID = 'themeCssContent';

/** Put before a theme, this rule makes browsers ignore all imports in it, however they are spelt. */
const NO_IMPORTS = '@media not all {}';

export function removeElement(id: string): void {
  document.getElementById(id)?.remove();
}

/** Adds a style sheet after all others, so that it overrides them. */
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
  const sheet = scaleSheet(content);
  style.textContent = id === STYLE_ID && sheet ? NO_IMPORTS + sheet : sheet;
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
