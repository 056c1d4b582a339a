/*
 * Lets members save what they are looking for, and notifies them when an ad matches. The routes
 * and tellInterested share one map of interests through bank.use(Interests). What a client sends
 * passes through readInterest, which turns keys into the bank's own objects, and interestEditView
 * turns those back into keys for the form. Creating and updating both depend on readInterest
 * returning the complete set of editable fields.
 */
import { AdInterestsApi } from '@/rest/api/marketplace/AdInterestsApi';
import type { AdKind } from '@/rest/model/enums';
import type { AdInterest, AdInterestEdit } from '@/rest/model/marketplace/AdInterest';
import { Decimal } from '@/utils/Decimal';
import type { LedgerCurrency } from '../../bank/accounts';
import type { Bank } from '../../bank/Bank';
import type { Context } from '../../bank/Context';
import type { Member } from '../../bank/Members';
import { mayActFor } from '../../bank/rights';
import { findByKey, hasKeywords } from '../../bank/search';
import { currencyView, userView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { expectVersion, found, permit } from '../../http/refusals';
import { Validation } from '../../http/Validation';
import type { Ad, Category } from './Market';
import { isInCategory, kindOf, Market, statusOf } from './Market';
import { mayTrade } from './rights';
import { costsBetween } from './searching';
import { categoryTree, categoryView } from './views';

/**
 * A saved search. An optional field that is undefined sets no condition, and neither does an empty
 * list of keywords.
 */
interface Interest {
  readonly id: string;
  readonly owner: Member;
  /**
   * Starts at 0 and grows by 1 with each update. An update has to bring the current number, so
   * that it can't overwrite changes its sender hasn't seen.
   */
  version: number;
  name: string;
  keywords: readonly string[];
  kind?: AdKind;
  category?: Category;
  seller?: Member;
  /**
   * Matters just together with minPrice or maxPrice. See isWanted.
   */
  currency?: LedgerCurrency;
  minPrice?: Decimal;
  maxPrice?: Decimal;
}

export class Interests {
  readonly byId = new Map<string, Interest>();
}

export const interests: Feature = (bank, routes) => {
  const { byId } = bank.use(Interests);
  // The id, owner and version come after the spread, so they are set here and not by what was
  // sent.
  const add = (owner: Member, sent: AdInterestEdit) => {
    const interest = { ...readInterest(bank, sent), id: bank.nextId(), owner, version: 0 };
    byId.set(interest.id, interest);
    return interest.id;
  };
  // Returns the stored object itself, not a copy, so the update route can change it in place.
  const getOwn = (id: string, { member }: Context) => {
    const interest = found(byId.get(id), 'AdInterest');
    permit(mayActFor(member, interest.owner));
    return interest;
  };
  const choices = () => ({
    categories: categoryTree(bank),
    currencies: bank.ledger.currencies.map(currencyView),
  });

  const demo = bank.members.get('demo');
  // The samples take the same way as interests from clients, so their keys must exist in the bank
  // by now.
  add(demo, { name: 'Sheet music', keywords: ['piano', 'notes'], category: 'music' });
  add(demo, { name: "From Ben's workshop", user: 'ben', currency: 'eur', maxPrice: '50.00' });

  routes.on(AdInterestsApi.getUserAdInterestsListData, ({ user }, { managed }) => {
    const owner = managed(user);
    return {
      canCreate: mayTrade(owner),
      adInterests: [...byId.values()].filter((one) => one.owner === owner).map(interestView),
    };
  });
  routes.on(AdInterestsApi.getAdInterestDataForNew, () => ({ ...choices(), adInterest: {} }));
  routes.on(AdInterestsApi.getAdInterestDataForEdit, ({ id }, context) => ({
    ...choices(),
    adInterest: interestEditView(getOwn(id, context)),
  }));
  routes.on(AdInterestsApi.createAdInterest, ({ user, adInterestNew }, { managed }) => {
    permit(mayTrade(managed(user)));
    return add(managed(user), adInterestNew);
  });
  routes.on(AdInterestsApi.updateAdInterest, ({ id, adInterestEdit }, context) => {
    const interest = getOwn(id, context);
    expectVersion(adInterestEdit.version, interest.version);
    // readInterest returns each editable field, with undefined for those left out. Object.assign
    // copies undefined too, so a maxPrice that the member has removed is cleared and doesn't
    // linger. The id and owner aren't among the fields and stay as they are.
    Object.assign(interest, readInterest(bank, adInterestEdit), { version: interest.version + 1 });
  });
  routes.on(AdInterestsApi.deleteAdInterest, ({ id }, context) => void byId.delete(getOwn(id, context).id));
};

/** Notifies the members who have saved an interest that the advertisement matches. */
export function tellInterested(bank: Bank, ad: Ad): void {
  if (statusOf(ad) !== 'active') return;
  // Members get one notification for each matching interest, so two matching interests bring two.
  // Owners aren't told about their own ads.
  for (const interest of bank.use(Interests).byId.values()) {
    if (interest.owner === ad.owner || !isWanted(ad, interest)) continue;
    bank.notifications.send(interest.owner, {
      type: 'adInterestNotification',
      subject: `New for "${interest.name}"`,
      message: ad.name,
      entityType: 'marketplace',
      entityId: ad.id,
      relatedUser: ad.owner,
    });
  }
}

function isWanted(
  ad: Ad,
  { keywords, kind, category, seller, currency, minPrice, maxPrice }: Interest,
): boolean {
  // All conditions must hold, but one matching keyword is enough. Prices are compared within one
  // currency: an interest with a maxPrice of 50.00 in eur passes over an ad in hours, whatever it
  // costs. Without a price limit the currency isn't looked at.
  return (
    (keywords.length === 0 || keywords.some((word) => hasKeywords(word, ad.name, ad.description))) &&
    (!kind || kindOf(ad) === kind) &&
    (!category || isInCategory(ad, category)) &&
    (!seller || ad.owner === seller) &&
    (!(minPrice ?? maxPrice) ||
      (ad.currency === currency && costsBetween(ad, [minPrice ?? null, maxPrice ?? null])))
  );
}

function interestView({ id, name, keywords, category, seller }: Interest): AdInterest {
  return {
    id,
    name,
    keywords,
    category: category && categoryView(category),
    adUser: seller && userView(seller),
  };
}

function interestEditView({
  version,
  name,
  keywords,
  kind,
  category,
  seller,
  currency,
  minPrice,
  maxPrice,
}: Interest): AdInterestEdit {
  // The reverse of readInterest: the form can send these keys and price texts back unchanged.
  return {
    version,
    name,
    keywords,
    kind,
    category: category?.internalName,
    user: seller?.id,
    currency: currency?.internalName,
    minPrice: minPrice?.toPlainString(),
    maxPrice: maxPrice?.toPlainString(),
  };
}

function readInterest(bank: Bank, sent: AdInterestEdit) {
  const validation = new Validation();
  const name = validation.required('name', 'Name', sent.name);
  const [minPrice, maxPrice] = [sent.minPrice, sent.maxPrice].map((price) =>
    price == null ? undefined : Decimal.parse(String(price)),
  );
  // With one limit missing the range is open, so there is nothing to compare. Equal limits pass,
  // while 60 to 50 is refused.
  if (minPrice && maxPrice)
    validation.check(
      minPrice.compareTo(maxPrice) <= 0,
      'priceRange',
      'The price range ends before it begins.',
    );
  validation.done();
  return {
    name,
    minPrice,
    maxPrice,
    keywords: sent.keywords ?? [],
    kind: sent.kind ?? undefined,
    category: findByKey(bank.use(Market).categories, sent.category),
    seller: sent.user ? bank.members.get(sent.user) : undefined,
    currency: findByKey(bank.ledger.currencies, sent.currency),
  };
}
