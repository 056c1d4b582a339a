import { ValueFormatter } from '@/client/utils/format/ValueFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import { host } from '@/host/HostLibrary';
import type { Translations } from '@/rest/model/common/MobileData';
import { Html } from '@/utils/Html';
import { cleanTranslation, withoutFormatting } from './cleaner';
import type { KeyArguments } from './KeyArguments';
import type { TranslationKey } from './MobileKeys';

/**
 * A key like "NotificationTypeEnum.abcd", for a value from the server that has no text in this application. Like every
 * key without a text, it is shown between question marks.
 */
export type MissingKey = `${string}Enum.${string}`;

const RIGHT_TO_LEFT = /[\p{Script=Arabic}\p{Script=Hebrew}]/u;

/** The server's texts, which take precedence over those of the application's translation files. */
let overrides: NonNullable<Translations['translations']> = {};

/** A text in the current language, as plain text. */
export function message<K extends TranslationKey>(key: K, ...args: KeyArguments<K>): string;
export function message(key: MissingKey): string;
export function message(key: string, ...args: readonly unknown[]): string {
  return lookUp(key, args);
}

/** Like `message`, for keys from a table. The number of arguments isn't checked. */
export function lookUp(key: string, args: readonly unknown[] = []): string {
  const text = textOf(key);
  if (text === null) return missingText(key);
  return fillIn(withoutFormatting(text), args, formatArgument);
}

/** A text with markup. Arguments are escaped unless they are `Html`. */
export function messageHtml<K extends TranslationKey>(key: K, ...args: KeyArguments<K>): Html {
  const text = textOf(key);
  if (text === null) return Html.escape(missingText(key));
  const filled = fillIn(text, args, (argument) =>
    argument instanceof Html ? argument.markup : Html.escape(formatArgument(argument)).markup,
  );
  return overrides[key] == null ? Html.trust(filled) : cleanTranslation(filled);
}

/**
 * Shows the application in another language. The server's texts apply only if they are in the same language; the
 * country may differ, as in "fr" and "fr_CA".
 * @param onFinish called once the new texts are there
 */
export function setupLanguage(
  locale: string,
  translations: Translations | null | undefined,
  onFinish?: () => void,
): void {
  const applies = !translations?.locale || languageOf(translations.locale) === languageOf(locale);
  overrides = (applies && translations?.translations) || {};
  host.setupLanguage(locale, onFinish);
}

const languageOf = (locale: string) => locale.split(/[-_]/)[0];

/** Like `setupLanguage`, with the server's texts in the current data. */
export function applyLanguage(locale: string, onFinish?: () => void): void {
  setupLanguage(locale, Configuration.getData()?.translations, onFinish);
}

/** The notice for a saved file: Android 10 lets the application write only to its own folder. */
export function getFileDownloadedKey(): 'GENERAL.fileDownloaded' | 'GENERAL.fileDownloaded.sandbox' {
  const sandboxed = host.isAndroid() && host.getAndroidVersion() === 10;
  return sandboxed ? 'GENERAL.fileDownloaded.sandbox' : 'GENERAL.fileDownloaded';
}

/** A text of the server is used only if the application's translation files have its key, too. */
function textOf(key: string): string | null {
  const entry = host.keys[key];
  return entry ? (overrides[key] ?? entry.value) : null;
}

function missingText(key: string): string {
  return `???${key}???`;
}

/** Fills in all arguments in one pass, so that braces within an argument stay as they are. */
function fillIn(text: string, args: readonly unknown[], format: (argument: unknown) => string): string {
  if (args.length === 0) return text;
  const isRightToLeft = RIGHT_TO_LEFT.test(text);
  return text.replace(/\{(\d+)\}/g, (_, index: string) => {
    const argument = args[Number(index)];
    const filled = format(argument);
    return isRightToLeft && filled && !(argument instanceof Html) ? `\u2068${filled}\u2069` : filled;
  });
}

/**
 * For a text that leaves the screen, since others may show the marks that `message` puts around the arguments of Arabic
 * and Hebrew texts. Without these marks, "+31 6" would be shown there as "6 31+".
 */
export function withoutIsolates(text: string): string {
  return text.replace(/[\u2068\u2069]/g, '');
}

function formatArgument(argument: unknown): string {
  return new ValueFormatter().formatValue(argument);
}
