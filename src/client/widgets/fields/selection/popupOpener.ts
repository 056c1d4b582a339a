import { element } from '@/client/widgets/core/element';

/** The box of a field whose value is selected in a popup. Screen readers read the label and the value. */
export function popupOpener(styleName: string): HTMLButtonElement {
  const box = element('button', styleName);
  box.setAttribute('role', 'combobox');
  box.setAttribute('aria-haspopup', 'dialog');
  // Never "true": while the popup is open, the box can't be reached.
  box.setAttribute('aria-expanded', 'false');
  return box;
}
