/*
 * Draws the demonstration's portraits, emblems, shop fronts and landscapes as SVG text, with no
 * image files. Each drawing function starts its own `Dice` from a seed, picks colours and measures
 * from it, puts them into a template and wraps the result with `svg`. The draws come from one
 * sequence, so their order is part of the result: a new draw before the others gives known seeds
 * other pictures. SVG paints in document order, so the order of the shapes in a template decides
 * what covers what.
 */
import type { Content } from '../http/Reply';
import { Dice } from './Dice';

/** A pale and a strong colour that go together. */
const PALETTES = [
  ['#DCEEFB', '#2F6F9F'],
  ['#FDE9D9', '#D9683F'],
  ['#DFF2E4', '#3C8C66'],
  ['#F1E6F7', '#7D559E'],
  ['#FFF1CC', '#C98A1B'],
  ['#FBE3E7', '#BF4A63'],
  ['#DBF1F1', '#22858A'],
] as const;

/**
 * Ordered from light to dark. `drawPortrait` relies on this: the first three may go with any
 * colour of `HAIRS`, the others get a darker list. A colour inserted here moves that border.
 */
const SKINS = ['#F8D9C0', '#EFC3A0', '#DBA57C', '#B97F56', '#9E6842', '#855536'];
/**
 * The darkest brown stands here twice and so takes two of the seven places to pick from.
 */
const HAIRS = ['#2B2320', '#2B2320', '#4A3226', '#7A4B2A', '#B5652E', '#D6AE62', '#A9A9AD'];

/** The hair behind the head, and the hair in front of it. */
const HAIRCUTS = {
  short: ['', 'M30 44c-3-18 6-26 19-26s20 8 17 26c-2-7-4-11-7-13-7 4-16 4-23 2-3 2-5 6-6 11z'],
  curls: [
    'M48 11c15 0 25 9 25 23 0 9-4 15-8 18H31c-4-3-8-9-8-18 0-14 10-23 25-23z',
    'M30 40c1-12 8-17 18-17s17 5 18 17c-5-6-11-8-18-8s-13 2-18 8z',
  ],
  long: [
    'M26 44c0-18 9-27 22-27s22 9 22 27l2 30H24z',
    'M30 45c-1-16 7-24 18-24s19 8 18 24c-7-3-12-8-15-14-4 7-12 12-21 14z',
  ],
  bun: ['M48 7a9 9 0 1 0 .1 0z', 'M30 45c-2-17 7-25 18-25s20 8 18 25c-3-8-9-13-18-15-9 2-15 7-18 15z'],
  bob: [
    'M26 44c0-18 9-26 22-26s22 8 22 26v12c0 4-3 6-7 6H33c-4 0-7-2-7-6z',
    'M30 38c1-11 8-17 18-17s17 6 18 17z',
  ],
} as const;

/**
 * Follows the table's keys, so a new haircut there is at once allowed in the list of neighbours.
 */
export type Haircut = keyof typeof HAIRCUTS;

/** Line drawings in a square of 48. */
const EMBLEMS = {
  bread: 'M9 34c-4-14 4-21 15-21s19 7 15 21zM18 19l-2 7M25 18l-2 8M32 20l-2 6',
  cup: 'M10 20h23v9a10 10 0 0 1-10 10h-3a10 10 0 0 1-10-10zM33 22h3a5 5 0 0 1 0 10h-4M17 9v5M25 9v5',
  bicycle: 'M12 24a8 8 0 1 0 .1 0zM36 24a8 8 0 1 0 .1 0zM12 32l7-13h13l-8 13zM36 32l-6-19h5M16 15h6',
  leaf: 'M12 36C8 20 20 10 39 10c0 19-9 30-27 26zM8 41l20-20',
  book: 'M24 15c-4-4-10-4-16-3v23c6-1 12-1 16 3 4-4 10-4 16-3V12c-6-1-12-1-16 3zM24 15v23',
  flower: 'M14 10l5 5 5-6 5 6 5-5v9a10 10 0 0 1-20 0zM24 29v12M24 40c-6 0-9-2-11-6M24 40c6 0 9-2 11-6',
  scissors: 'M14 30a5 5 0 1 0 .1 0zM34 30a5 5 0 1 0 .1 0zM17 31 33 8M31 31 15 8',
  house: 'M7 24 24 9l17 15M12 21v18h24V21M21 39V28h6v11',
  basket: 'M7 21h34l-5 17H12zM15 21l6-11M33 21l-6-11M20 27v5M28 27v5',
  note: 'M19 35V13l18-4v22M14 30a5 5 0 1 0 .1 0zM32 26a5 5 0 1 0 .1 0z',
} as const;

export type Emblem = keyof typeof EMBLEMS;

/** Makes a picture of shapes, shown at ten times the given size. */
export function svg(width: number, height: number, shapes: string): Content {
  // The viewBox keeps the shapes in small units while the picture is shown larger: 96 by 96 units
  // become 960 by 960 pixels.
  const size = `viewBox="0 0 ${width} ${height}" width="${width * 10}" height="${height * 10}"`;
  return {
    contentType: 'image/svg+xml',
    content: `<svg xmlns="http://www.w3.org/2000/svg" ${size}>${shapes}</svg>`,
  };
}

/** A face; the same seed gives the same one. */
export function drawPortrait(seed: string, haircut: Haircut = 'short'): Content {
  const dice = new Dice(seed);
  // The haircut comes from the caller and isn't drawn by the dice, so changing it leaves colours
  // and glasses as they were.
  const [pale, strong] = dice.pick(PALETTES);
  const skin = dice.pick(SKINS);
  // Brown hair would melt into a brown face.
  const hair = dice.pick(SKINS.indexOf(skin) < 3 ? HAIRS : ['#1D1715', '#1D1715', '#1D1715', '#A9A9AD']);
  const [behind, before] = HAIRCUTS[haircut];
  // A circle drawn as a single arc must end a little beside its start, here by .1, because an arc
  // between equal points isn't drawn. The lenses are centred on the eyes at 41 and 55.
  const glasses = '<path d="M41 40a5 5 0 1 0 .1 0zM55 40a5 5 0 1 0 .1 0zM46 44h4"/>';
  return svg(
    96,
    96,
    `<path fill="${pale}" d="M0 0h96v96H0z"/><path fill="${hair}" d="${behind}"/>
    <path fill="${strong}" d="M14 96c1-18 14-26 34-26s33 8 34 26z"/>
    <path fill="${skin}" d="M41 58h14v13a7 7 0 0 1-14 0z"/><path opacity=".1" d="M41 58h14v8c-5 2-9 2-14 0z"/>
    <ellipse cx="48" cy="44" rx="17" ry="20" fill="${skin}"/><path fill="${hair}" d="${before}"/>
    <g fill="#2B2320"><circle cx="41" cy="45" r="1.7"/><circle cx="55" cy="45" r="1.7"/></g>
    <g fill="none" stroke="#2B2320" stroke-width="1.4" stroke-linecap="round">
      <path d="M43 54c3 3 7 3 10 0"/>${dice.between(0, 3) === 0 ? glasses : ''}
    </g>`,
  );
}

/**
 * The scale applies first and the shift second, so `x` and `y` are in units of the whole picture.
 * The scale also thins or thickens the line: 2.6 at 0.48 is about 1.25.
 */
function emblemAt(emblem: Emblem, x: number, y: number, scale: number, colour: string): string {
  const pen = `fill="none" stroke="${colour}" stroke-width="2.6" stroke-linecap="round" stroke-linejoin="round"`;
  return `<path transform="translate(${x} ${y}) scale(${scale})" ${pen} d="${EMBLEMS[emblem]}"/>`;
}

/** The picture of a shop or a voucher: a white emblem on a coloured square. */
export function drawEmblem(seed: string, emblem: Emblem): Content {
  // `drawShopFront` builds its seed in the same way and also picks the palette first, so a shop's
  // emblem and front match in colour.
  const [, strong] = new Dice(`${emblem} ${seed}`).pick(PALETTES);
  // The emblem measures 48 × 1.2 = 57.6, so a shift of 19 leaves an almost equal margin on each
  // side of the 96.
  return svg(96, 96, `<path fill="${strong}" d="M0 0h96v96H0z"/>${emblemAt(emblem, 19, 19, 1.2, '#FFF')}`);
}

/** The front of a shop, seen from the street. */
export function drawShopFront(seed: string, emblem: Emblem): Content {
  const [pale, strong] = new Dice(`${emblem} ${seed}`).pick(PALETTES);
  // Seven stripes, 12 wide, run from 22 to 106. The even ones are coloured, so both ends of the
  // awning are.
  const awning = [0, 1, 2, 3, 4, 5, 6].map(
    (stripe) =>
      `<path fill="${stripe % 2 ? '#FFF' : strong}" d="M${22 + stripe * 12} 30h12v10a6 6 0 0 1-12 0z"/>`,
  );
  return svg(
    128,
    96,
    `<path fill="${pale}" d="M0 0h128v96H0z"/><path fill="#FFF9EF" d="M26 18h76v66H26z"/>
    <path fill="${strong}" d="M23 15h82v5H23zM79 52h16v32H79z"/><path fill="#CFE6F7" d="M33 52h39v25H33zM82 56h10v12H82z"/>
    ${awning.join('')}${emblemAt(emblem, 41, 53, 0.48, strong)}
    <path fill="#C9CFD6" d="M0 84h128v12H0z"/><path fill="#8A6A4F" d="M12 66h2v18h-2z"/>
    <g fill="#4F9E77"><circle cx="13" cy="60" r="9"/><circle cx="112" cy="78" r="7"/></g>`,
  );
}

/** Hills on a river, at some time of the day. */
export function drawLandscape(seed: string): Content {
  const dice = new Dice(seed);
  const [pale, strong] = dice.pick(PALETTES);
  // The minus signs in the path also separate its numbers, so the draws mustn't be negative. With
  // 20, 4 and 10, `ridge(54)` starts at height 54, passes 50 in the middle and ends at 40;
  // `V96H0z` then fills the ground below.
  const ridge = (y: number) =>
    `M0 ${y}q32-${dice.between(8, 30)} 64-${dice.between(0, 6)}t64-${dice.between(0, 14)}V96H0z`;
  // The template draws the sun's place first, then the far ridge, then the near one, which is less
  // transparent and covers it.
  return svg(
    128,
    96,
    `<path fill="${pale}" d="M0 0h128v96H0z"/>
    <circle cx="${dice.between(20, 108)}" cy="${dice.between(18, 30)}" r="10" fill="#FFD27D"/>
    <path fill="${strong}" opacity=".35" d="${ridge(54)}"/><path fill="${strong}" opacity=".7" d="${ridge(72)}"/>
    <path fill="#4BA6E3" d="M0 84q32-7 64-2t64-3v17H0z"/>`,
  );
}
