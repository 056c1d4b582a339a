import { codePages } from './codePages';

type Table = ReadonlyMap<string, readonly number[]>;

const UNKNOWN = '\ufffd';
const QUESTION_MARK = [0x3f];

const tables = new Map<string, Table>();

/** The web view only decodes these encodings: what it makes of every byte and pair of bytes is the way back. */
function decoderOf(encoding: string): ((...bytes: number[]) => string) | null {
  const upperHalf = codePages[encoding];
  if (upperHalf) {
    return (byte, second) =>
      second !== undefined
        ? UNKNOWN
        : byte < 128
          ? String.fromCharCode(byte)
          : (upperHalf[byte - 128] ?? UNKNOWN);
  }
  try {
    const decoder = new TextDecoder(encoding === 'cp874' ? 'windows-874' : encoding);
    return (...bytes) => decoder.decode(new Uint8Array(bytes));
  } catch {
    return null;
  }
}

function tableOf(encoding: string): Table | null {
  const name = encoding.toLowerCase();
  const known = tables.get(name);
  if (known) return known;
  const decode = decoderOf(name);
  if (!decode) return null;
  const table = new Map<string, readonly number[]>();
  const add = (bytes: readonly number[]) => {
    const character = decode(...bytes);
    if ([...character].length === 1 && character !== UNKNOWN && !table.has(character))
      table.set(character, bytes);
  };
  for (let byte = 0; byte < 256; byte++) add([byte]);
  for (let first = 0x81; first < 0xff; first++) {
    if (decode(first) !== UNKNOWN) continue;
    for (let second = 0x40; second < 0xff; second++) add([first, second]);
  }
  tables.set(name, table);
  return table;
}

export function isEncodingSupported(encoding: string): boolean {
  return isUtf8(encoding) || tableOf(encoding) !== null;
}

function isUtf8(encoding: string): boolean {
  return /^utf-?8$/i.test(encoding);
}

/** The text as bytes for a printer. A letter that the encoding lacks loses its accents before it becomes a "?". */
export function encode(text: string, encoding: string): Uint8Array {
  const table = isUtf8(encoding) ? null : tableOf(encoding);
  if (!table) return new TextEncoder().encode(text);
  return Uint8Array.from([...text.normalize('NFC')].flatMap((character) => bytesOf(character, table)));
}

function bytesOf(character: string, table: Table): readonly number[] {
  const bytes = table.get(character);
  if (bytes) return bytes;
  const [letter = '', ...accents] = character.normalize('NFD');
  // Vietnamese keeps one accent in the letter and prints the other over it.
  const kept = accents.find((accent) => table.has((letter + accent).normalize('NFC')));
  const base = table.get((letter + (kept ?? '')).normalize('NFC')) ?? QUESTION_MARK;
  return [
    ...base,
    ...accents.filter((accent) => accent !== kept).flatMap((accent) => table.get(accent) ?? []),
  ];
}
