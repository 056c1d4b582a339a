/*
 * Builds the map markers as inline SVG replies once, when the module loads, so that later readers
 * of the table share ready strings. The pictures have no viewBox, so their shapes are in pixels
 * and must lie within the given width and height.
 */
import type { Content } from '../http/Reply';

function draw(width: number, height: number, shapes: string): Content {
  const content = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${shapes}</svg>`;
  return { contentType: 'image/svg+xml', content };
}

function drawPin(color: string): Content {
  // The outline runs from 1 to 29 across and from 1 to 41 down, which leaves room in 30 by 42 for
  // half of the stroke of 2. The tip is at the middle of the lower edge.
  const outline = 'M15 41C9 30 1 24 1 15a14 14 0 0 1 28 0c0 9-8 15-14 26z';
  const eye = '<circle cx="15" cy="15" r="5" fill="#fff"/>';
  return draw(30, 42, `<path d="${outline}" fill="${color}" stroke="#fff" stroke-width="2"/>${eye}`);
}

/** The pictures that a theme has for maps, by their names. */
export const MARKERS = {
  MAP_MARKER_DEFAULT: drawPin('#e2493b'),
  MAP_MARKER_ALTERNATE: drawPin('#1e75bd'),
  MY_LOCATION: draw(
    64,
    64,
    '<g fill="#1e75bd"><circle cx="32" cy="32" r="32" opacity=".18"/><circle cx="32" cy="32" r="8" stroke="#fff" stroke-width="3"/></g>',
  ),
};
