import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { shell } from '@/client/utils/shell';
import { QueryDataList } from '@/client/widgets/lists/QueryDataList';
import type { Call } from '@/rest/ask';
import type { Reference, ReferenceQuery } from '@/rest/model/messaging/Reference';
import { ReferenceRow } from './ReferenceRow';

export type UserRatingQuery = ReferenceQuery & { user: string };

/** Base of the lists of references and of payment feedbacks. */
export abstract class RatingDataList extends QueryDataList<UserRatingQuery, Reference> {
  constructor(
    search: Call<UserRatingQuery, readonly Reference[]>,
    query: UserRatingQuery,
    details: MobilePageAnchor,
  ) {
    super({
      search,
      query,
      createRow: (rating) => new ReferenceRow(rating),
      onTap: ({ id }) => shell().navigation.open(details, Parameters.ofIds(id)),
    });
    this.setDependentStyle('smallSpace');
  }
}
