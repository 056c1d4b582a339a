/*
 * Paints the same town at each call, since its shapes follow from grid coordinates alone. One unit
 * of the grid is a block; `bend` turns grid coordinates into metres from the town's centre, and
 * the scale of the canvas turns metres into pixels. Later layers cover earlier ones: land,
 * streets, river, main roads and finally names, which are written without that scale so that their
 * size doesn't depend on the zoom.
 */
import { STREETS, TOWN_CENTRE } from '../server/town/people';
import { getPixelsPerMetre, LatLng, type Point } from './geometry';
import { BLOCK, EXTENT, TOWN_NAME } from './townPlan';

type Pen = CanvasRenderingContext2D;
/** In metres east and south of the town's centre. */
type Spot = readonly [number, number];

const COLORS = {
  country: '#e3ecd5',
  town: '#f1efe9',
  house: '#e2ddd3',
  park: '#c6e4b4',
  water: '#a5d2f0',
  street: '#ffffff',
  mainStreet: '#fbe3a0',
  text: '#5b6068',
};

/** The zoom levels from which on the map shows streets, and then houses and names. */
const STREETS_ZOOM = 11;
const DETAIL_ZOOM = 14.5;

/**
 * The whole grid coordinates from -15 to 15.
 */
const LINES = Array.from({ length: 2 * EXTENT + 1 }, (_, index) => index - EXTENT);
/**
 * From -100 to 100 in half steps: far enough for the river and the main roads to run on into the
 * country, and close enough for their bends to look smooth.
 */
const FAR = Array.from({ length: 401 }, (_, index) => (index - 200) / 2);

/** A number from 0 to 1 that looks random, but stays the same whenever a block is drawn again. */
function chance(x: number, y: number): number {
  return Math.abs(Math.sin(x * 127.1 + y * 311.7) * 43758.5) % 1;
}

/** Bends the grid of blocks, so that the town looks grown rather than planned. */
function bend(x: number, y: number): Spot {
  // The products slant the grid and the sines make it wavy. The origin stays in place, while (1,
  // 0) lands 190 m east and about 5.5 m north of it. Blocks that share a corner get the same spot
  // for it, so no gaps open between them.
  return [
    (x + 0.18 * y + 0.45 * Math.sin(y / 2.7)) * BLOCK,
    (y - 0.14 * x + 0.35 * Math.sin(x / 3.1)) * BLOCK,
  ];
}

function isInTown(x: number, y: number): boolean {
  // The radius varies between 13 and 15 blocks, with three bulges around the town, and so stays
  // within `LINES`. Due east it is 14: block 13 still belongs to the town, block 14 doesn't.
  return Math.hypot(x, y) < EXTENT - 1 + Math.sin(3 * Math.atan2(y, x));
}

function trace(pen: Pen, spots: readonly Spot[]): void {
  pen.beginPath();
  // On an empty path, the first `lineTo` only sets the starting point.
  for (const [x, y] of spots) pen.lineTo(x, y);
}

function stroke(pen: Pen, spots: readonly Spot[], color: string, width: number): void {
  trace(pen, spots);
  pen.strokeStyle = color;
  pen.lineWidth = width;
  pen.stroke();
}

function fill(pen: Pen, x: number, y: number, size: number, color: string): void {
  trace(pen, [bend(x, y), bend(x + size, y), bend(x + size, y + size), bend(x, y + size)]);
  pen.fillStyle = color;
  pen.fill();
}

/** Draws an invented town with bent streets, parks and a river. */
export function drawTown(pen: Pen, zoom: number, toPixel: (place: LatLng) => Point): void {
  const center = new LatLng(TOWN_CENTRE.latitude, TOWN_CENTRE.longitude);
  const origin = toPixel(center);
  const scale = getPixelsPerMetre(center, zoom);
  pen.fillStyle = COLORS.country;
  pen.fillRect(0, 0, pen.canvas.width, pen.canvas.height);
  pen.translate(origin.x, origin.y);
  pen.lineJoin = 'round';
  pen.lineCap = 'round';

  // Up to `restore`, one unit is a metre. With the scale still in force, an 11px font would be 11
  // metres high.
  pen.save();
  pen.scale(scale, scale);
  drawLand(pen, zoom, 1 / scale);
  pen.restore();

  if (zoom >= DETAIL_ZOOM) writeStreetNames(pen, scale);
  else write(pen, TOWN_NAME, '500 16px', 0, 0, 0);
}

/** @param pixel the size of a pixel in metres */
function drawLand(pen: Pen, zoom: number, pixel: number): void {
  const blocks = LINES.flatMap((x) => LINES.filter((y) => isInTown(x, y)).map((y): Spot => [x, y]));
  for (const [x, y] of blocks) drawBlock(pen, x, y, zoom >= DETAIL_ZOOM);
  // Streets need a pass of their own: the ground of the next block would cover half of a street
  // drawn along with its neighbour.
  for (const [x, y] of zoom >= STREETS_ZOOM ? blocks : []) {
    const around = [bend(x, y), bend(x + 1, y), bend(x + 1, y + 1), bend(x, y + 1), bend(x, y)];
    // A street is 15 m wide, but never thinner than a pixel: where a pixel covers 40 m, it is
    // drawn 40 m wide.
    stroke(pen, around, COLORS.street, Math.max(15, pixel));
  }
  const river = FAR.map((x) => bend(x, 3.5 + 1.6 * Math.sin(x / 3)));
  stroke(pen, river, COLORS.water, Math.max(110, 2 * pixel));
  // Drawn after the river, so that these roads cross it like bridges.
  for (const road of [FAR.map((x) => bend(x, 0)), FAR.map((y) => bend(-3, y)), FAR.map((y) => bend(4, y))]) {
    stroke(pen, road, COLORS.mainStreet, Math.max(24, 2 * pixel));
  }
}

function drawBlock(pen: Pen, x: number, y: number, hasHouses: boolean): void {
  // About one block in ten. The block at (0, 0) is a park, as its number is 0.
  const isPark = chance(x, y) < 0.1;
  fill(pen, x, y, 1, isPark ? COLORS.park : COLORS.town);
  if (isPark || !hasHouses) return;
  for (const east of [0.12, 0.39, 0.66]) {
    for (const south of [0.12, 0.39, 0.66]) {
      // One number decides both whether there is a house and how large it is. The edge stays below
      // 0.23 of a block and the houses start 0.27 apart, so they never touch.
      const size = chance(x + east, y + south);
      if (size > 0.25) fill(pen, x + east, y + south, 0.13 + size / 10, COLORS.house);
    }
  }
}

function writeStreetNames(pen: Pen, scale: number): void {
  for (const y of LINES) {
    const name = STREETS[(y + EXTENT) % STREETS.length] ?? '';
    // Names a street at every fifth block, and shifts the names by two blocks from one street to
    // the next, so that they don't stand in columns: at 0 and 5 for y = 0, but at -2, 3 and 8 for
    // y = 1.
    for (const x of LINES.filter((line) => (line + 2 * y) % 5 === 0 && isInTown(line, y))) {
      const [fromX, fromY] = bend(x, y);
      const [toX, toY] = bend(x + 1, y);
      // The end always lies 190 m east of the start, so a name is never upside down.
      const angle = Math.atan2(toY - fromY, toX - fromX);
      write(pen, name, '11px', ((fromX + toX) / 2) * scale, ((fromY + toY) / 2) * scale, angle);
    }
  }
}

function write(pen: Pen, text: string, font: string, x: number, y: number, angle: number): void {
  pen.save();
  pen.translate(x, y);
  pen.rotate(angle);
  pen.font = `${font} Roboto, sans-serif`;
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  pen.lineWidth = 3;
  pen.strokeStyle = COLORS.street;
  // The outline comes first, as it would otherwise cover the inner edges of the letters.
  pen.strokeText(text, 0, 0);
  pen.fillStyle = COLORS.text;
  pen.fillText(text, 0, 0);
  pen.restore();
}
