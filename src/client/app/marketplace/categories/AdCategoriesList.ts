import { message } from '@/client/utils/text/TranslationHelper';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';
import type { AdCategoriesBreadcrumb } from './AdCategoriesBreadcrumb';
import { AdCategoryRow } from './AdCategoryRow';

/** The categories of one level, as tiles. */
export class AdCategoriesList extends SimpleList<AdCategory> {
  constructor(onTap: (category: AdCategory) => void, breadcrumb: AdCategoriesBreadcrumb) {
    super();
    this.addStyleName('adCategories');
    this.setDependentStyle('smallSpace');
    this.setTitleWithStyle(message('MARKETPLACE.browseCategories'), 'infoBoxLabelMediumCenter');
    this.setTiled();
    this.setPressedStyle();
    this.setRowResolver((category) => new AdCategoryRow(category));
    this.setRowClickHandler(onTap);
    this.container.before(breadcrumb.element);
  }
}
