/*
 * Answers what the application asks for when it starts: texts, formats, translations and theme,
 * along with a stream of events, a compatibility level and theme images. The routes for guests and
 * for members both start from `commonData` and let other features add their parts through
 * `bank.views`. Both then pass the result through `withoutKept`, which leaves out content whose
 * hash the application sent along.
 */
import { createHash } from 'node:crypto';
import { MobileApi } from '@/rest/api/common/MobileApi';
import { FirebaseApi } from '@/rest/api/messaging/FirebaseApi';
import type { ContentItem, MobileData } from '@/rest/model/common/MobileData';
import type { Context } from '../../bank/Context';
import { iso } from '../../bank/dates';
import { MAX_UPLOAD_SIZE } from '../../bank/FileStore';
import type { Feature } from '../../Feature';
import { inline, json, Reply } from '../../http/Reply';
import { FOR_GUESTS } from '../../http/Routes';
import { MARKERS } from '../../town/markers';
import { FOOTER, HEADER, LOGIN_PICTURE, MOBILE_HELP, WELCOME_PAGE } from '../../town/texts';

/** The data that the application loads at its start, and the stream of events that it listens to. */
export const startUp: Feature = (bank, routes) => {
  const { settings, views } = bank;

  routes.on(
    MobileApi.getMobileDataForGuest,
    (_, context) => {
      const data = views.guestData.of(null, context, {
        ...commonData(context),
        header: contentItem(HEADER),
        footer: contentItem(FOOTER),
        welcomePage: settings.welcomePage ? contentItem(WELCOME_PAGE) : undefined,
        welcomePageEnabled: settings.welcomePage,
        allowQuickPayment: false,
        dataForLogin: views.dataForLogin.of(null, context, {}),
      });
      return withoutKept(data, context);
    },
    FOR_GUESTS,
  );

  routes.on(MobileApi.getMobileDataForUser, (_, context) => {
    const { member } = context;
    const data = views.userData.of(member, context, {
      ...commonData(context),
      auth: views.authOf(member, context),
      nameOfUser: member.name,
      mobileHelp: contentItem(MOBILE_HELP),
      posHelp: contentItem(MOBILE_HELP),
      homePageEnabled: false,
      hideQuickActions: false,
    });
    return withoutKept(data, context);
  });

  routes.raw(
    'GET /push/subscribe',
    (_, { request, session }) => {
      // A guest subscribes as `null`. Without the `kinds` parameter the list is `['']`, one empty
      // kind, and not an empty list.
      const stream = bank.push.subscribe(
        session?.member ?? null,
        (request.query.get('kinds') ?? '').split(','),
      );
      // The content type is what makes a browser's `EventSource` accept the stream, and `no-store`
      // keeps caches from holding on to it.
      return new Reply(200, { 'Content-Type': 'text/event-stream', 'Cache-Control': 'no-store' }, stream);
    },
    FOR_GUESTS,
  );

  // The demonstration has no push service, so it ignores the tokens.
  routes.on(FirebaseApi.assignFcmToken, () => {});
  routes.on(FirebaseApi.updateFcmTokens, () => {}, FOR_GUESTS);
  routes.on(FirebaseApi.deleteFcmToken, () => {}, FOR_GUESTS);

  // The application expects exactly this content type, without a character set.
  routes.site('GET /app/guest/mobile-compatibility/check', () =>
    json({ level: settings.compatibility }, 200, { 'Content-Type': 'application/json' }),
  );
  routes.site('GET /content/themes/{id}/image', (_, { request }) => {
    // Comparing the entries, instead of indexing `MARKERS` with the name, keeps inherited names
    // such as `constructor` from matching. An unknown or missing name falls back to the login
    // picture.
    const [, marker] = Object.entries(MARKERS).find(([name]) => name === request.query.get('name')) ?? [];
    return inline(marker ?? { contentType: 'image/svg+xml', content: LOGIN_PICTURE });
  });
};

/** Content that the application stores. The start-up data omit it while the stored version is current. */
export function contentItem(content: string): ContentItem {
  return { contentHash: hashOf(content), content };
}

/**
 * Goes through JSON so that a text and a list, such as locale plus translations, can be hashed
 * alike. Changing how the hash is built makes the application load all its stored content again.
 */
function hashOf(value: unknown): string {
  return createHash('sha256').update(JSON.stringify(value)).digest('hex').slice(0, 16);
}

function commonData({ bank: { settings, address }, request, session }: Context): MobileData {
  // A member's saved locale wins over the header of the request, and the bank's setting comes
  // last. The locale is also hashed with the translations, so switching the language makes a
  // stored copy outdated.
  const locale = session?.member.locale ?? request.header('Preferred-Locale') ?? settings.locale;
  const { tesmarVersion, translations, theme } = settings;
  return {
    tesmarVersion,
    rootUrl: address,
    locale,
    dateFormat: 'dmySlash',
    timeFormat: 'h24',
    numberFormat: 'periodAsDecimal',
    currentClientTime: iso(new Date()),
    maxTransactionAmountIntegers: 8,
    maxUploadSize: MAX_UPLOAD_SIZE,
    maxImageWidth: 1200,
    maxImageHeight: 1200,
    translations: { locale, translations, contentHash: hashOf([locale, translations]) },
    theme: theme ?? undefined,
  };
}

/**
 * Drops the items that the application already stores. For `header` it sends `headerIf` with the
 * hash it kept; if that equals the current hash, the item becomes undefined and JSON leaves it
 * out. Only the top level of the data is searched.
 */
function withoutKept<Data extends MobileData>(data: Data, { request }: Context): Data {
  // Plain values such as `maxImageWidth` have no `contentHash`, so the first condition keeps them
  // in the data whatever the query says.
  const isKept = ([name, item]: [string, ContentItem | undefined]) =>
    item?.contentHash !== undefined && request.query.get(`${name}If`) === item.contentHash;
  const kept = Object.entries(data).filter(isKept);
  return { ...data, ...Object.fromEntries(kept.map(([name]) => [name, undefined])) };
}
