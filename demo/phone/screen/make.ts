/**
 * Creates the DOM elements of the dialogs. Strings become text nodes, never markup, and the type
 * set by button keeps a tap from submitting the form.
 */
export function make<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  className = '',
  ...contents: readonly (Node | string)[]
): HTMLElementTagNameMap[K] {
  const made = document.createElement(tag);
  made.className = className;
  made.append(...contents);
  return made;
}

export function button(label: string, onTap: () => void, className = ''): HTMLButtonElement {
  const made = make('button', className, label);
  made.type = 'button';
  made.addEventListener('click', onTap);
  return made;
}
