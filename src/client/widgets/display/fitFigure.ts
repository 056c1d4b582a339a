/** Tells the styles how long a large figure is: the shorter it is, the more it grows with the text size. */
export function fitFigure(figure: HTMLElement): void {
  figure.style.setProperty('--length', String(figure.textContent?.length || 1));
}
