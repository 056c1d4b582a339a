/** A size in pixels, as an attribute or scaled in a style. */
const PIXELS = /^(?:calc\()?(\d+(?:\.\d+)?)(?:p[xt]|$)/;

/** Lets a picture that is too wide for the screen become lower, too. By its fixed height it would only be squeezed. */
export function keepShape(image: HTMLImageElement): void {
  const { style } = image;
  const [width, height] = (['width', 'height'] as const).map(
    (side) => PIXELS.exec(style[side] || image.getAttribute(side) || '')?.[1],
  );
  if (width && height) Object.assign(style, { height: 'auto', aspectRatio: `${width} / ${height}` });
}
