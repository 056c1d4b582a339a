/** Creates an element with its classes and its contents. A text is set as plain text, never as markup. */
export function element<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  styleName = '',
  ...contents: readonly (string | Node)[]
): HTMLElementTagNameMap[K] {
  const created = document.createElement(tag);
  if (tag === 'button') created.setAttribute('type', 'button');
  if (styleName) created.className = styleName;
  created.append(...contents.filter((content) => content !== ''));
  return created;
}
