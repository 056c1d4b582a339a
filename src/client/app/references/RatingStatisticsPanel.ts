/*
 * Shows a heading with an icon, the average score as a number and as stars, and the number of
 * ratings. The constructor only creates an empty box, and `update` fills it. The caller therefore
 * has to load the statistics first, and can call `update` again whenever the direction or the
 * figures change.
 */
import type { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { glyph } from '@/client/widgets/core/glyph';
import { createBlock } from '@/client/widgets/core/parts';
import { StarsRating } from '@/client/widgets/display/stars/StarsRating';
import type { ReferenceDirectionEnum } from '@/rest/model/enums';
import { JsonHelper } from '@/rest/model/json/JsonHelper';
import type { ReferenceStatistics } from '@/rest/model/messaging/Reference';
import { ReferenceDirectionEnumTranslationHandler, type ReferenceDirectionEnumUsage } from './referenceTexts';

/** The average score and the number of the ratings that a user has given, or of those that they have received. */
export class RatingStatisticsPanel extends AbstractWidget {
  constructor(
    private readonly usage: ReferenceDirectionEnumUsage,
    private readonly icon: Icon,
  ) {
    super();
    this.initWidget(element('div', 'ratingStats listWrapper'));
  }

  update({ periods }: ReferenceStatistics, direction: ReferenceDirectionEnum | undefined): void {
    // Only the first period counts. If there is none, score and total both become 0, so the panel
    // shows a formatted zero and passes a count of 0 to the stars.
    const period = periods?.[0] ?? {};
    const score = JsonHelper.getDouble(period, 'score') ?? 0;
    const title = ReferenceDirectionEnumTranslationHandler.translate(this.usage, direction);
    const heading = element('h2');
    heading.append(glyph(this.icon), element('span', '', title ?? ''));
    const stars = new StarsRating(score, {
      count: period.total ?? 0,
      none: 'REFERENCES.ratingNone',
      one: 'REFERENCES.totalRating',
      many: 'REFERENCES.totalRatings',
    });
    const figure = element('div', 'score', formatter().formatOneDecimal(score));
    const overall = createBlock('overall spacedField-small', figure, stars);
    // Replaces the whole content, so that a repeated update doesn't add a second score below the
    // first.
    this.element.replaceChildren(
      createBlock('listContent listContent-bordered contentRow', heading, overall),
    );
  }
}
