import { ValueFormatter } from '@/client/utils/format/ValueFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import type { Translations } from '@/rest/model/common/MobileData';
import { Html } from '@/utils/Html';
import { cleanTranslation } from './cleaner';
import type { KeyArguments } from './KeyArguments';
import type { TranslationKey } from './MobileKeys';

/**
 * Stands for a value of a server enum that has no text: the name of the enum, a point and the value. It shows between
 * question marks, as every key does that the bundles lack.
 */
export type MissingKey = `${string}Enum.${string}`;

/** The server's texts, which win over the bundles'. */
let overrides: NonNullable<Translations['translations']> = {};

/** A text in the current language, as plain text. */
export function message<K extends TranslationKey>(key: K, ...args: KeyArguments<K>): string;
export function message(key: MissingKey): string;
export function message(key: string, ...args: readonly unknown[]): string {
  return lookUp(key, args);
}

/** For keys that a table names: nobody checks the number of arguments. */
export function lookUp(key: string, args: readonly unknown[] = []): string {
  const text = textOf(key);
  return text === null ? missingText(key) : fillIn(text, args, formatArgument);
}

/** A text that holds markup. What isn't markup among the arguments is shown as it was written. */
export function messageHtml<K extends TranslationKey>(key: K, ...args: KeyArguments<K>): Html {
  const text = textOf(key);
  if (text === null) return Html.escape(missingText(key));
  const filled = fillIn(text, args, (argument) =>
    argument instanceof Html ? argument.markup : Html.escape(formatArgument(argument)).markup,
  );
  return overrides[key] == null ? Html.trust(filled) : cleanTranslation(filled);
}

/**
 * Shows the application in another language. The server's texts apply only when they are of that language.
 * @param onFinish called once the new texts are there
 */
export function setupLanguage(
  locale: string,
  translations: Translations | null | undefined,
  onFinish?: () => void,
): void {
  const applies = !translations?.locale || translations.locale === locale;
  overrides = (applies && translations?.translations) || {};
  host.setupLanguage(locale, onFinish);
}

/** The same with the server's texts of the current data. */
export function applyLanguage(locale: string, onFinish?: () => void): void {
  setupLanguage(locale, Configuration.getData()?.translations, onFinish);
}

/** The notice for a saved file: Android 10 lets the application write only to its own folder. */
export function getFileDownloadedKey(): 'GENERAL.fileDownloaded' | 'GENERAL.fileDownloaded.sandbox' {
  const sandboxed = host.isAndroid() && host.getAndroidVersion() === 10;
  return sandboxed ? 'GENERAL.fileDownloaded.sandbox' : 'GENERAL.fileDownloaded';
}

/** A text of the server stands in only for one that the bundles have. */
function textOf(key: string): string | null {
  const entry = host.keys[key];
  return entry ? (overrides[key] ?? entry.value) : null;
}

function missingText(key: string): string {
  return `???${key}???`;
}

/** One pass: braces within an argument are the argument's own. */
function fillIn(text: string, args: readonly unknown[], format: (argument: unknown) => string): string {
  if (args.length === 0) return text;
  return text.replace(/\{(\d+)\}/g, (_, index: string) => format(args[Number(index)]));
}

function formatArgument(argument: unknown): string {
  return new ValueFormatter().formatValue(argument);
}
