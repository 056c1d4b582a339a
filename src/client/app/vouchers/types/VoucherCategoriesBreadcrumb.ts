/*
 * Shows the path from the main category to a chosen one and calls `onMain` to return to the start.
 */
import { message } from '@/client/utils/text/TranslationHelper';
import { Breadcrumb } from '@/client/widgets/display/Breadcrumb';

export class VoucherCategoriesBreadcrumb extends Breadcrumb {
  constructor(onMain: () => void) {
    super(message('VOUCHERS.mainCategory'), message('VOUCHERS.browseCategories'), onMain);
  }
}
