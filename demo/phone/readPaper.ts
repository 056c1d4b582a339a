/*
 * Interprets a receipt printer's byte stream as lines of styled text. readPaper walks the bytes
 * once: a line feed ends the line, a command byte goes to obey, which changes the shared state and
 * returns how far to advance, and the bytes up to the next such byte become one run. A run takes
 * the style that the state holds at that moment, so styles last across line feeds until a command
 * changes them.
 */
import { codePages } from '@/client/utils/print/codePages';

/** Consecutive characters in the same style. */
export interface Run {
  readonly text: string;
  readonly isBold: boolean;
  readonly isUnderlined: boolean;
  readonly width: number;
  readonly height: number;
}

export interface PrintedLine {
  readonly align: string;
  readonly runs: readonly Run[];
}

const [LF, ESC, FS, GS] = [0x0a, 0x1b, 0x1c, 0x1d];
const ALIGNS = ['left', 'center', 'right'];
const AT_START = { align: 0, mode: 0, size: 0, table: 0, isDoubleByte: false };

/** The encodings of the printer's character tables, by the tables' numbers. */
const TABLES: Readonly<Record<number, string>> = {
  16: 'windows-1252',
  18: 'cp852',
  22: 'iso-8859-6',
  25: 'windows-1257',
  62: 'cp862',
  73: 'windows-1251',
  90: 'windows-1253',
  91: 'windows-1254',
  94: 'windows-1258',
  255: 'windows-874',
};

/** Turns the bytes into the lines that an ESC/POS printer would print. */
export function readPaper(bytes: readonly number[]): PrintedLine[] {
  const lines: PrintedLine[] = [];
  const state = { ...AT_START };
  let runs: Run[] = [];
  for (let at = 0; at < bytes.length; ) {
    const [byte, letter = 0, value = 0] = bytes.slice(at, at + 3);
    if (byte === LF) {
      // The alignment is read at the line feed, so the last alignment command before it counts for
      // the whole line.
      lines.push({ align: ALIGNS[state.align] ?? 'left', runs });
      runs = [];
      at += 1;
    } else if (byte === ESC || byte === FS || byte === GS) {
      at += obey(state, String.fromCharCode(byte, letter), value);
    } else {
      // The byte at this position is text, so a match lies at least one byte ahead and the loop
      // always advances.
      const length = bytes.slice(at).findIndex((next) => [LF, ESC, FS, GS].includes(next));
      const end = length < 0 ? bytes.length : at + length;
      runs.push(toRun(bytes.slice(at, end), state));
      at = end;
    }
  }
  return lines;
}

/** Applies a command to the state of the printer, and returns the command's length in bytes. */
function obey(state: typeof AT_START, command: string, value: number): number {
  // These four commands carry one argument byte; any other counts as two bytes.
  const setting = ({ '\x1ba': 'align', '\x1b!': 'mode', '\x1d!': 'size', '\x1bt': 'table' } as const)[
    command
  ];
  if (setting) state[setting] = value;
  else if (command === '\x1b@') Object.assign(state, AT_START);
  else state.isDoubleByte = command === '\x1c&';
  return setting ? 3 : 2;
}

function toRun(bytes: readonly number[], { mode, size, table, isDoubleByte }: typeof AT_START): Run {
  const encoding = isDoubleByte ? 'gbk' : (TABLES[table] ?? 'cp437');
  const upperHalf = codePages[encoding];
  const text = upperHalf
    ? bytes.map((byte) => upperHalf[byte - 128] ?? String.fromCharCode(byte)).join('')
    : new TextDecoder(encoding).decode(Uint8Array.from(bytes));
  // A size of 0x10 gives width 2 and height 1, a mode of 0x88 bold and underlined.
  return {
    text,
    isBold: (mode & 8) > 0,
    isUnderlined: mode >= 128,
    width: (size >> 4) + 1,
    height: (size & 15) + 1,
  };
}
