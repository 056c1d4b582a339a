/** Lets the mouse be drawn over a text to select it: the click that ends this opens no row and closes no popup. */
export function keepDrawnText(): void {
  const read = () => getSelection()?.toString() ?? '';
  let former = '';
  const remember = () => {
    former = read();
  };
  const keep = (event: MouseEvent) => {
    // A double click selects a word, and has clicked before. A finger selects by holding still, which is no click.
    const isDrawn =
      event.detail === 1 && !['', former].includes(read()) && matchMedia('(hover: hover)').matches;
    if (!isDrawn) return;
    event.preventDefault();
    event.stopPropagation();
  };
  document.addEventListener('mousedown', remember, true);
  document.addEventListener('click', keep, true);
}
