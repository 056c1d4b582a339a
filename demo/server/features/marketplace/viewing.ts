/*
 * Serves the page of a single ad and the actions on it. Reading and marking go through
 * getVisibleAd, while changes of state and deletion go through getAdFor with the right they need.
 * The page shows the flags from rightsOn, the same ones that getAdFor checks, so what it offers
 * agrees with what the routes accept.
 */
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import type { Advertisement } from '@/rest/model/marketplace/Advertisement';
import type { Context } from '../../bank/Context';
import { valueViews } from '../../bank/customFields';
import { mayActFor } from '../../bank/rights';
import { currencyView, userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { permit } from '../../http/refusals';
import type { Ad } from './Market';
import { kindOf, Market, promotionalPriceOf, statusOf } from './Market';
import type { AdRight } from './rights';
import { getAdFor, getVisibleAd, mayTrade, rightsOn } from './rights';
import { basicAdView, categoryView, deliveryView, periodView, questionView } from './views';

/** Sends an advertisement for its page, marks it as a favorite, changes its state and deletes it. */
export const viewing: Feature = (bank, routes) => {
  const market = bank.use(Market);

  routes.on(MarketplaceApi.viewAd, ({ ad }, context) => adView(getVisibleAd(context, ad), context));

  routes.on(MarketplaceApi.markAsFavorite, ({ ad: key }, context) => {
    const ad = getVisibleAd(context, key);
    // Members can't mark their own ads. Marking the same ad twice changes nothing, as favoriteOf
    // is a set.
    permit(mayTrade(context.member) && ad.owner !== context.member);
    ad.favoriteOf.add(context.member);
  });
  // Looks the ad up without the visibility check, so members can still unmark one that has been
  // hidden since.
  routes.on(
    MarketplaceApi.unmarkAsFavorite,
    ({ ad }, { member }) => void market.get(ad).favoriteOf.delete(member),
  );

  // Builds a route handler that moves an ad to the given state if the member has the given right.
  // The rights also depend on the present state: hiding needs an active ad, and unhiding a hidden
  // one.
  const changeTo =
    (state: Ad['state'], right: AdRight) =>
    ({ ad }: { ad: string }, context: Context) => {
      // getAdFor throws before the assignment, so a refused request leaves the state as it was.
      getAdFor(context, ad, right).state = state;
    };
  routes.on(MarketplaceApi.hideAd, changeTo('hidden', 'canHide'));
  routes.on(MarketplaceApi.unhideAd, changeTo('active', 'canUnhide'));
  // For supervised owners: a draft becomes pending, and an ad in any other state can go back to
  // draft.
  routes.on(MarketplaceApi.submitAdForAuthorization, changeTo('pending', 'canRequestAuthorization'));
  routes.on(MarketplaceApi.setAdAsDraft, changeTo('draft', 'canSetAsDraft'));

  routes.on(MarketplaceApi.deleteAd, ({ ad: key }, context) => {
    const ad = getAdFor(context, key, 'canRemove');
    // Carts and orders may still refer to the advertisement. As a hidden one it can't be bought any more.
    ad.state = 'hidden';
    market.ads.delete(ad);
    // Otherwise open questions would still turn up in searchUnansweredAdQuestions, which doesn't
    // check whether the ad is still in the market.
    for (const question of market.questionsOn(ad)) market.questions.delete(question);
  });
};

function adView(ad: Ad, context: Context): Advertisement {
  const { bank, member } = context;
  const market = bank.use(Market);
  const { product, promotion } = ad;
  const manages = mayActFor(member, ad.owner);
  // Later spreads override earlier ones, so for a bank older than 4.13 the user from basicAdView
  // gives way to owner. Other members see just the answered questions, askers also their own open
  // ones, and those who manage the ad see them all. The product fields are left out for a simple
  // offer.
  return {
    ...basicAdView(ad),
    ...(bank.isOlderThan('4.13') && { owner: userView(ad.owner), user: undefined }),
    ...rightsOn(ad, context),
    ...bank.views.operations.of({ scope: 'advertisement', id: ad.id }, context, {}),
    kind: kindOf(ad),
    status: statusOf(ad),
    additionalImages: ad.images.slice(1).map(({ view }) => view),
    favorite: ad.favoriteOf.has(member),
    categories: ad.categories.map(categoryView),
    currency: currencyView(ad.currency),
    promotionalPeriodActive: promotionalPriceOf(ad) !== undefined,
    promotionalPeriod: promotion && periodView(promotion),
    customValues: valueViews(bank, market.fields, ad.customValues),
    adAddresses: ad.addresses,
    lastAuthorizationComments: manages ? ad.authorizationNotes : undefined,
    questionsEnabled: true,
    questions: market
      .questionsOn(ad)
      .filter(({ answer, asker }) => answer || manages || asker === member)
      .map(questionView),
    ...(product && {
      unlimitedStock: product.stock === null,
      allowDecimal: product.allowsDecimal,
      stockQuantity: product.stock?.toPlainString(),
      minAllowedInCart: product.minInCart?.toPlainString(),
      maxAllowedInCart: product.maxInCart?.toPlainString(),
      deliveryMethods: product.deliveries.map((delivery) => deliveryView(bank, delivery)),
      productNumber: product.number,
    }),
  };
}
