/*
 * Registers the routes that fill the form of an advertisement, store what is sent back and manage
 * its pictures. Each handler first settles whom the request acts for or whether the advertisement
 * may be seen or edited. `editView` turns an advertisement into names, ids and strings, and
 * `readAd` turns such data back into objects of the bank and the market. The edit form hands out a
 * version, which `updateAd` compares with the current one before it changes anything.
 */
import { ImagesApi } from '@/rest/api/common/ImagesApi';
import { MarketplaceApi } from '@/rest/api/marketplace/MarketplaceApi';
import type { DatePeriod } from '@/rest/model/json/ranges';
import type { AdDataForEdit, AdEdit } from '@/rest/model/marketplace/AdData';
import { Decimal } from '@/utils/Decimal';
import type { Bank } from '../../bank/Bank';
import type { Values } from '../../bank/customFields';
import { binaryValuesView, checkValues } from '../../bank/customFields';
import { daysAgo, inDays, iso, toDate } from '../../bank/dates';
import type { Member } from '../../bank/Members';
import { getByKey } from '../../bank/search';
import { currencyView } from '../../bank/views';
import type { Feature } from '../../Feature';
import { expectVersion, permit, unprocessable } from '../../http/refusals';
import { Validation } from '../../http/Validation';
import { Albums, addToAlbum, adoptImages, reorderAlbum } from '../media/albums';
import { tellInterested } from './interests';
import type { Ad, Period } from './Market';
import { Market, statusOf } from './Market';
import { getAdFor, getVisibleAd, mayTrade } from './rights';
import { categoryTree, periodView } from './views';

const MAX_IMAGES = 4;

/** Making and changing advertisements. */
export const editing: Feature = (bank, routes) => {
  const market = bank.use(Market);
  bank.use(Albums).sources.push(() => market.ads);

  // The first picture seen at the last count. An entry of undefined means "seen without pictures",
  // which is why `versionOf` asks `has` before `get`.
  const mainImages = new WeakMap<Ad, string | undefined>();
  /** A different first picture counts as a change of the advertisement, so it increases the version. */
  const versionOf = (ad: Ad) => {
    // The first call for an advertisement only records its picture. Later, at version 3, a new
    // first picture gives 4, and asking again still gives 4.
    if (mainImages.has(ad) && mainImages.get(ad) !== ad.images[0]?.id) ad.version += 1;
    mainImages.set(ad, ad.images[0]?.id);
    return ad.version;
  };

  routes.on(MarketplaceApi.getAdDataForNew, ({ user, basedOnId }, context) => {
    // Only categories, currency, addresses and period are carried over from the model, not its
    // name, price or texts.
    const model = basedOnId ? editView(getAdFor(context, basedOnId, 'canRemove')) : {};
    const {
      categories,
      currency,
      addresses,
      publicationPeriod = periodView({ begin: daysAgo(0, 0), end: inDays(90, 23, 59) }),
    } = model;
    return {
      ...formData(bank, context.actFor(user)),
      advertisement: { categories, currency, addresses, publicationPeriod },
    };
  });

  routes.on(MarketplaceApi.getAdDataForEdit, ({ ad: key }, context) => {
    const ad = getAdFor(context, key, 'canEdit');
    return {
      ...formData(bank, ad.owner),
      advertisement: { ...editView(ad), version: versionOf(ad) },
      status: statusOf(ad),
      creationDate: iso(ad.created),
      binaryValues: binaryValuesView(bank, market.fields, ad.customValues),
      images: bank.isOlderThan('4.17') ? undefined : ad.images.map(({ view }) => view),
    };
  });

  routes.on(MarketplaceApi.createAd, ({ user, adNew }, context) => {
    const owner = context.actFor(user);
    permit(mayTrade(owner));
    const imageIds = adNew.images ?? [];
    // Four pictures pass and five are refused, before anything is stored.
    if (imageIds.length > MAX_IMAGES) throw unprocessable('maxItems', { maxItems: MAX_IMAGES });
    // Only an explicit false makes a draft; a missing value submits the advertisement. Owners who
    // are not supervised skip both states.
    const awaiting = adNew.submitForAuthorization === false ? 'draft' : 'pending';
    // `readAd` is spread first, so invalid data is refused before an id is taken or pictures are
    // adopted.
    const ad: Ad = {
      ...readAd(bank, owner, adNew),
      id: bank.nextId(),
      owner,
      created: new Date(),
      version: 0,
      state: market.supervised.has(owner) ? awaiting : 'active',
      images: adoptImages(context, imageIds, owner),
      favoriteOf: new Set(),
    };
    market.ads.add(ad);
    tellInterested(bank, ad);
    return ad.id;
  });

  routes.on(MarketplaceApi.updateAd, ({ ad: key, adEdit }, context) => {
    const ad = getAdFor(context, key, 'canEdit');
    // Going through `versionOf` counts a first picture that was changed after the form was opened.
    expectVersion(adEdit.version, versionOf(ad));
    // If `readAd` throws, the advertisement is untouched. Otherwise its undefined values are
    // copied too, so leaving out the price or promotion removes it.
    Object.assign(ad, readAd(bank, ad.owner, adEdit, ad.customValues), { version: ad.version + 1 });
    // Publishes a draft or pending advertisement whose owner is not supervised, but keeps a hidden
    // one hidden.
    if (!market.supervised.has(ad.owner) && ad.state !== 'hidden') ad.state = 'active';
  });

  routes.on(ImagesApi.listAdImages, ({ ad }, context) =>
    getVisibleAd(context, ad).images.map(({ view }) => view),
  );
  routes.on(ImagesApi.reorderAdImages, ({ ad: key, ids }, context) => {
    const ad = getAdFor(context, key, 'canEdit');
    reorderAlbum(ad, ids);
    // Called for its effect alone. Without it, moving another picture to the front and back again
    // would go uncounted.
    versionOf(ad);
  });
  routes.raw('POST /marketplace/{ad}/images', ({ ad: key }, context) => {
    const ad = getAdFor(context, key, 'canEdit');
    return addToAlbum(context, ad, ad.owner, MAX_IMAGES);
  });
};

/**
 * Addresses and authorization follow the owner, who may not be the user filling in the form. The
 * name of the last property depends on the bank's version.
 */
function formData(bank: Bank, owner: Member): AdDataForEdit {
  const market = bank.use(Market);
  return {
    categories: categoryTree(bank),
    maxCategoriesPerAd: market.maxCategories,
    currencies: bank.ledger.currencies.map(currencyView),
    customFields: market.fields,
    addresses: owner.addresses,
    maxImages: MAX_IMAGES,
    requiresAuthorization: market.supervised.has(owner),
    [bank.isOlderThan('4.17') ? 'canCreateNew' : 'canCreate']: true,
  };
}

function editView(ad: Ad): AdEdit {
  return {
    name: ad.name,
    description: ad.description,
    categories: ad.categories.map(({ internalName }) => internalName),
    price: ad.price?.toPlainString(),
    currency: ad.currency.internalName,
    promotionalPrice: ad.promotion?.price.toPlainString(),
    promotionalPeriod: ad.promotion && periodView(ad.promotion),
    publicationPeriod: periodView(ad.publication),
    customValues: ad.customValues,
    addresses: ad.addresses.map(({ id }) => id),
  };
}

/** Reads a sent advertisement. Throws a single refusal with all errors. */
function readAd(bank: Bank, owner: Member, sent: AdEdit, formerValues?: Values) {
  const market = bank.use(Market);
  const validation = new Validation();
  const name = validation.required('name', 'Title', sent.name);
  const categories = (sent.categories ?? []).map((key) => getByKey(market.categories, key, 'AdCategory'));
  validation
    .check(categories.length > 0, 'categories', 'Category is required.')
    .check(
      categories.length <= market.maxCategories,
      'categories',
      `Choose at most ${market.maxCategories} categories.`,
    );
  const price = sent.price == null ? undefined : validation.amount('price', sent.price);
  const publication = readPeriod(
    validation,
    'publicationPeriod',
    'Publication period',
    sent.publicationPeriod,
  );
  const lowerPrice =
    sent.promotionalPrice == null ? undefined : validation.amount('promotionalPrice', sent.promotionalPrice);
  if (lowerPrice) {
    // Without a price it compares with zero, so a promotion needs a regular price. 28.00 against
    // 35.00 passes; equal prices fail.
    validation.check(
      lowerPrice.compareTo(price ?? Decimal.ZERO) < 0,
      'promotionalPrice',
      'The promotional price must be lower than the price.',
    );
  }
  // Some checks run while this object is built, so `done` must come after it. The promotional
  // period is only read when there is a promotional price, and address ids that the owner doesn't
  // have are dropped silently.
  const read = {
    name,
    categories,
    price,
    publication,
    promotion: lowerPrice && {
      price: lowerPrice,
      ...readPeriod(validation, 'promotionalPeriod', 'Promotional period', sent.promotionalPeriod),
    },
    description: validation.required('description', 'Description', sent.description),
    currency: getByKey(bank.ledger.currencies, sent.currency ?? 'eur', 'Currency'),
    addresses: owner.addresses.filter(({ id }) => sent.addresses?.includes(id)),
    customValues: checkValues(bank, market.fields, sent.customValues, validation, formerValues),
  };
  validation.done();
  return read;
}

function readPeriod(
  validation: Validation,
  property: string,
  label: string,
  sent: DatePeriod | null | undefined,
): Period {
  const [begin, end] = [sent?.begin, sent?.end].map((date) => (date ? toDate(date) : undefined));
  validation.check(Boolean(begin && end), property, `${label} is required.`);
  // Equal dates are accepted. With a date missing, only the error above is reported.
  if (begin && end) validation.check(begin <= end, property, `${label} ends before it begins.`);
  // The current time merely satisfies the type: a missing date has already failed a check, and
  // `done` throws before `readAd` returns the period.
  return { begin: begin ?? new Date(), end: end ?? new Date() };
}
