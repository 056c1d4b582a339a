import { Configuration, Property } from '@/client/utils/store/Configuration';
import type { MobileDataKind } from '@/client/utils/store/mobileData';
import { isOlderThan } from '@/rest/isOlderThan';
import type { GuestData, MobileData, UserData } from '@/rest/model/common/MobileData';

type Item = keyof (GuestData & UserData);

/** The parts of the response that the server leaves out if the phone has stored their current version. */
const ITEMS: Readonly<Record<MobileDataKind, readonly Item[]>> = {
  guestData: ['header', 'footer', 'translations', 'theme'],
  userData: ['mobileHelp', 'translations', 'theme'],
  posData: ['posHelp', 'translations', 'theme'],
};

/** Pages that the administration can switch off. A stored page is used only while it is switched on. */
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
  // Drop the server's texts, new and stored ones, if this build uses only its own texts. Drop those of servers before
  // 4.8, too: their keys differ from the application's.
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
