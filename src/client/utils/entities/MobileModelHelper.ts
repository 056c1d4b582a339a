import { getLoginQuestion, type LoginQuestion } from '@/client/utils/access/loginAnswer';
import { Configuration, Property } from '@/client/utils/store/Configuration';
import type { ContentItem, GuestData, UserData } from '@/rest/model/common/MobileData';
import { isBlank } from '@/utils/MobileUtils';

/** Countries are loaded by a request of their own. */
const WITHOUT_COUNTRIES = '-translations.countries';

/** The query parameters that tell the server which version of each part of the data is stored on the phone. */
const GUEST_STAMPS = {
  themeIf: 'theme',
  translationsIf: 'translations',
  footerIf: 'footer',
  headerIf: 'header',
  welcomePageIf: 'welcomePage',
} as const;

const USER_STAMPS = {
  themeIf: 'theme',
  translationsIf: 'translations',
  mobileHelpIf: 'mobileHelp',
  posHelpIf: 'posHelp',
  homePageIf: 'homePage',
} as const;

type Stamps<S> = { [M in keyof S]?: string | null };
export type UserStamp = keyof typeof USER_STAMPS;

export interface DataForGuestParams extends Stamps<typeof GUEST_STAMPS>, LoginQuestion {
  fields: string[];
  tesmarVersion?: string | null;
}

export interface DataForUserParams extends Stamps<typeof USER_STAMPS> {
  fields: string[];
  tesmarVersion?: string | null;
}

/**
 * Builds the requests that load data when the application starts. They hold a stamp of each stored part, and the server
 * leaves out the parts whose stamps are still current.
 */
export const MobileModelHelper = {
  /** The stamp that tells the server which state of an item is stored on the phone. */
  getContentStamp(item: ContentItem | null | undefined): string | null {
    if (!item) return null;
    if (!isBlank(item.contentHash)) return String(item.contentHash);
    const stamp = `${item.id ?? null}|${item.version ?? null}`;
    return isBlank(item.dataTranslationId)
      ? stamp
      : `${stamp}|${item.dataTranslationId}|${item.dataTranslationVersion ?? null}`;
  },

  getDataForGuestParams(data: GuestData | null, ...fields: string[]): DataForGuestParams {
    const params: DataForGuestParams = { fields: [...fields, WITHOUT_COUNTRIES] };
    if (!data) return params;
    return {
      ...params,
      tesmarVersion: data.tesmarVersion ?? null,
      ...getStamps(data, GUEST_STAMPS),
      ...getLoginQuestion(),
    };
  },

  /** @param stamps the parts that the server may leave out if they are still current; by default all */
  getDataForUserParams(
    data: UserData | null,
    fields: readonly string[] = [],
    stamps: readonly UserStamp[] = Object.keys(USER_STAMPS) as UserStamp[],
  ): DataForUserParams {
    const wanted = Object.fromEntries(stamps.map((stamp) => [stamp, USER_STAMPS[stamp]]));
    return {
      ...(data && getStamps(data, wanted)),
      fields: [WITHOUT_COUNTRIES, ...fields],
      ...(data && { tesmarVersion: data.tesmarVersion ?? null }),
    };
  },
};

/**
 * The server leaves out a part of the data whose stamp, a hash, hasn't changed. After a change of the language only the
 * theme's stamp is sent, so that the server sends all translated parts again.
 */
function getStamps<D extends object, S extends Readonly<Record<string, keyof D>>>(
  data: D,
  stamps: S,
): Stamps<S> {
  const current = Object.entries(stamps).filter(
    ([name]) => name === 'themeIf' || !Configuration.languageChanged,
  );
  return Object.fromEntries(
    current.map(([name, member]) => [
      name,
      name === 'translationsIf' && Configuration.isPropertyOn(Property.USE_ONLY_BUILTIN_TRANSLATIONS)
        ? 'false'
        : MobileModelHelper.getContentStamp(data[member] as ContentItem | undefined),
    ]),
  ) as Stamps<S>;
}
