/*
 * Turns a rating into a fixed row of `StarImage` widgets, rounded down to half stars. The same
 * rounded value, with the label for the count if there is one, becomes the text for screen
 * readers.
 */
import type { TranslationKey } from '@/client/utils/text/MobileKeys';
import { lookUp } from '@/client/utils/text/TranslationHelper';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import type { ReferenceLevelEnum } from '@/rest/model/enums';
import { StarImage } from './StarImage';

/** The number of ratings behind the stars, and the keys of the texts for none, one and several. */
export interface RatingCount {
  readonly count: number;
  readonly none: TranslationKey;
  readonly one: TranslationKey;
  readonly many: TranslationKey;
}

const STARS = 5;

const RATINGS: Readonly<Record<ReferenceLevelEnum, number>> = {
  veryGood: 5,
  good: 4,
  neutral: 3,
  bad: 2,
  veryBad: 1,
};

/** A rating from 0 to 5, or a reference level, in stars. */
export class StarsRating extends AbstractWidget {
  constructor(rating: number | ReferenceLevelEnum | null, ratings?: RatingCount) {
    super();
    const stars = typeof rating === 'string' ? RATINGS[rating] : (rating ?? 0);
    const full = Math.trunc(stars);
    // Rounding goes down: 3.3 gives three full stars and no half, 4.99 gives four and a half.
    const half = stars - full >= 0.5 ? 1 : 0;
    const panel = element('div');
    for (let star = 0; star < STARS; star++) {
      // For 2.5, stars 0 and 1 are full, star 2 is below 2 + 1 and so half, and the others are
      // empty.
      const shape = star < full ? 'FULL' : star < full + half ? 'HALF' : 'EMPTY';
      panel.append(new StarImage(shape).element);
    }
    let description = `${full + half / 2} / ${STARS}`;
    if (ratings) {
      const label = getLabel(ratings);
      panel.append(element('span', 'ratingLabel', label));
      description += `, ${label}`;
    }
    // As an image, the panel is read by its `aria-label` alone, so the description has to repeat
    // the visible count label.
    panel.setAttribute('role', 'img');
    panel.setAttribute('aria-label', description);
    this.initWidget(panel);
  }
}

function getLabel({ count, none, one, many }: RatingCount): string {
  return lookUp(count === 0 ? none : count === 1 ? one : many, [count]);
}
