/**
 * Focuses the view under this name. Screen readers move from a control that vanishes to the text in its place without
 * speaking it, and then also say nothing when the text itself gets the focus.
 */
export function speakView(view: HTMLElement, name: string): void {
  const attributes = { role: 'group', 'aria-label': name.trim(), tabindex: '-1' };
  for (const [attribute, value] of Object.entries(attributes)) view.setAttribute(attribute, value);
  const forget = () => {
    for (const attribute of Object.keys(attributes)) view.removeAttribute(attribute);
  };
  view.addEventListener('blur', forget, { once: true });
  view.focus({ preventScroll: true });
}
