import { Configuration, Property } from '@/client/utils/store/Configuration';
import type { MobileDataKind } from '@/client/utils/store/mobileData';
import { isOlderThan } from '@/rest/isOlderThan';
import type { GuestData, MobileData, UserData } from '@/rest/model/common/MobileData';

type Item = keyof (GuestData & UserData);

/** The parts that the server leaves out if the phone has stored their current version. */
const ITEMS: Readonly<Record<MobileDataKind, readonly Item[]>> = {
  guestData: ['header', 'footer', 'translations', 'theme'],
  userData: ['mobileHelp', 'translations', 'theme'],
  posData: ['posHelp', 'translations', 'theme'],
};

/** Parts that the administration can switch off. The stored ones are used only while they're switched on. */
const SWITCHED_ITEMS: readonly (readonly [item: Item, isEnabled: Item])[] = [
  ['welcomePage', 'welcomePageEnabled'],
  ['homePage', 'homePageEnabled'],
];

/** Completes the response of the server with the data that the phone has stored. */
export function fillFromKept<T extends MobileData>(
  answer: T,
  kind: MobileDataKind,
  kept: MobileData | null,
): T {
  const filled: Partial<Record<Item, unknown>> = { ...answer };
  const own: Partial<Record<Item, unknown>> = { ...kept };
  // Servers before 4.8 use other text keys than the application, so none of their texts fit. An installation may also
  // ignore the server's texts: the phone can still have some from before, or get them after a change of the language.
  const ignoresTexts = Configuration.isPropertyOn(Property.USE_ONLY_BUILTIN_TRANSLATIONS);
  if (ignoresTexts || isOlderThan(8, 0, answer.tesmarVersion ?? null)) {
    delete filled.translations;
    delete own.translations;
  }
  const switchedOn = SWITCHED_ITEMS.filter(([, isEnabled]) => filled[isEnabled] === true);
  for (const item of [...ITEMS[kind], ...switchedOn.map(([item]) => item)]) filled[item] ??= own[item];
  Configuration.languageChanged = false;
  return filled as T;
}
