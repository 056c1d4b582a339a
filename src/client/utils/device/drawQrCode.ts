import { encode } from 'uqr';
import { svgElement } from '../svgElement';

/** The white margin that scanners need, also on a dark theme; in modules (the squares of the code). */
const MARGIN = 2;

/** Draws the code black on white in every theme: not every scanner reads other colours. */
export function drawQrCode(text: string, side: number): SVGElement {
  const { size, data } = encode(text, { ecc: 'H', border: MARGIN });
  const modules = data.flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : '')));
  const drawing = svgElement('svg', {
    viewBox: `0 0 ${size} ${size}`,
    width: side,
    height: side,
    role: 'img',
    'aria-label': text,
    'shape-rendering': 'crispEdges',
  });
  drawing.append(
    svgElement('rect', { width: size, height: size, fill: '#fff' }),
    svgElement('path', { d: modules.join(''), fill: '#000' }),
  );
  return drawing;
}
