import { Configuration } from '@/client/utils/store/Configuration';
import type { MobileDataKind } from '@/client/utils/store/mobileData';
import { isOlderThan } from '@/rest/isOlderThan';
import type { GuestData, MobileData, UserData } from '@/rest/model/common/MobileData';

type Item = keyof (GuestData & UserData);

/** The parts that the server leaves out while the phone's own are current. */
const ITEMS: Readonly<Record<MobileDataKind, readonly Item[]>> = {
  guestData: ['header', 'footer', 'translations', 'theme'],
  userData: ['mobileHelp', 'translations', 'theme'],
  posData: ['posHelp', 'translations', 'theme'],
};

/** Those that the administration can switch off: then the phone's own don't count. */
const SWITCHED_ITEMS: readonly (readonly [item: Item, isEnabled: Item])[] = [
  ['welcomePage', 'welcomePageEnabled'],
  ['homePage', 'homePageEnabled'],
];

/** Completes what the server answered with what the phone has kept. */
export function fillFromKept<T extends MobileData>(
  answer: T,
  kind: MobileDataKind,
  kept: MobileData | null,
): T {
  const filled: Partial<Record<Item, unknown>> = { ...answer };
  const own: Partial<Record<Item, unknown>> = { ...kept };
  // The texts of these servers have other keys.
  if (isOlderThan(8, 0, answer.tesmarVersion ?? null)) {
    delete filled.translations;
    delete own.translations;
  }
  const switchedOn = SWITCHED_ITEMS.filter(([, isEnabled]) => filled[isEnabled] === true);
  for (const item of [...ITEMS[kind], ...switchedOn.map(([item]) => item)]) filled[item] ??= own[item];
  Configuration.languageChanged = false;
  return filled as T;
}
