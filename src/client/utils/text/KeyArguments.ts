import type { MobileKeys, TranslationKey } from './MobileKeys';

type ArgumentLists = [[], [first: unknown], [first: unknown, second: unknown]];

/** Texts whose translations may use more arguments than the English text does. */
interface WiderTexts {
  /** The second argument is the number of transfers. */
  'ACCOUNTS.amountFormat': 2;
  /** The argument is the error code or, for `notEnoughStock`, the quantity that is left. */
  'CONFIGURATION.error.couldNotReadCard': 1;
  'CONFIGURATION.error.invalidCardFileNotFound': 1;
  'GENERAL.error.couldNotLoadMap': 1;
  'GENERAL.error.couldNotLocateByGPS': 1;
  'MARKETPLACE.error.notEnoughStock': 1;
}

type ArgumentCounts = Omit<MobileKeys, keyof WiderTexts> & WiderTexts;

/** The arguments for the text of a key, so that the compiler reports a missing one. */
export type KeyArguments<K extends TranslationKey> = ArgumentLists[ArgumentCounts[K]];

/** The keys of texts that have a second text as their description. */
export type DescribedKey = {
  [K in TranslationKey]: `${K}.description` extends TranslationKey ? K : never;
}[TranslationKey];

/** The keys of texts without arguments, which can serve as labels. */
export type PlainKey = { [K in TranslationKey]: ArgumentCounts[K] extends 0 ? K : never }[TranslationKey];
