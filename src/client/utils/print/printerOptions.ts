import { Configuration } from '@/client/utils/store/Configuration';
import { host, type PrinterLanguage } from '@/host/HostLibrary';

/** Defaults for print settings that an installation has left out or mistyped. */
const PRINTING_WIDTH = 384;
const FONT_WIDTH = 12;
const ENGLISH: PrinterLanguage = { encoding: 'windows-1252', codePage: 16 };

/** The printer settings for the current language. A language without settings uses those for English. */
export function getLanguageSettings(): PrinterLanguage {
  const languages = host.printSettings?.languages;
  const language = Configuration.getData()?.locale?.slice(0, 2) ?? 'en';
  return languages?.[language] ?? languages?.en ?? ENGLISH;
}

export function getCharactersPerLine(): number {
  const fontSize = getLanguageSettings().fontASize || host.printSettings?.fontASize;
  const [fontWidth] = String(fontSize).split(/x/i);
  const width = positiveOr(host.printSettings?.printingWidth, PRINTING_WIDTH);
  return Math.floor(width / positiveOr(fontWidth, FONT_WIDTH));
}

/** The maximum number of bytes in one write. Only iOS has a limit: it reaches the printer by Bluetooth Low Energy. */
export function getPacketSize(): number {
  return positiveOr(host.isIos() ? host.printSettings?.ble?.packetSize : null, Number.POSITIVE_INFINITY);
}

function positiveOr(value: unknown, fallback: number): number {
  const number = Math.floor(Number(value));
  return number >= 1 ? number : fallback;
}
