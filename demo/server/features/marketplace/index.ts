/*
 * Sets up the marketplace of a bank: fills in the sample data, adds the marketplace permissions to
 * two views, and lets the parts register their routes. The sample data has to come first, because
 * the interests part looks up a sample category by key as soon as it starts. Both view functions
 * read the ads when they are called, so they follow later changes.
 */
import type { AdKind } from '@/rest/model/enums';
import { traderOf } from '../../bank/rights';
import type { Feature } from '../../Feature';
import { editing } from './editing';
import { fillMarket } from './firstData';
import { interests } from './interests';
import { kindOf, Market, statusOf } from './Market';
import { questions } from './questions';
import { mayTrade } from './rights';
import { searching } from './searching';
import { viewing } from './viewing';

export const marketplace: Feature = (bank, routes) => {
  fillMarket(bank);

  bank.views.permissions.add((member) => {
    const trades = mayTrade(member);
    const sells = [...bank.use(Market).ads].some((ad) => ad.product && ad.owner === traderOf(member));
    // Spreading false adds nothing, so these two keys appear just for a bank older than 4.15.
    const older = bank.isOlderThan('4.15') && { search: true, ownAdvertisements: trades };
    return {
      marketplace: {
        favorites: trades,
        interests: trades,
        mySimple: { enable: trades, questions: trades },
        myWebshop: { questions: sells },
        userSimple: { view: true },
        userWebshop: { view: true, purchase: trades },
        ...older,
      },
    };
  });
  bank.views.profile.add((user) => {
    const own = [...bank.use(Market).ads].filter((ad) => ad.owner === user && statusOf(ad) === 'active');
    // One active ad of a kind is enough to make that kind viewable.
    const offers = (kind: AdKind) => ({ view: own.some((ad) => kindOf(ad) === kind) });
    return { permissions: { marketplace: { simple: offers('simple'), webshop: offers('webshop') } } };
  });

  for (const part of [searching, viewing, editing, questions, interests]) part(bank, routes);
};
