/*
 * Parses the icon font's binary tables to check that it has an outline for each character in
 * `Icon`. The character map turns characters into glyph numbers, and two neighbouring glyph
 * offsets then tell whether a glyph has any data.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { Icon } from './Icon';

/** Reads which characters a font draws, from its full character map (format 12) and its glyph offsets. */
function drawnCharacters(file: Buffer): Set<string> {
  const tables = new Map<string, number>();
  for (let i = 0; i < file.readUInt16BE(4); i++) {
    // The table directory follows a 12-byte header in entries of 16 bytes, so the second entry
    // starts at 28.
    const entry = 12 + i * 16;
    tables.set(file.toString('latin1', entry, entry + 4), file.readUInt32BE(entry + 8));
  }
  const at = (name: string) => tables.get(name) ?? Number.NaN;
  // Format 0 stores offsets halved in 16 bits, hence the doubling.
  const offset = (glyph: number) =>
    file.readUInt16BE(at('head') + 50) === 0
      ? file.readUInt16BE(at('loca') + glyph * 2) * 2
      : file.readUInt32BE(at('loca') + glyph * 4);

  const drawn = new Set<string>();
  for (let i = 0; i < file.readUInt16BE(at('cmap') + 2); i++) {
    const map = at('cmap') + file.readUInt32BE(at('cmap') + 8 + i * 8);
    if (file.readUInt16BE(map) !== 12) continue;
    for (let group = 0; group < file.readUInt32BE(map + 12); group++) {
      const [first = 0, last = 0, glyph = 0] = [16, 20, 24].map((at) =>
        file.readUInt32BE(map + at + group * 12),
      );
      for (let code = first; code <= last; code++) {
        const index = glyph + code - first;
        // A mapped glyph without an outline has the same offset as its successor.
        if (offset(index + 1) > offset(index)) drawn.add(String.fromCodePoint(code));
      }
    }
  }
  return drawn;
}

test('the icon font draws every icon', () => {
  const drawn = drawnCharacters(readFileSync('www/fonts/mobile.ttf'));
  const missing = Object.entries(Icon).filter(([, glyph]) => !drawn.has(glyph));
  expect(missing).toEqual([]);
  // Proves that the parser can also report a character as not drawn.
  expect(drawn.has('\uE000')).toBe(false);
});
