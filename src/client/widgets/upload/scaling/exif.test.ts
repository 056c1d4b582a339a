/*
 * Builds small JPEGs by hand and compares the whole output of withoutPlace, so a wrongly erased,
 * kept or shifted byte fails the test.
 */
import { expect, it } from 'vitest';
import { withoutPlace } from './exif';

/**
 * The length 0x58 is 88: 2 for itself, 6 for the Exif header and 80 for the parts, which must add
 * up to that.
 */
const toPhoto = (...parts: string[]) => `ffd8ffe10058457869660000${parts.join('')}ffda0102`;
const ORIENTATION = '120103000100000006000000';
/**
 * Little-endian 76, where REST starts in the table. It stays right only if REST doesn't move.
 */
const NEXT_DIRECTORY = '4c000000';
const REST = '58595a5b';

it('erases where a photo was taken, and leaves its other metadata in their places', async () => {
  const photo = toPhoto(
    '49492a0008000000',
    `0200${ORIENTATION}258804000100000026000000${NEXT_DIRECTORY}`,
    '020001000200020000004e000000020005000100000044000000',
    '00000000',
    '3400000001000000',
    REST,
  );
  const bytes = Uint8Array.from(photo.match(/../g) ?? [], (byte) => Number.parseInt(byte, 16));
  const sent = await withoutPlace(new Blob([bytes], { type: 'image/jpeg' }));
  expect(sent.type).toBe('image/jpeg');
  // 12 bytes for the removed entry, then 38: the place's directory (26), the 4 after it and the
  // 8-byte coordinate.
  expect(Buffer.from(await sent.arrayBuffer()).toString('hex')).toBe(
    toPhoto('49492a0008000000', `0100${ORIENTATION}${NEXT_DIRECTORY}`, '0'.repeat(12 * 2 + 38 * 2), REST),
  );
});

it('erases the place also where an edited photo repeats it, and nothing around it', async () => {
  const toEdited = (latitude: string, longitude: string) => {
    const text = `<x ${latitude} tiff:Make='Cam' >${longitude}<exif:ISO>9</exif:ISO></x>`;
    // The second segment's table ends after "MM", so reading it throws; the first must still be
    // cleaned.
    const segments = [`\xff\xe1\0${String.fromCharCode(text.length + 2)}${text}`, '\xff\xe1\0\x0aExif\0\0MM'];
    return Buffer.from(`\xff\xd8${segments.join('')}\xff\xda`, 'latin1');
  };
  const [latitude, longitude] = ['exif:GPSLatitude="52,15N"', '<exif:GPSLongitude>6,9E</exif:GPSLongitude>'];
  const sent = await withoutPlace(new Blob([new Uint8Array(toEdited(latitude, longitude))]));
  const blank = toEdited(' '.repeat(latitude.length), ' '.repeat(longitude.length));
  expect(Buffer.from(await sent.arrayBuffer()).toString('latin1')).toBe(blank.toString('latin1'));
});
