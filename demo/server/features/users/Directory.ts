import type { MapPreferenceEnum } from '@/rest/model/enums';
import type { UserQuery } from '@/rest/model/users/UserSearch';
import type { Member } from '../../bank/Members';
import { TOWN_CENTRE } from '../../town/people';

/** How the administration set up the search for users. */
export class Directory {
  /** Whether the menu lacks the search for users. If so, the server refuses searches without keywords. */
  isHidden = false;
  allowsKeywords = true;
  /** The filters that are set when a member opens the search. */
  defaultQuery: UserQuery = {};
  mapPreference: MapPreferenceEnum = 'defaultMap';
  mapCentre = TOWN_CENTRE;
  /** The members who appear in search results, but whose profiles other members may not open. */
  readonly closedProfiles = new Set<Member>();
  /** Who invited each member that came by an invitation. */
  readonly invitedBy = new Map<Member, Member>();
}
