/*
 * Shows voucher categories as tiles with an image or text and a name. The list only sets up its
 * look and how rows are made; its items and the click handler come from the page that uses it.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { VoucherCategory } from '@/rest/model/vouchers/Voucher';

class VoucherCategoryRow extends ListRow {
  constructor({ image, name }: VoucherCategory) {
    // The initial of the name is passed along with the image, which a category may lack.
    super({ picture: { image, text: formatter().formatInitialOfText(name) }, title: name });
    this.addStyleName('contentRowSmall', 'voucherCategoryRow');
  }
}

export class VoucherCategoriesList extends SimpleList<VoucherCategory> {
  constructor() {
    super();
    this.setTitle(message('VOUCHERS.browseCategories'));
    this.setTiled();
    this.setRowResolver((category) => new VoucherCategoryRow(category));
  }
}
