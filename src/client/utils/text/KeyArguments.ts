import type { MobileKeys, TranslationKey } from './MobileKeys';

type ArgumentLists = [[], [first: unknown], [first: unknown, second: unknown]];

/** Translations and the server's own texts may show more than the English text does. */
interface WiderTexts {
  /** The number of transfers follows the sum. */
  'ACCOUNTS.amountFormat': 2;
  /** The number of the failure, or the stock that is left */
  'CONFIGURATION.error.couldNotReadCard': 1;
  'CONFIGURATION.error.invalidCardFileNotFound': 1;
  'GENERAL.error.couldNotLoadMap': 1;
  'GENERAL.error.couldNotLocateByGPS': 1;
  'MARKETPLACE.error.notEnoughStock': 1;
}

type ArgumentCounts = Omit<MobileKeys, keyof WiderTexts> & WiderTexts;

/** The arguments that the text of a key takes: a missing one fails to compile. */
export type KeyArguments<K extends TranslationKey> = ArgumentLists[ArgumentCounts[K]];

/** The keys of texts without arguments: enough by themselves for a label. */
export type PlainKey = { [K in TranslationKey]: ArgumentCounts[K] extends 0 ? K : never }[TranslationKey];
