import { readFileSync, writeFileSync } from 'node:fs';
import subsetFont from 'subset-font';
import svg2ttf from 'svg2ttf';
import svgpath from 'svgpath';

const PICTURES = new URL('node_modules/@phosphor-icons/core/assets/', import.meta.url);
const ROBOTO = new URL('node_modules/@expo-google-fonts/roboto/', import.meta.url);
const ICONS = new URL('../../src/client/model/Icon.ts', import.meta.url);

/** The height of a glyph in font units. The pictures are 256 high. */
const EM = 2048;
const SCALE = EM / 256;
const DESCENT = EM / 8;

/** The characters of the text font: Latin, Greek, Cyrillic, Vietnamese, punctuation and currencies. */
const SCRIPTS = [
  [0x20, 0x7e],
  [0xa0, 0x24f],
  [0x2b0, 0x36f],
  [0x370, 0x3ff],
  [0x400, 0x52f],
  [0x1e00, 0x1eff],
  [0x2000, 0x206f],
  [0x20a0, 0x20cf],
  [0x2100, 0x214f],
  [0x2190, 0x2193],
  [0x2200, 0x22ff],
];

/** Which picture each character shows. Icons that share a character must share their picture. */
function picturesByCharacter() {
  const pictures = JSON.parse(readFileSync(new URL('icons.json', import.meta.url), 'utf8'));
  const byCharacter = new Map();
  for (const [, icon, code] of readFileSync(ICONS, 'utf8').matchAll(/^ {2}(\w+): '\\u(\w{4})'/gm)) {
    const picture = pictures[icon];
    if (!picture) throw new Error(`No picture for the icon ${icon}`);
    if ((byCharacter.get(code) ?? picture) !== picture)
      throw new Error(`Two pictures for the character ${code}`);
    byCharacter.set(code, picture);
  }
  return byCharacter;
}

function glyph(code, picture) {
  const style = picture.endsWith('-fill') ? 'fill' : 'regular';
  const svg = readFileSync(new URL(`${style}/${picture}.svg`, PICTURES), 'utf8');
  const outline = [...svg.matchAll(/ d="([^"]+)"/g)].map(([, path]) => path).join('');
  const path = svgpath(outline)
    .scale(SCALE, -SCALE)
    .translate(0, EM - DESCENT)
    .abs()
    .round(0);
  return `<glyph glyph-name="u${code}" unicode="&#x${code};" d="${path}"/>`;
}

/** Writes the icon font: one glyph for each character that an icon names. */
export function buildIconFont(target) {
  const glyphs = [...picturesByCharacter()].map(([code, picture]) => glyph(code, picture));
  const font = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="veriravara" horiz-adv-x="${EM}">
<font-face font-family="veriravara" units-per-em="${EM}" ascent="${EM - DESCENT}" descent="${-DESCENT}"/>
<missing-glyph/>${glyphs.join('')}</font></defs></svg>`;
  const { buffer } = svg2ttf(font, {
    copyright: 'Phosphor Icons, MIT License',
    description: 'Icons',
    url: 'https://phosphoricons.com',
    // A fixed time keeps the file the same from build to build.
    ts: 0,
  });
  writeFileSync(target, buffer);
}

/** Writes one weight of the text font, with the characters of `SCRIPTS` and figures of equal width for amounts. */
export async function buildTextFont(weight, target) {
  const source = readFileSync(new URL(`${weight}/Roboto_${weight}.ttf`, ROBOTO));
  const text = SCRIPTS.flatMap(([first, last]) =>
    Array.from({ length: last - first + 1 }, (_, i) => String.fromCodePoint(first + i)),
  ).join('');
  const font = await subsetFont(source, text, {
    targetFormat: 'truetype',
    noHinting: true,
    keepFeatures: ['ccmp', 'kern', 'locl', 'mark', 'mkmk', 'tnum'],
  });
  writeFileSync(target, font);
}
