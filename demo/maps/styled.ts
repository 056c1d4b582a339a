/** Creates an element with inline styles, as the stand-in for the maps service has no style sheet. */
export function styled<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  style: string,
): HTMLElementTagNameMap[K] {
  const created = document.createElement(tag);
  created.style.cssText = style;
  return created;
}

export function styledButton(
  label: string,
  sign: string,
  style: string,
  onTap: () => void,
): HTMLButtonElement {
  const button = styled('button', `padding:0;border:0;background:none;color:#555;text-align:center;${style}`);
  button.type = 'button';
  button.textContent = sign;
  button.setAttribute('aria-label', label);
  button.addEventListener('click', onTap);
  return button;
}
