import { element } from '@/client/widgets/core/element';

/** The box of a field whose value is chosen in a popup. Screen readers read its label and the value in it. */
export function popupOpener(styleName: string): HTMLButtonElement {
  const box = element('button', styleName);
  box.setAttribute('role', 'combobox');
  box.setAttribute('aria-haspopup', 'dialog');
  // While the popup is open, nothing of the page can be reached.
  box.setAttribute('aria-expanded', 'false');
  return box;
}
