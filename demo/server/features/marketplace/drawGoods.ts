/*
 * Draws small SVG pictures of goods from shapes written as code. `fill`, `line` and `dot` each
 * return one element as text, and `GOODS` calls them once, when the module loads, so the helpers
 * and colours must be declared above it. `drawGoods` then joins the shapes of one thing, scales
 * them and sets them before a coloured wall. The seed only chooses that colour and never enters
 * the markup, so it can be free text.
 */
import type { Content } from '../../http/Reply';
import { Dice } from '../../town/Dice';
import { svg } from '../../town/pictures';

/**
 * Names and colours are matched by position, so a new colour must be inserted at the same place in
 * both lists.
 */
const [INK, WHITE, WOOD, CRUST, GOLD, RED, GREEN, BLUE, STEEL] = [
  '#37414D',
  '#FFFDF8',
  '#9A6A43',
  '#D99A4E',
  '#F2B93B',
  '#D9534A',
  '#4F9E6B',
  '#3F7FBF',
  '#AEB8C2',
];
/**
 * The choice depends on this list as well as on the seed: adding or moving a colour can repaint
 * existing pictures.
 */
const WALLS = ['#DCEEFB', '#FDE9D9', '#DFF2E4', '#F1E6F7', '#FFF1CC', '#FBE3E7', '#DBF1F1'];

/**
 * SVG paints in order, so later shapes in a list cover earlier ones. For example, 'M8 24h32v18H8z'
 * is a rectangle from x 8 to 40 and y 24 to 42.
 */
const fill = (colour: string, path: string) => `<path fill="${colour}" d="${path}"/>`;
/**
 * Without `fill="none"` SVG would fill the path in black. The width grows with the drawing: 2
 * becomes 2.8 at a scale of 1.4.
 */
const line = (colour: string, path: string, width = 2) =>
  `<path fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" d="${path}"/>`;
/**
 * Dots on the same centre make rings, such as the wheels of the van with radii 5 and 2.
 */
const dot = (colour: string, x: number, y: number, radius: number) =>
  `<circle fill="${colour}" cx="${x}" cy="${y}" r="${radius}"/>`;

/** The shapes of each thing, in a square of 48 whose lower edge is the ground. */
// biome-ignore format: a table
const GOODS = {
  loaf: [fill(CRUST, 'M4 42c-4-15 6-23 20-23s24 8 20 23c0 3-40 3-40 0z'), line(WHITE, 'M17 25l-3 8M26 24l-3 9M34 26l-3 7')],
  cake: [fill(WOOD, 'M8 24h32v18H8z'), line(WHITE, 'M9 36h30'), fill('#F7B6C2', 'M7 21h34v7q-4 5-8.5 0-4 5-8.5 0-4 5-8.5 0-4 5-8.5 0z'), line(BLUE, 'M24 20v-7'), dot(GOLD, 24, 9, 2), line(STEEL, 'M4 43h40')],
  jar: [fill(GOLD, 'M15 15h18l4 6v20q0 3-3 3H14q-3 0-3-3V21z'), fill(RED, 'M14 9h20v6H14z'), fill(WHITE, 'M16 25h16v12H16z'), line(WOOD, 'M20 29h8M21 33h6', 1.4)],
  crate: [dot(RED, 14, 25, 6), dot(GREEN, 25, 21, 8), dot(GOLD, 35, 25, 6), fill(WOOD, 'M5 27h38l-3 17H8z'), line(CRUST, 'M8 33h32M9 39h30', 1.4)],
  cheese: [fill('#F8D676', 'M5 27 33 14l10 13z'), fill(GOLD, 'M5 27h38v17H5z'), dot(CRUST, 14, 35, 3), dot(CRUST, 26, 39, 2), dot(CRUST, 35, 33, 2.5)],
  cup: [line(BLUE, 'M34 25h3a5 5 0 0 1 0 10h-4', 3), fill(BLUE, 'M9 21h26v12a10 10 0 0 1-10 10h-6A10 10 0 0 1 9 33z'), line(STEEL, 'M5 43h35M17 16q-3-4 0-8M26 16q-3-4 0-8')],
  books: [fill(BLUE, 'M7 12h8v32H7z'), fill(RED, 'M16 17h9v27h-9z'), fill(GREEN, 'M26 16l8-2 8 28-8 2z'), line(WHITE, 'M9 18h4M9 38h4M18 23h5M18 38h5M30 21l4-1', 1.4)],
  bicycle: [line(INK, 'M11 25a9 9 0 1 0 .1 0zM37 25a9 9 0 1 0 .1 0z'), line(RED, 'M11 34l7-14h14L23 34zM17 17l6 17M37 34l-7-20'), line(INK, 'M14 16h6M29 14h6')],
  tulips: [line(GREEN, 'M24 30V14M22 30l-9-11M26 30l9-11'), fill(RED, 'M19 5l3 3 2-4 2 4 3-3v6a5 5 0 0 1-10 0z'), dot(GOLD, 12, 17, 5), dot('#B57BC9', 36, 17, 5), fill(BLUE, 'M17 28h14l2 16H15z')],
  plant: [fill(GREEN, 'M24 31C10 30 7 21 8 14c10 1 16 7 16 17C18 18 21 9 27 4c5 8 4 18-3 27 3-9 9-13 17-12-1 8-7 12-17 12z'), fill('#C8703F', 'M14 30h20l-3 14H17z')],
  chair: [line(WOOD, 'M15 43V6M33 43V6M15 38h18', 3), line(CRUST, 'M17 10h14M17 17h14', 3), fill(RED, 'M13 25h22l3 6H10z')],
  lamp: [line(INK, 'M24 22v20M16 43h16', 2.6), dot(WHITE, 24, 23, 4), fill(GOLD, 'M16 5h16l7 18H9z')],
  guitar: [line(WOOD, 'M24 22V3', 4), dot(CRUST, 24, 23, 7), dot(CRUST, 24, 35, 9.5), dot(INK, 24, 28, 3), line(INK, 'M20 38h8'), line(WHITE, 'M24 4v33', 0.6)],
  piano: [fill(INK, 'M3 16h42v28H3z'), fill(WHITE, 'M6 24h36v17H6z'), line(INK, 'M12 24v17M18 24v17M24 24v17M30 24v17M36 24v17', 0.6), line(INK, 'M12 24v9M18 24v9M30 24v9M36 24v9', 3), line(RED, 'M6 23h36', 1)],
  laptop: [fill(INK, 'M8 15h32v24H8z'), fill('#9FD0F5', 'M10 17h28v19H10z'), line(WHITE, 'M19 27l4 4 7-8'), fill(STEEL, 'M6 39h36l4 5H2z')],
  van: [fill(BLUE, 'M2 17h33l11 13v9H2z'), fill(WHITE, 'M29 20h5l8 10H29z'), line(WHITE, 'M7 27h15'), dot(INK, 12, 39, 5), dot(INK, 36, 39, 5), dot(STEEL, 12, 39, 2), dot(STEEL, 36, 39, 2)],
  toolbox: [line(INK, 'M17 22v-7h14v7', 3), fill(RED, 'M5 22h38v22H5z'), line(INK, 'M6 30h36', 1), fill(STEEL, 'M12 27h4v7h-4zM32 27h4v7h-4z')],
  sweater: [fill(GREEN, 'M18 10q6 6 12 0l9 4 7 20-6 2-5-12v20H13V24L8 36l-6-2 7-20z'), line(WHITE, 'M14 26l4-3 3 3 3-3 3 3 3-3 4 3M15 40h18', 1.4)],
  dog: [fill(CRUST, 'M12 44q0-16 12-16t12 16z'), dot(CRUST, 24, 20, 11), fill(WOOD, 'M17 10Q6 10 8 27q8-2 9-17zM31 10q11 0 9 17-8-2-9-17z'), dot(WHITE, 24, 25, 5), dot(INK, 20, 18, 1.4), dot(INK, 28, 18, 1.4), dot(INK, 24, 23, 2), line(RED, 'M17 32q7 4 14 0')],
  camera: [fill(INK, 'M4 18h10l3-5h14l3 5h10v26H4z'), dot(STEEL, 24, 30, 10), dot(BLUE, 24, 30, 7), dot(WHITE, 22, 28, 2), dot(GOLD, 39, 23, 2)],
  ball: [dot(WHITE, 24, 28, 16), fill(INK, 'M24 21l7 5-3 8h-8l-3-8z'), line(INK, 'M24 12a16 16 0 1 0 .1 0zM24 21v-9M31 26l8-3M28 34l5 7M20 34l-5 7M17 26l-8-3', 1.4)],
  logs: [[13, 37], [27, 37], [41, 37], [20, 25], [34, 25], [27, 13]].flatMap(([x = 0, y = 0]) => [dot(WOOD, x - 3, y, 7), dot('#EBC48F', x - 3, y, 5), dot(CRUST, x - 3, y, 1.5)]),
} as const;

/**
 * Taken from the keys of `GOODS`, so a catalogue entry with an undrawn picture does not compile.
 */
export type Goods = keyof typeof GOODS;

/** Draws the goods in front of a wall. The same seed always gives the same colour of the wall. */
export function drawGoods(seed: string, goods: Goods, scale = 1.4): Content {
  const wall = new Dice(seed).pick(WALLS);
  // The translation keeps the point (24, 44) of the drawing at (64, 80), whatever the scale. At
  // 1.4 the offset is 64 - 33.6 = 30.4 and 80 - 61.6 = 18.4. The thing is thus centred and stands
  // on the darker strip that begins at 76.
  return svg(
    128,
    96,
    `${fill(wall, 'M0 0h128v96H0z')}<g opacity=".5">${dot('#FFF', 64, 46, 38)}</g><path opacity=".07" d="M0 76h128v20H0z"/>
    <g transform="translate(${64 - 24 * scale} ${80 - 44 * scale}) scale(${scale})">${GOODS[goods].join('')}</g>`,
  );
}
