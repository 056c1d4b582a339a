/*
 * Keeps all voucher types that the server offers and shows a selection of them. Choosing a
 * category or entering keywords filters the complete list anew, so a selection never narrows the
 * previous one. The list also derives the categories to offer, which the page shows in a list of
 * their own.
 */
import { Icon } from '@/client/model/Icon';
import { getVoucherTitle } from '@/client/utils/compatibility/vouchers';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { message } from '@/client/utils/text/TranslationHelper';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { VoucherCategory, VoucherType } from '@/rest/model/vouchers/Voucher';
import type { DataForBuy } from '@/rest/model/vouchers/voucherData';
import { matchScore, stripAccents } from '@/utils/MobileUtils';

class VoucherTypeRow extends ListRow {
  constructor(type: VoucherType) {
    super({
      picture: { image: type.image, icon: Icon.QR },
      title: getVoucherTitle(type),
      sub: type.voucherDescription,
    });
  }
}

/** The types that can be bought or sent: all, those of a category, or those that keywords find. */
export class VoucherTypeList extends SimpleList<VoucherType> {
  /** Types without a category are listed in an additional last category, which has no id. */
  readonly categories: readonly VoucherCategory[];
  /**
   * Stays complete while the displayed items change. The list is empty of items until `setItems`
   * is called.
   */
  readonly allTypes: readonly VoucherType[];

  constructor({ types = [], categories = [] }: DataForBuy) {
    super();
    // If 2 categories come with 5 types, one of them without a category, 3 categories result.
    // Without any categories from the server no additional one is made, so `categories` stays
    // empty and the page shows the types directly.
    const needsOther = categories.length > 0 && types.some(({ category }) => !category);
    this.categories = needsOther ? [...categories, { name: message('VOUCHERS.other') }] : categories;
    this.allTypes = types;
    this.setPressedStyle();
    this.setRowResolver((type) => new VoucherTypeRow(type));
  }

  /**
   * A type without a category matches only a chosen category without an id, which is the
   * additional one.
   */
  showCategory(chosen: VoucherCategory): void {
    this.setItems(
      this.allTypes.filter(({ category }) =>
        category ? EntityHelper.areSame(category, chosen) : !chosen.id,
      ),
    );
  }

  showMatches(keywords: string): void {
    const wanted = stripAccents(keywords);
    const scored = this.allTypes.map((type) => {
      const texts = [getVoucherTitle(type), type.name, type.voucherDescription, type.category?.name];
      return { type, score: matchScore(wanted, texts) };
    });
    // A lower positive score ranks higher, and 0 means no match: scores of 0, 3 and 1 give the
    // types with 1 and 3, in this order. Equal scores keep the order of the server, because the
    // sort is stable.
    const hits = scored.filter(({ score }) => score > 0).sort((one, other) => one.score - other.score);
    this.setItems(hits.map(({ type }) => type));
  }
}
