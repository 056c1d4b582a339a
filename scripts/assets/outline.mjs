/*
 * Makes SVG paths shorter by giving up detail. A path is cut into figures; each becomes a list of
 * points, is dropped if too small, loses the points that hardly bend its outline, and is written
 * again with straight lines.
 */
import svgpath from 'svgpath';

/** Simplifies an SVG path: straight lines between whole coordinates, and no shapes smaller than `smallest`. */
export function coarsenPath(path, tolerance, smallest) {
  // Coordinates must be absolute before the cut, since a figure on its own has no earlier position
  // to count from.
  return svgpath(path)
    .abs()
    .toString()
    .split(/(?=M)/)
    .map((figure) => coarsenFigure(figure, tolerance, smallest))
    .join('');
}

function coarsenFigure(figure, tolerance, smallest) {
  const points = pointsOf(figure);
  const extent = (numbers) => Math.max(...numbers) - Math.min(...numbers);
  if (Math.max(extent(points.map(([x]) => x)), extent(points.map(([, y]) => y))) < smallest) return '';
  const corners = keepCorners(points, tolerance).map((point) => point.map(Math.round).join(' '));
  const coarse = `M${corners.join('L')}${/z$/i.test(figure) ? 'Z' : ''}`;
  // Rounded lines can be longer than a compact curve; then the figure stays as it was.
  return coarse.length < figure.length ? coarse : figure;
}

/** Points along the outline, curves cut into short straight pieces. */
function pointsOf(figure) {
  const points = [];
  // Short curves and arcs first become plain ones, so the branches below suffice. `x` and `y` are
  // the position before the command, which H and V need for their missing coordinate.
  svgpath(figure)
    .unshort()
    .unarc()
    .iterate(([command, ...numbers], _index, x, y) => {
      if (command === 'H') points.push([numbers[0], y]);
      else if (command === 'V') points.push([x, numbers[0]]);
      else if (command === 'M' || command === 'L') points.push(numbers);
      else if (command === 'C' || command === 'Q') points.push(...curve([x, y, ...numbers]));
    });
  return points;
}

function curve(numbers) {
  const controls = [];
  for (let i = 0; i < numbers.length; i += 2) controls.push([numbers[i], numbers[i + 1]]);
  // Eighths of the curve, without 0, because the command before has already added the starting
  // point.
  return [0.125, 0.25, 0.375, 0.5, 0.625, 0.75, 0.875, 1].map((t) => pointAt(controls, t));
}

/**
 * Halves the problem by one point per round: (0,0), (10,20), (20,0) at 0.5 give (5,10), (15,10)
 * and then (10,10).
 */
function pointAt(controls, t) {
  if (controls.length === 1) return controls[0];
  const between = ([x, y], [u, v]) => [x + (u - x) * t, y + (v - y) * t];
  return pointAt(
    controls.slice(1).map((point, i) => between(controls[i], point)),
    t,
  );
}

/** Drops the points that lie within the tolerance of the straight lines between the remaining points. */
function keepCorners(points, tolerance) {
  if (points.length < 3) return points;
  const [first, last] = [points[0], points[points.length - 1]];
  const away = points.map((point) => distanceToLine(point, first, last));
  const farthest = away.indexOf(Math.max(...away));
  if (away[farthest] <= tolerance) return [first, last];
  const before = keepCorners(points.slice(0, farthest + 1), tolerance);
  // Both halves contain the farthest point, so the first one gives up its copy.
  return [...before.slice(0, -1), ...keepCorners(points.slice(farthest), tolerance)];
}

function distanceToLine([x, y], [x1, y1], [x2, y2]) {
  const length = Math.hypot(x2 - x1, y2 - y1);
  // In a figure that returns to its start, both ends are equal and there is no line to measure
  // from; the distance to that point avoids a division by zero.
  if (length === 0) return Math.hypot(x - x1, y - y1);
  return Math.abs((x2 - x1) * (y1 - y) - (x1 - x) * (y2 - y1)) / length;
}
