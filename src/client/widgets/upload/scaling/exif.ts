const START_OF_IMAGE = 0xffd8;
const START_OF_SCAN = 0xffda;
const APP1 = 0xffe1;
const EXIF = 0x45786966;
const LITTLE_ENDIAN = 0x4949;
const ORIENTATION = 0x0112;
const PLACE = 0x8825;
const UPRIGHT = 1;
const PLACE_IN_XML = /exif:GPS\w+\s*=\s*(["']).*?\1|<(exif:GPS\w+)[^>]*>.*?<\/\2>/gs;
const BLANK = 0x20;

/** Where the table of metadata starts in its segment: after the marker, the length and "Exif\0\0". */
const TABLE_START = 10;
const ENTRY_SIZE = 12;
/** The size of a value by its type, in bytes. One of more than four bytes in all stands elsewhere in the table. */
const VALUE_SIZES = [0, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8];

/** How much of a file is searched for metadata: they are at most 64 kB long, and stand near the beginning. */
const HEAD_SIZE = 256 * 1024;

interface Segment {
  readonly start: number;
  readonly content: ArrayBuffer;
}

/** Copies the original's metadata into a redrawn JPEG, and marks it as upright: redrawing has already turned it. */
export async function copyExif(original: Blob, redrawn: Blob): Promise<Blob> {
  const segment = (await findSegments(original)).find(isExif);
  if (!segment) return redrawn;
  const table = new ExifTable(segment.content);
  const orientation = table.find(ORIENTATION);
  if (orientation) table.setValue(orientation, UPRIGHT);
  return new Blob([redrawn.slice(0, 2), segment.content, redrawn.slice(2)], { type: redrawn.type });
}

/** Removes from a JPEG where it was taken. The other metadata stay, and so does any other file. */
export async function withoutPlace(picture: Blob): Promise<Blob> {
  const { type } = picture;
  let cleaned = picture;
  for (const segment of await findSegments(picture)) {
    if (!removePlace(segment)) continue;
    const { start, content } = segment;
    const parts = [cleaned.slice(0, start), content, cleaned.slice(start + content.byteLength)];
    cleaned = new Blob(parts, { type });
  }
  return cleaned;
}

function removePlace(segment: Segment): boolean {
  try {
    return isExif(segment) ? new ExifTable(segment.content).removePlace() : blankPlace(segment.content);
  } catch {
    // Nobody can read metadata that end in the middle.
    return false;
  }
}

/** Programs that edit photos write the place a second time, as XML. */
function blankPlace(content: ArrayBuffer): boolean {
  // One character for each byte, so that the positions are the same.
  const places = [...new TextDecoder('latin1').decode(content).matchAll(PLACE_IN_XML)];
  for (const { index, 0: place } of places) new Uint8Array(content).fill(BLANK, index, index + place.length);
  return places.length > 0;
}

function isExif({ content }: Segment): boolean {
  return new DataView(content).getUint32(4) === EXIF;
}

/** The segments with metadata. */
async function findSegments(picture: Blob): Promise<Segment[]> {
  const head = await picture.slice(0, HEAD_SIZE).arrayBuffer();
  const bytes = new DataView(head);
  const segments: Segment[] = [];
  if (head.byteLength < TABLE_START || bytes.getUint16(0) !== START_OF_IMAGE) return segments;
  for (let start = 2; start + TABLE_START <= head.byteLength; ) {
    const marker = bytes.getUint16(start);
    if (marker === START_OF_SCAN) break;
    const end = start + 2 + bytes.getUint16(start + 2);
    if (marker === APP1 && end <= head.byteLength) segments.push({ start, content: head.slice(start, end) });
    start = end;
  }
  return segments;
}

/** The metadata of a photo. All positions count from the start of the table. */
class ExifTable {
  private readonly bytes: Uint8Array;
  private readonly view: DataView;
  private readonly isLittle: boolean;

  constructor(segment: ArrayBuffer) {
    this.bytes = new Uint8Array(segment, TABLE_START);
    this.view = new DataView(segment, TABLE_START);
    this.isLittle = this.view.getUint16(0) === LITTLE_ENDIAN;
  }

  /** The position of the entry; undefined if there is none. */
  find(tag: number): number | undefined {
    return this.listEntries(this.read(4)).find((entry) => this.readShort(entry) === tag);
  }

  setValue(entry: number, value: number): void {
    this.view.setUint16(entry + 8, value, this.isLittle);
  }

  /** Erases the coordinates, too, and not only the entry that leads to them. */
  removePlace(): boolean {
    const entry = this.find(PLACE);
    if (entry === undefined) return false;
    const place = this.read(entry + 8);
    this.removeEntry(entry);
    const values = this.listEntries(place);
    for (const value of values) {
      const size = (VALUE_SIZES[this.readShort(value + 2)] ?? 0) * this.read(value + 4);
      if (size > 4) this.erase(this.read(value + 8), size);
    }
    this.erase(place, 2 + values.length * ENTRY_SIZE);
    return true;
  }

  /** The position of the next directory, in four bytes, follows the last entry, and moves up with the others. */
  private removeEntry(entry: number): void {
    const directory = this.read(4);
    const count = this.readShort(directory);
    const end = directory + 2 + count * ENTRY_SIZE + 4;
    this.bytes.copyWithin(entry, entry + ENTRY_SIZE, end);
    this.erase(end - ENTRY_SIZE, ENTRY_SIZE);
    this.view.setUint16(directory, count - 1, this.isLittle);
  }

  private listEntries(directory: number): number[] {
    const space = Math.floor((this.bytes.length - directory - 2) / ENTRY_SIZE);
    const length = Math.min(this.readShort(directory), space);
    return Array.from({ length }, (_, index) => directory + 2 + index * ENTRY_SIZE);
  }

  private erase(start: number, size: number): void {
    this.bytes.fill(0, start, start + size);
  }

  private read(position: number): number {
    return this.view.getUint32(position, this.isLittle);
  }

  private readShort(position: number): number {
    return this.view.getUint16(position, this.isLittle);
  }
}
