import type { MobileKeys, TranslationKey } from './MobileKeys';

type ArgumentLists = [[], [first: unknown], [first: unknown, second: unknown]];

/** The arguments that the text of a key takes: a missing one fails to compile. */
export type KeyArguments<K extends TranslationKey> = ArgumentLists[MobileKeys[K]];
