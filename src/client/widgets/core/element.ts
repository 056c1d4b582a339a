/** Creates an element with its classes. The text is set as plain text, never as markup. */
export function element<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  styleName = '',
  text = '',
): HTMLElementTagNameMap[K] {
  const created = document.createElement(tag);
  if (tag === 'button') created.setAttribute('type', 'button');
  if (styleName) created.className = styleName;
  if (text) created.textContent = text;
  return created;
}
