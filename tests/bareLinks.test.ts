import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { type App, journey } from './journey';
import { untilStill } from './journey/inspect';
import { TOUR_TIMEOUT } from './journey/tour';

declare const core: typeof Core;

const { start } = journey();

/** Follows a link without parameters, and returns the anchor of the page that is then on screen. */
async function follow(app: App, anchor: MobilePageAnchor): Promise<MobilePageAnchor | null> {
  await app.followLink(`tesmar://${anchor}`);
  await app.until();
  await untilStill(app);
  return app.page.evaluate(() => core.shell().navigation.getCurrentAnchor());
}

test.each([
  ['a member', { as: 'demo' }],
  ['a point of sale', { pointOfSale: 'shop-pos' }],
])(
  'a link without parameters shows %s a page or a reason why not',
  async (_, options) => {
    const app = await start({ ...options, phone: 'ios' });
    const silent: string[] = [];
    for (const anchor of Object.values(MobilePageAnchor)) {
      const shown = await follow(app, anchor);
      const isAsked = (await app.popup.count()) > 0;
      const isTold = isAsked || (await app.notice.count()) > 0;
      const hasPage = (shown !== 'HOME' || anchor === 'HOME') && /\w/.test(await app.content.innerText());
      if (!isTold && !hasPage) silent.push(`${anchor} leads to ${shown}`);

      if (isAsked) await app.tap(/^(No|Cancel)$/);
      if (shown !== 'HOME') await app.open('HOME');
      await app.page.evaluate(() => core.shell().notices.hideNotice());
    }
    expect(silent).toEqual([]);
  },
  TOUR_TIMEOUT,
);

test(
  'a link without parameters shows a guest its page or a reason why not, or waits for the login',
  async () => {
    const app = await start({ phone: 'ios' });
    const opened: string[] = [];
    for (const anchor of Object.values(MobilePageAnchor)) {
      const shown = await follow(app, anchor);
      const isTold = (await app.notice.count()) > 0;
      if (shown === 'WELCOME') {
        const waiting = await app.page.evaluate(() => core.Configuration.getItem('customUrlScheme'));
        expect(isTold || shown === anchor || waiting === `tesmar://${anchor}`, anchor).toBe(true);
      } else {
        expect(await app.content.innerText(), anchor).toMatch(/\w/);
        opened.push(shown ?? '');
        await app.open('WELCOME');
      }
      await app.page.evaluate(() => core.shell().notices.hideNotice());
    }
    expect([...new Set(opened)].sort()).toEqual([
      'CHANGE_LANGUAGE',
      'CONFIRM_OPERATION',
      'FORGOT_PASSWORD_REQUEST',
      'GUEST_CONFIGURATION',
      'LOGIN',
      'PUBLIC_INITIAL_GROUP_SELECT',
      'QUICK_PAYMENT',
    ]);
  },
  TOUR_TIMEOUT,
);
