/*
 * Shows interests as rows, each of which opens the page for editing with the id of its interest.
 * The list creates one row object for an interest through its row resolver, and the row puts
 * together the texts.
 */
import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { message } from '@/client/utils/text/TranslationHelper';
import { opens } from '@/client/widgets/core/opens';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { SimpleList } from '@/client/widgets/lists/SimpleList';
import type { AdInterest } from '@/rest/model/marketplace/AdInterest';

export class AdInterestsSimpleList extends SimpleList<AdInterest> {
  constructor(interests: readonly AdInterest[]) {
    super();
    this.setPressedStyle();
    this.setRowResolver((interest) => new AdInterestRow(interest));
    this.setRowClickHandler(opens('EDIT_AD_INTEREST', ({ id }) => ({ id })));
    this.setItems(interests);
  }
}

/**
 * Keywords "oak" and "table" give one line, the label followed by "oak, table". Without keywords
 * or a category the entry is falsy, so no label stands there without a value.
 */
class AdInterestRow extends ListRow {
  constructor({ name, adUser, keywords = [], category }: AdInterest) {
    super({
      picture: { icon: Icon.STAR_OUTLINE },
      title: name,
      sub: adUser && formatter().formatDisplayName(adUser),
      lines: [
        keywords.length > 0 && `${message('MARKETPLACE.keywords')}: ${keywords.join(', ')}`,
        category && `${message('MARKETPLACE.category')}: ${formatter().formatCategoryPath(category)}`,
      ],
    });
  }
}
