/*
 * Turns the market's objects into the shapes that the API sends. Prices become plain strings and
 * dates go through iso, while missing values stay undefined. The views build on each other: a
 * question contains the basic view of its ad, which contains its period and owner. Categories can
 * be sent with their ancestors or as a tree of descendants.
 */
import type { DatePeriod, TimeInterval } from '@/rest/model/json/ranges';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';
import type { AdDeliveryMethod, AdQuestion, BasicAd } from '@/rest/model/marketplace/Advertisement';
import type { Bank } from '../../bank/Bank';
import { iso } from '../../bank/dates';
import { userView } from '../../bank/views';
import {
  type Ad,
  type Category,
  type Delivery,
  Market,
  type Period,
  promotionalPriceOf,
  type Question,
} from './Market';

/** An advertisement as other entities refer to it. */
export function basicAdView(ad: Ad): BasicAd {
  return {
    id: ad.id,
    name: ad.name,
    description: ad.description,
    image: ad.images[0]?.view,
    publicationPeriod: periodView(ad.publication),
    price: ad.price?.toPlainString(),
    promotionalPrice: promotionalPriceOf(ad)?.toPlainString(),
    user: userView(ad.owner),
  };
}

export function periodView({ begin, end }: Period): DatePeriod {
  return { begin: iso(begin), end: iso(end) };
}

/**
 * Just undefined means no time is given: 0 becomes an amount of 0 days.
 */
export function daysView(amount: number | undefined): TimeInterval | undefined {
  return amount === undefined ? undefined : { amount, field: 'days' };
}

export function deliveryView(bank: Bank, delivery: Delivery): AdDeliveryMethod {
  const { id, name, description, type, charge, minDays, maxDays, address } = delivery;
  // A charge of null means negotiated, without an amount. A charge of zero is still a Decimal
  // object and therefore truthy, so it is sent as fixed.
  return {
    id,
    name,
    description,
    address,
    deliveryType: type,
    chargeType: charge ? 'fixed' : 'negotiated',
    chargeAmount: charge?.toPlainString(),
    minDeliveryTime: daysView(minDays),
    [bank.isOlderThan('4.13') ? 'deliveryTime' : 'maxDeliveryTime']: daysView(maxDays),
  };
}

/** A category with all categories above it. */
export function categoryView({ id, internalName, name, parent }: Category): AdCategory {
  // Climbs until a category has no parent, so the parents must not form a loop.
  return { id, internalName, name, parent: parent && categoryView(parent) };
}

export function categoryTree(bank: Bank, under?: Category): AdCategory[] {
  // Without under this finds the top categories, whose parent is undefined. Each call then
  // collects the children of one category, and a category without any gets an empty list, which
  // ends the recursion.
  return bank
    .use(Market)
    .categories.filter(({ parent }) => parent === under)
    .map((category) => {
      const { id, internalName, name, image } = category;
      return { id, internalName, name, image: image?.view, children: categoryTree(bank, category) };
    });
}

export function questionView({ id, ad, asker, text, date, answer }: Question): AdQuestion {
  // An open question has neither answer nor answerDate.
  return {
    id,
    advertisement: basicAdView(ad),
    user: userView(asker),
    question: text,
    questionDate: iso(date),
    answer: answer?.text,
    answerDate: answer && iso(answer.date),
  };
}
