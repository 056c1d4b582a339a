import type { MapPreferenceEnum } from '@/rest/model/enums';
import type { UserQuery } from '@/rest/model/users/UserSearch';
import type { Member } from '../../bank/Members';
import { TOWN_CENTRE } from '../../town/people';

/** How the administration set up the search for users. */
export class Directory {
  /** Whether the search is missing from the menu. Users are then found only by keywords. */
  isHidden = false;
  allowsKeywords = true;
  /** The filters with which every search begins. */
  defaultQuery: UserQuery = {};
  mapPreference: MapPreferenceEnum = 'defaultMap';
  mapCentre = TOWN_CENTRE;
  /** The members whom others find, but whose profiles they may not read. */
  readonly closedProfiles = new Set<Member>();
  /** Who invited each member that came by an invitation. */
  readonly invitedBy = new Map<Member, Member>();
}
