/*
 * Draws a category as a row with its picture beside its name. The row is built once in the
 * constructor and has no handlers, so taps are up to whatever contains it.
 */
import { formatter } from '@/client/utils/format/MobileFormatter';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { createBlock, createPart } from '@/client/widgets/core/parts';
import { createPicture } from '@/client/widgets/images/createPicture';
import { ImageSize } from '@/rest/files/ContentHelper';
import type { AdCategory } from '@/rest/model/marketplace/AdCategory';

export class AdCategoryRow extends AbstractWidget {
  constructor(category: AdCategory) {
    super();
    // Formatted once, so that the title and the initial in the picture come from the same text.
    const name = formatter().formatName(category);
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
