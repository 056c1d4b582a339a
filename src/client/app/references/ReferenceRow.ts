/*
 * Shows one rating as a list row: the related user's picture and name, the day, the comments, and
 * stars if there is a level. Without a picture of the user, `Icon.NO_IMAGE` is the fallback.
 */
import { Icon } from '@/client/model/Icon';
import { formatDay } from '@/client/utils/format/serverDates';
import { StarsRating } from '@/client/widgets/display/stars/StarsRating';
import { pictureOf } from '@/client/widgets/images/createPicture';
import { ListRow } from '@/client/widgets/lists/ListRow';
import type { Reference } from '@/rest/model/messaging/Reference';

/** A reference or a payment feedback in a list. */
export class ReferenceRow extends ListRow {
  constructor(rating: Reference) {
    super({
      picture: pictureOf(rating.relatedUser, Icon.NO_IMAGE),
      title: rating.relatedUser?.display,
      sub: formatDay(rating.date),
      description: rating.comments,
      figure: rating.level && new StarsRating(rating.level),
    });
    this.addStyleName('referenceRow');
  }
}
