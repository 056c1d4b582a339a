/*
 * Supplies the application's menu pages, and a home page for the members in `custom`. Both travel
 * with the user data, while the content of a menu page is fetched separately by its id.
 */
import { MobileApi } from '@/rest/api/common/MobileApi';
import type { Member } from '../../bank/Members';
import type { Feature } from '../../Feature';
import { htmlPage } from '../../http/Reply';
import { found } from '../../http/refusals';
import { contentItem } from '../startUp';
import { EVENTS_SITE, PAGES } from './pages';
import { writeHomePage } from './writeHomePage';

export class HomePages {
  /** The members who get the home page that the administration wrote. */
  readonly custom = new Set<Member>();
  /**
   * A copy, so that adding or removing pages here leaves the shared `PAGES` unchanged.
   */
  readonly pages = [...PAGES];
  hideQuickActions = false;
}

export const home: Feature = (bank, routes) => {
  const state = bank.use(HomePages);
  for (const name of ['anna', 'ben']) state.custom.add(bank.members.get(name));

  // Addresses on this server become absolute: "/town/events" gets the bank's address in front,
  // while one that begins with "https:" stays as it is.
  bank.views.userData.add((member) => ({
    scanQr: bank.isOlderThan('4.12') ? undefined : member.role !== 'administrator',
    pages: state.pages.map(({ page }) => ({
      ...page,
      externalUrl: page.externalUrl?.replace(/^\//, `${bank.address}/`),
    })),
  }));
  bank.views.userData.add((member) =>
    state.custom.has(member)
      ? {
          homePageEnabled: true,
          homePage: contentItem(writeHomePage(bank, member)),
          reloadHomePage: true,
          updateHomeOnEvents: ['newMessage', 'newNotification'],
          hideQuickActions: state.hideQuickActions,
        }
      : {},
  );

  routes.on(MobileApi.mobilePageContent, ({ key }, { request }) => {
    // Pages without content, like the events page, are refused below.
    const id = bank.isOlderThan('4.16') ? request.query.get('id') : key;
    return htmlPage(found(state.pages.find(({ page }) => page.id === id)?.content, 'MobilePage'));
  });
  routes.site('GET /town/events', () => htmlPage(EVENTS_SITE));
};
