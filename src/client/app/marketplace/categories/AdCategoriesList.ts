/*
 * Shows the categories that its owner sets as items in tiles with a picture and a name, and
 * reports a tapped one to the owner. It doesn't know about levels: the owner decides which
 * categories come next, and fills the breadcrumb that stands above the tiles.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { onlyOpens } from '@/client/widgets/core/opens';
import { createBlock, createPart } from '@/client/widgets/core/parts';
import { createPicture } from '@/client/widgets/images/createPicture';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import { ImageSize } from '@/rest/files/ContentHelper';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';
import type { AdCategoriesBreadcrumb } from './AdCategoriesBreadcrumb';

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
    this.setRowClickHandler(onlyOpens(onTap));
    // The breadcrumb is created by the caller and becomes a sibling of the container, not one of
    // its rows. The container must already have a parent, as before() does nothing without one.
    this.container.before(breadcrumb.element);
  }
}

class AdCategoryRow extends AbstractWidget {
  constructor(category: AdCategory) {
    super();
    const name = formatter().formatName(category);
    // The picture gets the initial of the name along with the image.
    const picture = createPicture(
      { image: category.image, text: formatter().formatInitialOfText(name), size: ImageSize.MEDIUM },
      'listPicture',
    );
    const title = createPart('rowTitle infoBoxLabelNormalLeft', name);
    this.initWidget(
      createBlock(
        'rowContent contentRowSmall adCategoryRow',
        picture,
        createBlock('rowInfoLeft rowInfoLeft-middle', title),
      ),
    );
  }
}
