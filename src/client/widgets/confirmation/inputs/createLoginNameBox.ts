import { element } from '@/client/widgets/core/element';

/**
 * Browsers that save passwords take the text box before a password for its login name, and write a saved one into it. This
 * unseen box stands there in place of a field of the form. It isn't `hidden`, because Chromium would pass over it.
 */
export function createLoginNameBox(name: string | null): HTMLInputElement {
  const box = element('input', 'loginNameBox');
  box.autocomplete = 'username';
  box.value = name ?? '';
  box.tabIndex = -1;
  box.setAttribute('aria-hidden', 'true');
  return box;
}
