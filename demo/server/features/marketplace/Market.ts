import type { CustomField } from '@/rest/model/common/CustomField';
import type {
  AdInitialSearchTypeEnum,
  AdKind,
  AdStatusEnum,
  DeliveryMethodTypeEnum,
} from '@/rest/model/enums';
import type { Decimal } from '@/utils/Decimal';
import type { LedgerCurrency } from '../../bank/accounts';
import type { Values } from '../../bank/customFields';
import type { StoredContent } from '../../bank/FileStore';
import type { Member, MemberAddress } from '../../bank/Members';
import { traderOf } from '../../bank/rights';
import { found } from '../../http/refusals';

export interface Category {
  readonly id: string;
  readonly internalName: string;
  readonly name: string;
  readonly image?: StoredContent;
  readonly parent?: Category;
}

export interface Period {
  readonly begin: Date;
  readonly end: Date;
}

/** How a seller's products reach the buyer. */
export interface Delivery {
  readonly id: string;
  readonly name: string;
  readonly description: string;
  readonly type: DeliveryMethodTypeEnum;
  /** Null when the seller names the price for each order. */
  readonly charge: Decimal | null;
  readonly currency: LedgerCurrency;
  readonly minDays?: number;
  readonly maxDays?: number;
  /** Where the buyer picks the products up. */
  readonly address?: MemberAddress;
}

/** What a product has beyond a simple advertisement. */
export interface Product {
  readonly number: string;
  /** Null when the product never runs out. */
  stock: Decimal | null;
  readonly allowsDecimal: boolean;
  readonly minInCart?: Decimal;
  readonly maxInCart?: Decimal;
  deliveries: readonly Delivery[];
}

export interface Ad {
  readonly id: string;
  readonly owner: Member;
  readonly created: Date;
  readonly product?: Product;
  readonly favoriteOf: Set<Member>;
  version: number;
  /**
   * An "active" advertisement counts as scheduled before its publication period, and as expired after it: see
   * `statusOf`.
   */
  state: 'active' | 'hidden' | 'draft' | 'pending';
  name: string;
  description: string;
  categories: readonly Category[];
  currency: LedgerCurrency;
  price?: Decimal;
  promotion?: Period & { readonly price: Decimal };
  publication: Period;
  addresses: readonly MemberAddress[];
  images: StoredContent[];
  customValues: Values;
  authorizationNotes?: string;
}

export interface ProductAd extends Ad {
  readonly product: Product;
  price: Decimal;
}

export interface Question {
  readonly id: string;
  readonly ad: Ad;
  readonly asker: Member;
  readonly text: string;
  readonly date: Date;
  answer?: { readonly text: string; readonly date: Date };
}

/** The town's advertisements, and how the administration set up the market. */
export class Market {
  readonly ads = new Set<Ad>();
  readonly questions = new Set<Question>();
  /** Each category is followed by its subcategories. */
  readonly categories: Category[] = [];
  readonly fields: CustomField[] = [];
  /** The members whose advertisements are published only after the administration has authorized them. */
  readonly supervised = new Set<Member>();
  initialSearch: AdInitialSearchTypeEnum = 'categories';
  maxCategories = 2;

  /** Finds an advertisement by its id, product number or name. Throws a 404 when there is none. */
  get(key: string): Ad {
    return found(
      [...this.ads].find(({ id, product, name }) => [id, product?.number, name].includes(key)),
      'Advertisement',
    );
  }

  /** The newest first. */
  questionsOn(ad: Ad): Question[] {
    return [...this.questions].filter((question) => question.ad === ad).reverse();
  }

  getProduct(key: string): ProductAd {
    const ad = this.get(key);
    return found(isProduct(ad) ? ad : undefined, 'Advertisement');
  }
}

export function isProduct(ad: Ad): ad is ProductAd {
  return ad.product !== undefined && ad.price !== undefined;
}

export function kindOf({ product }: Ad): AdKind {
  return product ? 'webshop' : 'simple';
}

export function statusOf({ state, publication }: Ad): AdStatusEnum {
  const now = new Date();
  if (state !== 'active') return state;
  if (now < publication.begin) return 'scheduled';
  return now > publication.end ? 'expired' : 'active';
}

/** The promotional price, if its period is now. */
export function promotionalPriceOf({ promotion }: Ad): Decimal | undefined {
  const now = new Date();
  return promotion && promotion.begin <= now && now <= promotion.end ? promotion.price : undefined;
}

/** The price today, promotional or not. */
export function priceOf<A extends Ad>(ad: A): Decimal | A['price'] {
  return promotionalPriceOf(ad) ?? ad.price;
}

/** Whether the buyer may buy the product, no matter if it is in stock. */
export function isOnSaleFor(ad: Ad, buyer: Member): boolean {
  return (
    isProduct(ad) &&
    statusOf(ad) === 'active' &&
    buyer.role !== 'administrator' &&
    traderOf(buyer) !== ad.owner
  );
}

export function isInCategory({ categories }: Ad, wanted: Category): boolean {
  const isUnder = (category?: Category): boolean =>
    category !== undefined && (category === wanted || isUnder(category.parent));
  return categories.some(isUnder);
}
