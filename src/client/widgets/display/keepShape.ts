/** A fixed size as an attribute, or in a style, perhaps scaled. A size without a unit is in pixels, too. */
const LENGTH = /^(?:calc\()?(\d+(?:\.\d+)?)(?:px)?([a-z]*)(?: |$)/;

/** Lets a picture that is too wide for the screen become lower, too. By its fixed height it would only be squeezed. */
export function keepShape(image: HTMLImageElement): void {
  const { style } = image;
  const given = { width: image.getAttribute('width') ?? '', height: image.getAttribute('height') ?? '' };
  // The attributes tell the shape also of a picture whose style says only that it fills the width.
  const [width, height] = style.height
    ? [style.width || given.width, style.height]
    : [given.width || style.width, given.height];
  const [, wide, unit] = LENGTH.exec(width) ?? [];
  const [, high, otherUnit] = LENGTH.exec(height) ?? [];
  if (wide && high && unit === otherUnit) {
    Object.assign(style, { height: 'auto', aspectRatio: `${wide} / ${high}` });
  } else if (high && !width) image.classList.add('keepsShape');
}
