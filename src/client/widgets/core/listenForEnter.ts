/**
 * Runs the command at Enter, which is also the "Go" of a phone's keyboard.
 * @param command returns false if it has ignored the event, so that Enter can still press a button
 */
export function listenForEnter(element: HTMLElement, command: (event: KeyboardEvent) => unknown): void {
  for (const type of ['keydown', 'keyup'] as const) {
    element.addEventListener(type, (event) => {
      // Unless it is prevented, the same Enter also presses a button that gets the focus now.
      if (isEnter(event) && command(event) !== false) event.preventDefault();
    });
  }
}

/**
 * Leaves out the Enter that ends a composition, as in Japanese. Android's keyboards compose every word, and go on with it
 * after "Go". An ordinary Enter counts when it is pressed: it may be released on the next page.
 */
function isEnter({ type, key, repeat, isComposing, keyCode }: KeyboardEvent): boolean {
  // In Safari, the composition has already ended when its Enter is reported, and only the code 229 tells.
  const counts = type === 'keyup' ? isComposing : !isComposing && keyCode !== 229;
  return key === 'Enter' && !repeat && counts;
}
