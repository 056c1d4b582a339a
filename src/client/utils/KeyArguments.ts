import type { MobileKeys, TranslationKey } from './MobileKeys';

type ArgumentLists = [[], [first: unknown], [first: unknown, second: unknown]];

/** Translations and the server's own texts may show more than the English text does. */
interface WiderTexts {
  /** The number of transfers follows the sum. */
  'ACCOUNTS.amountFormat': 2;
}

type ArgumentCounts = Omit<MobileKeys, keyof WiderTexts> & WiderTexts;

/** The arguments that the text of a key takes: a missing one fails to compile. */
export type KeyArguments<K extends TranslationKey> = ArgumentLists[ArgumentCounts[K]];

/** The keys of texts without arguments: enough by themselves for a label. */
export type PlainKey = { [K in TranslationKey]: ArgumentCounts[K] extends 0 ? K : never }[TranslationKey];
