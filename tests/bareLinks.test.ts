import { expect, test } from 'vitest';
import type * as Core from '@/client/main';
import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { journey } from './journey';
import { untilStill } from './journey/inspect';
import { TOUR_TIMEOUT } from './journey/tour';

declare const core: typeof Core;

const { start } = journey();

test.each([
  ['a member', { as: 'demo' }],
  ['a point of sale', { pointOfSale: 'shop-pos' }],
])(
  'a bare link from outside shows %s a page or tells why not',
  async (_, options) => {
    const app = await start({ ...options, phone: 'ios' });
    const silent: string[] = [];
    for (const anchor of Object.values(MobilePageAnchor)) {
      await app.followLink(`tesmar://${anchor}`);
      await app.until();
      await untilStill(app);
      const shown = await app.page.evaluate(() => core.shell().navigation.getCurrentAnchor());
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
