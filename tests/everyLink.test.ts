import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { type App, journey } from './journey';
import { parametersOf, type Stop, TOUR_TIMEOUT, TOURS } from './journey/tour';

declare const core: typeof Core;
declare const running: Set<unknown>;
declare function handleOpenURL(link: string): void;

const { start, demonstrate } = journey();

/** What a user sees after a tap on a link. */
interface Arrival {
  readonly link: string;
  readonly shown: MobilePageAnchor | null;
  /** A notice or a question is shown. */
  readonly isTold: boolean;
  readonly hasText: boolean;
  /** The link will be followed later. */
  readonly isWaiting: boolean;
  /** A question, the menu or form of a first page, "Retry" or another action, or a button that leads back. */
  readonly hasWayOn: boolean;
}

/** A link to each page, and a second one with parameters to those pages that the tours open with some. */
function createLinks(app: App): string[] {
  const stops = Object.values(TOURS).flatMap((tour): readonly Stop[] => tour.stops);
  const details = stops.flatMap((stop) =>
    stop.with && !stop.from ? `${stop.anchor}?${new URLSearchParams(parametersOf(app, stop))}` : [],
  );
  // A point of sale whose start has failed can't get back from the confirmation: that link comes last.
  const last = MobilePageAnchor.CONFIRM_OPERATION;
  return [...Object.values(MobilePageAnchor).filter((anchor) => anchor !== last), ...details, last];
}

/** Follows each link, beginning on `home`. Runs in the browser, where it takes a fraction of the time. */
function followAll(app: App, home: MobilePageAnchor, links: readonly string[]): Promise<Arrival[]> {
  return app.page.evaluate(
    async ([all, first]) => {
      const { navigation, notices, popups } = core.shell();
      const isVisible = (selector: string) =>
        [...document.querySelectorAll(selector)].some((element) => element.checkVisibility());
      // Most of the time would be spent on waiting for short timers.
      const { setTimeout } = window;
      const hurry = (action: () => void, time = 0, ...values: unknown[]) =>
        setTimeout(action, time < 400 ? time / 20 : time, ...values);
      Object.assign(window, { setTimeout: hurry });
      const untilQuiet = async () => {
        do await new Promise((done) => setTimeout(done, 2));
        while (navigation.switching || running.size > 0);
      };
      const arrivals: Arrival[] = [];
      for (const link of all) {
        handleOpenURL(`tesmar://${link}`);
        await untilQuiet();
        const shown = navigation.getCurrentAnchor();
        const isAsked = isVisible('[role=dialog]');
        arrivals.push({
          link,
          shown,
          isTold: isAsked || isVisible('.pageNotificationText'),
          hasText: /\w/.test(document.querySelector('#scrollableContent > main')?.textContent ?? ''),
          isWaiting: core.Configuration.getItem('customUrlScheme') === `tesmar://${link}`,
          hasWayOn:
            isAsked ||
            ['HOME', 'WELCOME', 'LOGIN'].includes(shown ?? '') ||
            isVisible('#topBar button:not([aria-label=Settings], [aria-label=Logout]), .pageActions button'),
        });
        popups.hide();
        notices.hideNotice();
        if (shown === first) continue;
        navigation.open(first);
        await untilQuiet();
      }
      Object.assign(window, { setTimeout });
      return arrivals;
    },
    [links, home] as const,
  );
}

function check(arrivals: readonly Arrival[], home: MobilePageAnchor): void {
  expect(arrivals.filter(({ hasWayOn }) => !hasWayOn)).toEqual([]);
  const isSilent = ({ link, shown, isTold, hasText, isWaiting }: Arrival) =>
    !isTold && !isWaiting && (!hasText || (shown === home && link !== home));
  expect(arrivals.filter(isSilent)).toEqual([]);
}

/** The pages that were opened from `home`. */
const listOpened = (arrivals: readonly Arrival[], home: MobilePageAnchor) =>
  [...new Set(arrivals.map(({ shown }) => shown))].filter((shown) => shown !== home).sort();

test.each([
  ['a guest', 'the built-in server'],
  ['a guest', 'a server of their choice'],
  ['a member', 'the built-in server'],
  ['a member', 'a server of their choice'],
  ['a point of sale', 'the built-in server'],
  ['a point of sale', 'a server of their choice'],
])(
  'every link leads %s of %s to a page, or tells why not, and leaves a way on, also after a failed start',
  async (who, whose) => {
    const isServerFixed = whose === 'the built-in server';
    const server = await demonstrate(isServerFixed ? {} : { options: { hostUrl: null } });
    const app = await start({ server, phone: 'ios' });
    if (!isServerFixed) {
      await app.enterServer();
      await app.until('WELCOME');
    }
    if (who === 'a member') await app.logIn('demo');
    if (who === 'a point of sale') await app.enterPointOfSale('shop-pos');
    const links = createLinks(app);
    const home = who === 'a guest' ? 'WELCOME' : 'HOME';
    const arrivals = await followAll(app, home, links);
    check(arrivals, home);
    const address = who === 'a guest' && !isServerFixed ? ['GUEST_CONFIGURATION'] : [];
    if (who === 'a guest') {
      expect(listOpened(arrivals, home)).toEqual([
        'CHANGE_LANGUAGE',
        'CONFIRM_OPERATION',
        'FORGOT_PASSWORD_REQUEST',
        ...address,
        'LOGIN',
        'PUBLIC_INITIAL_GROUP_SELECT',
        'PUBLIC_REGISTRATION',
        'QUICK_PAYMENT',
      ]);
    }

    server.faults.add({ path: '/mobile/data-for', drop: true, times: 0 });
    if (who === 'a member') await app.beginToOpen('LOAD_GENERAL_DATA');
    else await app.restart();
    await app.button('Retry').waitFor();
    const failed = await followAll(app, 'LOAD_GENERAL_DATA', links);
    check(failed, 'LOAD_GENERAL_DATA');
    expect(listOpened(failed, 'LOAD_GENERAL_DATA')).toEqual(['CONFIRM_OPERATION', ...address]);
  },
  TOUR_TIMEOUT,
);
