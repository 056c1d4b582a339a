import { codePages } from './codePages';

type Table = ReadonlyMap<string, readonly number[]>;

const UNKNOWN = '\ufffd';
const LINE_FEED = 0x0a;
const QUESTION_MARK = [0x3f];

/**
 * What is printed for characters that an encoding may lack. A letter with accents needs no entry: `encode` leaves them
 * out.
 */
const SUBSTITUTES: Readonly<Record<string, string>> = {
  ł: 'l',
  Ł: 'L',
  đ: 'd',
  Đ: 'D',
  ð: 'd',
  Ð: 'D',
  ħ: 'h',
  Ħ: 'H',
  ı: 'i',
  ø: 'o',
  Ø: 'O',
  þ: 'th',
  Þ: 'Th',
  ß: 'ss',
  æ: 'ae',
  Æ: 'AE',
  œ: 'oe',
  Œ: 'OE',
  ə: 'e',
  Ə: 'E',
  ʼ: "'",
  '׳': "'",
  '״': '"',
  '‘': "'",
  '’': "'",
  '‚': "'",
  '‹': "'",
  '›': "'",
  '“': '"',
  '”': '"',
  '„': '"',
  '«': '"',
  '»': '"',
  '‐': '-',
  '‑': '-',
  '–': '-',
  '—': '-',
  '−': '-',
  '•': '*',
  '…': '...',
  '€': 'EUR',
  '£': 'GBP',
  '¥': 'Y',
  '؋': 'AFN',
  '৳': 'BDT',
  '₡': 'CRC',
  '₣': 'F',
  '₦': 'NGN',
  '₨': 'Rs',
  '₩': 'KRW',
  '₪': 'ILS',
  '₫': 'VND',
  '₭': 'LAK',
  '₮': 'MNT',
  '₱': 'PHP',
  '₲': 'PYG',
  '₴': 'UAH',
  '₵': 'GHS',
  '₸': 'KZT',
  '₹': 'INR',
  '₺': 'TRY',
  '₼': 'AZN',
  '₽': 'RUB',
  '₾': 'GEL',
  '₿': 'BTC',
  '֏': 'AMD',
  '฿': 'THB',
  '៛': 'KHR',
  '﷼': 'Rial',
  '￥': 'Y',
  '\u00a0': ' ',
  '\u2009': ' ',
  '\u202f': ' ',
};

const tables = new Map<string, Table>();

/**
 * Decodes each byte sequence to a text. Web views can decode the encodings of printers, but encode only UTF-8. So the
 * table for encoding is made by decoding all bytes.
 */
function decodeLines(lines: readonly (readonly number[])[], encoding: string): string[] | null {
  const upperHalf = codePages[encoding];
  if (upperHalf) {
    const decode = (byte: number) => (byte < 128 ? String.fromCharCode(byte) : (upperHalf[byte - 128] ?? ''));
    return lines.map((bytes) => bytes.map(decode).join(''));
  }
  try {
    const decoder = new TextDecoder(encoding === 'cp874' ? 'windows-874' : encoding);
    return decoder.decode(Uint8Array.from(lines.flatMap((bytes) => [...bytes, LINE_FEED]))).split('\n');
  } catch {
    return null;
  }
}

function tableOf(encoding: string): Table | null {
  const name = encoding.toLowerCase();
  const known = tables.get(name);
  if (known) return known;
  const table = new Map<string, readonly number[]>([['\n', [LINE_FEED]]]);
  /** Adds the character of each byte sequence to the table, and returns the sequences that aren't a character. */
  const add = (lines: readonly (readonly number[])[]) => {
    const characters = decodeLines(lines, name);
    return (
      characters &&
      lines.filter((bytes, index) => {
        const character = characters[index] ?? UNKNOWN;
        if (character === UNKNOWN || [...character].length > 1) return true;
        if (!table.has(character)) table.set(character, bytes);
        return false;
      })
    );
  };
  const bytes = Array.from({ length: 256 }, (_, byte) => byte).filter((byte) => byte !== LINE_FEED);
  const halves = add(bytes.map((byte) => [byte]));
  if (!halves) return null;
  // In double-byte encodings, a byte that isn't a character by itself begins a pair.
  add(halves.flatMap(([first = 0]) => bytes.filter((byte) => byte >= 0x40).map((second) => [first, second])));
  tables.set(name, table);
  return table;
}

export function isEncodingSupported(encoding: string): boolean {
  return isUtf8(encoding) || tableOf(encoding) !== null;
}

function isUtf8(encoding: string): boolean {
  return /^utf-?8$/i.test(encoding);
}

/** Replaces what the encoding lacks by plain letters and signs. So the text has the length that it takes on paper. */
export function spellFor(encoding: string, text: string): string {
  const table = isUtf8(encoding) ? null : tableOf(encoding);
  if (!table) return text;
  return text
    .normalize('NFC')
    .replace(/\P{ASCII}/gu, (character) =>
      table.has(character) ? character : (SUBSTITUTES[character] ?? character),
    );
}

/** Encodes a text for a printer. A letter that the encoding lacks is printed without its accents, or else as "?". */
export function encode(text: string, encoding: string): Uint8Array {
  const table = isUtf8(encoding) ? null : tableOf(encoding);
  if (!table) return new TextEncoder().encode(text);
  return Uint8Array.from([...text.normalize('NFC')].flatMap((character) => bytesOf(character, table)));
}

function bytesOf(character: string, table: Table): readonly number[] {
  const bytes = table.get(character);
  if (bytes) return bytes;
  const [letter = '', ...accents] = character.normalize('NFD');
  // The Vietnamese encoding has letters with one accent, and prints a second accent over the letter.
  const kept = accents.find((accent) => table.has((letter + accent).normalize('NFC')));
  const base = table.get((letter + (kept ?? '')).normalize('NFC')) ?? QUESTION_MARK;
  return [
    ...base,
    ...accents.filter((accent) => accent !== kept).flatMap((accent) => table.get(accent) ?? []),
  ];
}
