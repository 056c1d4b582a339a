/*
 * Fills a bank's market with its sample data: categories, one custom field, ads, products with
 * deliveries, and questions. The order of the steps matters, because ads look up their category by
 * key, and the later lines look up ads by name. createAd builds the part that plain offers and
 * products have in common, and addProducts then adds the product details. Dates are counted in
 * days from the present, so the sample periods move along with it.
 */
import { Decimal } from '@/utils/Decimal';
import type { Bank } from '../../bank/Bank';
import { defineField } from '../../bank/customFields';
import { daysAgo, inDays } from '../../bank/dates';
import { findByKey, getByKey } from '../../bank/search';
import { CATEGORIES, DELIVERIES, OFFERS, type Offer, PRODUCTS, QUESTIONS, TRAP } from './catalogue';
import { drawGoods } from './drawGoods';
import { type Ad, type Delivery, Market } from './Market';

const toDecimal = (text?: string) => (text ? Decimal.parse(text) : undefined);

export function fillMarket(bank: Bank): void {
  const market = bank.use(Market);
  for (const [internalName, name, goods, parent] of CATEGORIES) {
    const image = bank.images.add(`${internalName}.svg`, drawGoods(name, goods));
    // The parent is looked up among the categories pushed so far, so CATEGORIES has to list a
    // parent before its children.
    market.categories.push({
      id: bank.nextId(),
      internalName,
      name,
      image,
      parent: findByKey(market.categories, parent),
    });
  }
  market.fields.push(
    defineField(bank, 'condition', 'Condition', 'singleSelection', { choices: { new: 'New', used: 'Used' } }),
  );

  // TRAP goes last, so the ages of the other offers, index + 1, are the same with or without it.
  const offers = bank.settings.hasTroublemakers ? [...OFFERS, TRAP] : OFFERS;
  for (const [index, offer] of offers.entries()) market.ads.add(createAd(bank, offer, index + 1));
  addProducts(bank);

  market.supervised.add(bank.members.get('ben'));
  market.get('Fences and shelves mended').authorizationNotes = 'Thank you for naming your price.';
  market.get('Folk guitar').state = 'hidden';
  market.get('Two garden chairs').publication = { begin: daysAgo(100, 0), end: daysAgo(10, 23, 59) };
  for (const name of ['Oak kitchen chair', 'Reading lamp', 'City bicycle, three gears'])
    market.get(name).customValues = { condition: 'used' };
  for (const name of ['Honey from the mill', 'Vegetable box'])
    market.get(name).favoriteOf.add(bank.members.get('demo'));
  for (const [index, [ad, asker, text, answer]] of QUESTIONS.entries()) {
    // Yesterday, each question 1 hour and 7 minutes after the one before: 9:00, 10:07, 11:14. An
    // answer gets the date of its question.
    const date = daysAgo(1, 9 + index, 7 * index);
    market.questions.add({
      id: bank.nextId(),
      ad: market.get(ad),
      asker: bank.members.get(asker),
      text,
      date,
      answer: answer ? { text: answer, date } : undefined,
    });
  }
}

function addProducts(bank: Bank): void {
  const deliveries = new Map<string, Delivery[]>();
  for (const [index, [owner, name, category, goods, price, description, supply]] of PRODUCTS.entries()) {
    const ad = createAd(bank, [owner, name, category, goods, price, description], 2 * index + 2);
    const key = `${owner} ${ad.currency.internalName}`;
    // Products with the same owner and currency share one list of deliveries, and so the same
    // delivery ids.
    if (!deliveries.has(key)) deliveries.set(key, createDeliveries(bank, key, ad));
    // Without a stock text the stock is null, which adView reports as unlimited.
    const product = {
      number: `P-${101 + index}`,
      stock: toDecimal(supply.stock) ?? null,
      allowsDecimal: supply.allowsDecimal ?? false,
      minInCart: toDecimal(supply.min),
      maxInCart: toDecimal(supply.max),
      deliveries: deliveries.get(key) ?? [],
    };
    bank.use(Market).ads.add({ ...ad, product });
  }
}

function createDeliveries(bank: Bank, key: string, { owner, currency }: Ad): Delivery[] {
  return (DELIVERIES[key] ?? []).map((terms) => ({
    ...terms,
    id: bank.nextId(),
    charge: toDecimal(terms.charge) ?? null,
    currency,
    address: terms.type === 'pickup' ? owner.addresses[0] : undefined,
  }));
}

function createAd(bank: Bank, [login, name, category, goods, prices, description]: Offer, age: number): Ad {
  const owner = bank.members.get(login);
  // '20>15' gives a price of 20 and a promotional price of 15, and '3h' a price of 3 in the hours
  // currency. Without a '>' there is no second part, so lowerPrice is undefined and the ad gets no
  // promotion.
  const [price, lowerPrice] = prices.replace('h', '').split('>').map(toDecimal);
  const created = daysAgo(age, 8);
  // Ages 1, 4, 7 and so on get three pictures, the others one.
  const scales = age % 3 === 1 ? [1.4, 1.8, 1] : [1.4];
  return {
    id: bank.nextId(),
    owner,
    created,
    version: 0,
    state: 'active',
    name,
    description,
    categories: [getByKey(bank.use(Market).categories, category, 'AdCategory')],
    currency: getByKey(bank.ledger.currencies, prices.endsWith('h') ? 'hours' : 'eur', 'Currency'),
    price,
    promotion: lowerPrice && { price: lowerPrice, begin: created, end: inDays(14, 23, 59) },
    publication: { begin: created, end: inDays(90 - age, 23, 59) },
    addresses: owner.addresses.slice(0, 1),
    images: goods
      ? scales.map((scale) => bank.images.add(`${goods}.svg`, drawGoods(name + scale, goods, scale), owner))
      : [],
    customValues: {},
    favoriteOf: new Set(),
  };
}
