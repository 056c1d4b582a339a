/** Adds or removes the style name for a state of an element: its first class, a hyphen and the suffix. */
export function setDependentStyle(element: Element, suffix: string, on: boolean): void {
  element.classList.toggle(`${element.classList[0]}-${suffix}`, on);
}
