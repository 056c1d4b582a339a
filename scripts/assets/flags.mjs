import { readFileSync, writeFileSync } from 'node:fs';
import { Resvg } from '@resvg/resvg-js';
import { optimize } from 'svgo';
import { coarsenPath } from './outline.mjs';

const SOURCE = new URL('node_modules/flag-icons/', import.meta.url);

/** Territories that aren't in the source's list of countries: their codes, and the names of their pictures. */
const MORE = { ac: 'sh-ac', dg: 'dg', ic: 'ic', ta: 'sh-ta', xk: 'xk' };

/** Pictures with more characters than this are simplified. */
const LIGHT = 1500;

/**
 * Levels of simplification, from fine to coarse. A picture gets the first level that leaves at most `enough`
 * characters. Outlines may move by `tolerance`, and shapes smaller than `smallest` are left out; the source picture is
 * 480 units high. A path is also left out if this hardly changes the picture at a height of `height` pixels: no colour
 * value by more than `change`, and the average one by at most `average`. Flags are shown only one text line high, so
 * nobody misses these details.
 */
const DRAWINGS = [
  { enough: 4500, tolerance: 1.5, smallest: 3, height: 36, change: 56, average: 1 },
  { enough: 6000, tolerance: 3, smallest: 7, height: 27, change: 90, average: 1.5 },
  { enough: Infinity, tolerance: 4.5, smallest: 12, height: 20, change: 110, average: 2 },
];

const render = (svg, height) => new Resvg(svg, { fitTo: { mode: 'height', value: height } }).render().pixels;

const tidy = (svg, floatPrecision) =>
  optimize(svg, { multipass: true, floatPrecision, plugins: ['preset-default', 'removeXlink'] }).data;

function simplify(source) {
  const picture = tidy(source, 1);
  if (picture.length <= LIGHT) return picture;
  const drawings = DRAWINGS.map((drawing) => ({ drawing, svg: drawSimply(source, drawing) }));
  const { svg } = drawings.find(({ drawing, svg }) => svg.length <= drawing.enough);
  return svg.length < picture.length ? svg : picture;
}

function drawSimply(source, { tolerance, smallest, height, change, average }) {
  const plain = new Resvg(source).toString().replace(/<path\b[^>]*>/g, withoutOutline);
  const coarse = tidy(plain, 2).replace(/<path\b[^>]*>/g, (path) =>
    path.includes('transform=')
      ? path
      : path.replace(/(?<= d=")[^"]*/, (d) => coarsenPath(d, tolerance, smallest) || 'M0 0'),
  );
  return tidy(dropUnseen(tidy(coarse, 0), height, change, average), 0);
}

/** Removes thin lines around filled figures, but no lines that are the drawing itself. */
const withoutOutline = (path) =>
  path.includes('fill="none"') || !/ Z/.test(path) ? path : path.replace(/ stroke(-\w+)?="[^"]*"/g, '');

/** Removes every path that nobody would miss in the small picture, beginning with the longest. */
function dropUnseen(svg, height, change, average) {
  const original = render(svg, height);
  const pieces = svg.split(/(<path\b[^>]*\/>)/);
  const paths = pieces.map((_, index) => index).filter((index) => index % 2 === 1);
  for (const index of paths.sort((a, b) => pieces[b].length - pieces[a].length)) {
    const path = pieces[index];
    pieces[index] = '';
    const differences = render(pieces.join(''), height).map((value, i) => Math.abs(value - original[i]));
    const sum = differences.reduce((total, value) => total + value, 0);
    if (differences.some((value) => value > change) || sum > average * original.length) pieces[index] = path;
  }
  return pieces.join('');
}

/**
 * Changes a picture's proportions from 4:3 to 3:2. If its edge is plain, a strip above and below is cut off, which
 * keeps circles round. Any other picture is stretched.
 */
function toThreeByTwo(source, svg) {
  const [width, height, strip] = [72, 54, 3];
  const pixels = render(source, height);
  const colour = (x, y) => pixels.readUInt32LE((y * width + x) * 4);
  const columns = Array.from({ length: width }, (_, x) => x);
  const rows = Array.from({ length: height }, (_, y) => y);
  const plain =
    rows
      .filter((y) => y < strip || y >= height - strip)
      .every((y) =>
        columns.every((x) => colour(x, y) === colour(x, y < strip ? strip : height - strip - 1)),
      ) && [0, width - 1].every((x) => rows.every((y) => colour(x, y) === colour(x, 0)));
  return svg
    .replace(/ (width|height)="(640|480)"(?=[^>]*viewBox)/g, '')
    .replace(
      'viewBox="0 0 640 480"',
      plain ? 'viewBox="0 27 640 426"' : 'viewBox="0 0 640 480" preserveAspectRatio="none"',
    );
}

function drawFlag(name) {
  const source = readFileSync(new URL(`flags/4x3/${name}.svg`, SOURCE), 'utf8');
  return toThreeByTwo(source, simplify(source));
}

const dataAddress = (svg) =>
  `data:image/svg+xml,${svg.replaceAll('"', "'").replaceAll('%', '%25').replaceAll('#', '%23')}`;

const FLAG_STYLE = [
  'display:inline-block',
  'width:1.5em',
  'height:1em',
  'vertical-align:-.125em',
  'border-radius:.125em',
  'background:0 0/100% 100% no-repeat',
  'box-shadow:inset 0 0 0 1px rgba(0,0,0,.12)',
];

/** Writes the style sheet of the flags. Country codes may come in capital or small letters. */
export function buildFlags(target) {
  const countries = JSON.parse(readFileSync(new URL('country.json', SOURCE), 'utf8')).filter(
    ({ iso }) => iso,
  );
  const names = { ...Object.fromEntries(countries.map(({ code }) => [code, code])), ...MORE };
  const rules = Object.keys(names)
    .sort()
    .map(
      (code) =>
        `.flag\\:${code},.flag\\:${code.toUpperCase()}{background-image:url("${dataAddress(drawFlag(names[code]))}")}`,
    );
  writeFileSync(target, `${[`.flag{${FLAG_STYLE.join(';')}}`, ...rules].join('\n')}\n`);
}
