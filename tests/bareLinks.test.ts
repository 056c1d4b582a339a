/*
 * Follows a link to each page of the application, without the parameters that some pages need, and
 * checks that the user is never left without an explanation or a way on. For each of twelve
 * situations, begin prepares an application and followAll tries all links in one go inside the
 * browser. It returns an Arrival for each page, and the test then judges the whole list, so a
 * failure names all the pages concerned. The start page given to followAll must be the one on
 * which begin has ended.
 */
import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { type App, journey } from './journey';
import { TOUR_TIMEOUT } from './journey/tour';

declare const core: typeof Core;
declare const running: Set<unknown>;
declare function handleOpenURL(link: string): void;

const { start, demonstrate } = journey();

/** What a user sees after a tap on a link that names only a page. */
interface Arrival {
  readonly anchor: MobilePageAnchor;
  readonly shown: MobilePageAnchor | null;
  /** A notice or a question is shown. */
  readonly isTold: boolean;
  readonly hasText: boolean;
  /** The link will be followed later. */
  readonly isWaiting: boolean;
  /** A question, the menu or form of a first page, "Retry", or a button of the top bar. */
  readonly hasWayOn: boolean;
}

/** Follows a link to each page, beginning on `home`. Runs in the browser, where it takes a fraction of the time. */
function followAll(app: App, home: MobilePageAnchor): Promise<Arrival[]> {
  // The function is sent to the browser as text and can't reach the variables of this module. The
  // anchors and the start page are therefore passed as arguments.
  return app.page.evaluate(
    async ([anchors, first]) => {
      const { navigation, notices, popups } = core.shell();
      const isVisible = (selector: string) =>
        [...document.querySelectorAll(selector)].some((element) => element.checkVisibility());
      const untilQuiet = async () => {
        // Waits before it looks for the first time, because right after a link neither a page
        // change nor a request may have begun.
        do await new Promise((done) => setTimeout(done, 10));
        while (navigation.switching || running.size > 0);
      };
      const arrivals: Arrival[] = [];
      for (const anchor of anchors) {
        handleOpenURL(`tesmar://${anchor}`);
        await untilQuiet();
        const shown = navigation.getCurrentAnchor();
        const isAsked = isVisible('[role=dialog]');
        arrivals.push({
          anchor,
          shown,
          isTold: isAsked || isVisible('.pageNotificationText'),
          hasText: /\w/.test(document.querySelector('#scrollableContent > main')?.textContent ?? ''),
          isWaiting: core.Configuration.getItem('customUrlScheme') === `tesmar://${anchor}`,
          hasWayOn:
            isAsked ||
            ['HOME', 'WELCOME', 'LOGIN'].includes(shown ?? '') ||
            isVisible('#topBar button:not([aria-label=Settings]), .pageActions button'),
        });
        // What this link has brought up is cleared away, or the next arrival would be counted as
        // told by an old notice or question.
        popups.hide();
        notices.hideNotice();
        // After a failed start the next link is followed from wherever this one has led. Otherwise
        // each begins on the start page.
        if (first === 'LOAD_GENERAL_DATA' || shown === first) continue;
        navigation.open(first);
        await untilQuiet();
      }
      return arrivals;
    },
    [Object.values(MobilePageAnchor), home] as const,
  );
}

/** Opens the application, and makes the server unreachable before the next start if `isFailed`. */
async function begin(who: Who, isServerFixed: boolean, isFailed: boolean): Promise<App> {
  const server = await demonstrate(isServerFixed ? {} : { options: { hostUrl: null } });
  const app = await start({ server, phone: 'ios' });
  if (!isServerFixed) {
    await app.enterServer();
    await app.until('WELCOME');
  }
  if (who === 'a member') await app.logIn('demo');
  if (who === 'a point of sale') await app.enterPointOfSale('shop-pos');
  if (!isFailed) return app;
  // The fault is added only after the login, which needs a working server. It stays in force, so
  // "Retry" would fail as well.
  server.faults.add({ path: '/mobile/data-for', drop: true, times: 0 });
  if (who === 'a member') await app.beginToOpen('LOAD_GENERAL_DATA');
  else await app.restart();
  await app.button('Retry').waitFor();
  return app;
}

const WHO = ['a guest', 'a member', 'a point of sale'] as const;
type Who = (typeof WHO)[number];

/**
 * Three kinds of user, two kinds of server and two kinds of start make 12 rows. The three texts
 * fill the title, and the object at the end carries the same choice for the code.
 */
const SITUATIONS = WHO.flatMap((who) =>
  [true, false].flatMap((isServerFixed) =>
    [false, true].map(
      (isFailed) =>
        [
          who,
          isServerFixed ? 'the built-in server' : 'a server of their choice',
          isFailed ? 'a failed start' : 'a good start',
          { who, isServerFixed, isFailed },
        ] as const,
    ),
  ),
);

test.each(SITUATIONS)(
  'a link without parameters leads %s of %s after %s to a page, or tells why not, and leaves a way on',
  async (_who, _server, _start, { who, isServerFixed, isFailed }) => {
    const app = await begin(who, isServerFixed, isFailed);
    const home = isFailed ? 'LOAD_GENERAL_DATA' : who === 'a guest' ? 'WELCOME' : 'HOME';
    const arrivals = await followAll(app, home);
    expect(arrivals.filter(({ hasWayOn }) => !hasWayOn)).toEqual([]);
    // An arrival is silent if there is neither a notice nor a postponed link, and the page is
    // empty or still the start page. A link to HOME that stays on HOME is fine, but a link to
    // another page that stays there is not.
    const isSilent = ({ anchor, shown, isTold, hasText, isWaiting }: Arrival) =>
      !isTold && !isWaiting && (!hasText || (shown === home && anchor !== home));
    expect(arrivals.filter(isSilent)).toEqual([]);
    if (who !== 'a guest') return;
    const opened = new Set(arrivals.map(({ shown }) => shown).filter((shown) => shown !== home));
    // The list is compared in sorted order, so a new page has to be inserted at its alphabetical
    // place. After a failed start with the built-in server, only CONFIRM_OPERATION remains.
    expect([...opened].sort()).toEqual([
      ...(isFailed ? [] : ['CHANGE_LANGUAGE']),
      'CONFIRM_OPERATION',
      ...(isFailed ? [] : ['FORGOT_PASSWORD_REQUEST']),
      ...(isServerFixed ? [] : ['GUEST_CONFIGURATION']),
      ...(isFailed ? [] : ['LOGIN', 'PUBLIC_INITIAL_GROUP_SELECT', 'QUICK_PAYMENT']),
    ]);
  },
  TOUR_TIMEOUT,
);
