const START_OF_IMAGE = 0xffd8;
const START_OF_SCAN = 0xffda;
const APP1 = 0xffe1;
const EXIF = 0x45786966;
const LITTLE_ENDIAN = 0x4949;
const ORIENTATION = 0x0112;
const UPRIGHT = 1;

/** Where the table of metadata starts in its segment: after the marker, the length and "Exif\0\0". */
const TABLE_START = 10;
const ENTRY_SIZE = 12;

/** How much of a file is searched for metadata: they are at most 64 kB long, and stand near the beginning. */
const HEAD_SIZE = 256 * 1024;

/** Copies the original's metadata into a redrawn JPEG, and marks it as upright: redrawing has already turned it. */
export async function copyExif(original: Blob, redrawn: Blob): Promise<Blob> {
  const segment = findSegment(await original.slice(0, HEAD_SIZE).arrayBuffer());
  if (!segment) return redrawn;
  markUpright(new DataView(segment, TABLE_START));
  return new Blob([redrawn.slice(0, 2), segment, redrawn.slice(2)], { type: redrawn.type });
}

function findSegment(head: ArrayBuffer): ArrayBuffer | null {
  const bytes = new DataView(head);
  if (bytes.getUint16(0) !== START_OF_IMAGE) return null;
  for (let start = 2; start + TABLE_START <= head.byteLength; ) {
    const marker = bytes.getUint16(start);
    if (marker === START_OF_SCAN) break;
    const end = start + 2 + bytes.getUint16(start + 2);
    if (marker === APP1 && bytes.getUint32(start + 4) === EXIF) {
      return end <= head.byteLength ? head.slice(start, end) : null;
    }
    start = end;
  }
  return null;
}

function markUpright(table: DataView): void {
  const isLittle = table.getUint16(0) === LITTLE_ENDIAN;
  const directory = table.getUint32(4, isLittle);
  for (let index = 0; index < table.getUint16(directory, isLittle); index += 1) {
    const entry = directory + 2 + index * ENTRY_SIZE;
    if (table.getUint16(entry, isLittle) === ORIENTATION) table.setUint16(entry + 8, UPRIGHT, isLittle);
  }
}
