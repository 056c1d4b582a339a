/** Lets the mouse be drawn over a text to select it: the click that ends this opens no row and closes no popup. */
export function keepDrawnText(): void {
  const read = () => getSelection()?.toString() ?? '';
  let former = '';
  const remember = () => {
    former = read();
  };
  const keep = (event: MouseEvent) => {
    const drawn = read();
    // A hand that trembles during a click may select a letter.
    const isText = drawn.length > 1 && drawn !== former;
    // A double click selects a word, and has clicked before. A finger selects by holding still, which is no click.
    if (!isText || event.detail !== 1 || !matchMedia('(hover: hover) and (pointer: fine)').matches) return;
    event.preventDefault();
    event.stopPropagation();
  };
  document.addEventListener('mousedown', remember, true);
  document.addEventListener('click', keep, true);
}
