/*
 * Lists ratings of one user, each as a row with picture, name, day, comments and stars. A subclass
 * hands in the search call, the query and the page to open, and everything else is the same for
 * all rating lists. A tap passes only the rating's `id` to that page, which has to load the rating
 * itself.
 */
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { formatDay } from '@/client/utils/format/serverDates';
import { opens } from '@/client/widgets/core/opens';
import { StarsRating } from '@/client/widgets/display/stars/StarsRating';
import { pictureOf } from '@/client/widgets/images/createPicture';
import { ListRow } from '@/client/widgets/lists/ListRow';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import type { Call, ResultPage } from '@/rest/ask';
import type { Reference, ReferenceQuery } from '@/rest/model/messaging/Reference';

/**
 * Makes `user` mandatory for a search. The search page fills in `self` if no user is named.
 */
export type UserRatingQuery = ReferenceQuery & { user: string };

/** Base of the lists of references and of payment feedbacks. */
export abstract class RatingDataList extends QueryDataList<UserRatingQuery, Reference> {
  constructor(
    search: Call<UserRatingQuery, ResultPage<Reference>>,
    query: UserRatingQuery,
    details: MobilePageAnchor,
  ) {
    super({
      search,
      query,
      createRow: (rating) => new ReferenceRow(rating),
      onTap: opens(details, ({ id }) => ({ id })),
    });
    this.setDependentStyle('smallSpace');
  }
}

/** A reference or a payment feedback in a list. */
class ReferenceRow extends ListRow {
  /**
   * A rating without a level gets no stars, and one without a related user has no title.
   */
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
