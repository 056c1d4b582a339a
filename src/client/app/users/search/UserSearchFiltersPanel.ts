/*
 * Builds the filters for searching users and, where permitted, a button beside them that leads to
 * the map. Which filters appear depends on the server's data, the permissions and whether the
 * directory is hidden. The filters work on the query that the user list also reads, so
 * `writeQuery` must leave no outdated values in it.
 */
import { Icon } from '@/client/model/Icon';
import { groupsFilter, tickFilter } from '@/client/ui/filters/choiceFilters';
import { distanceFilter } from '@/client/ui/filters/distanceFilter';
import type { Filter } from '@/client/ui/filters/Filter';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { Configuration } from '@/client/utils/store/Configuration';
import { createSwitchButton } from '@/client/widgets/buttons/createSwitchButton';
import { opens } from '@/client/widgets/core/opens';
import type { Optional } from '@/client/widgets/core/parts';
import { MobileAppOperationEnum, UserOrderByEnum } from '@/rest/model/enums';
import type { UserQuery, UsersDataForSearch } from '@/rest/model/users/UserSearch';
import { getProfileFilterFields } from './getProfileFilterFields';
import { isDirectoryHidden } from './isDirectoryHidden';
import { UserOrderByEnumTranslationHandler } from './orderByTranslationHandlers';
import { fieldsFilter, PeopleFiltersPanel } from './PeopleFiltersPanel';

const { RELEVANCE, CREATION_DATE, ALPHABETICALLY_ASC, ALPHABETICALLY_DESC, DISTANCE } = UserOrderByEnum;

export class UserSearchFiltersPanel extends PeopleFiltersPanel<UserOrderByEnum, UserQuery> {
  constructor(query: UserQuery, data: UsersDataForSearch) {
    // A hidden directory keeps only the order and, if allowed, the keywords. If `allowKeywords` is
    // missing, it counts as not allowed: `getKeywords` then returns an empty text and
    // `setKeywords` does nothing.
    super(query, {
      hasKeywords: data.allowKeywords === true,
      filters: isDirectoryHidden() ? [] : getDirectoryFilters(query, data),
      orders: [RELEVANCE, CREATION_DATE, ALPHABETICALLY_ASC, ALPHABETICALLY_DESC, DISTANCE],
      orderTexts: UserOrderByEnumTranslationHandler,
    });
    // Needs both the permission and a device that isn't in POS mode.
    if (MobilePermissions.hasPermission(MobileAppOperationEnum.MAP_DIRECTORY) && !Configuration.isPosMode()) {
      this.addStyleName('multiActionSearchFilter');
      this.addBesideButton(createSwitchButton(Icon.MENU_MAP, 'HOME.directory', opens('DIRECTORY')));
    }
  }

  /**
   * Clears the distance and the profile fields first. If the panel has no filters for them, their former values would
   * stay in the query.
   */
  protected override writeQuery(): void {
    const { query } = this;
    // This has to happen before `super.writeQuery()`. Done afterwards, it would erase the distance
    // and the profile fields that the filters have just written.
    query.maxDistance = query.latitude = query.longitude = null;
    query.addressResult = query.profileFields = null;
    super.writeQuery();
  }
}

/**
 * The order here is the order in the panel, between the keywords and the sorting. An entry may be
 * null, as `invitedByMeFilter` shows, so a filter can be left out without changing the rest.
 */
function getDirectoryFilters(query: UserQuery, data: UsersDataForSearch): Optional<Filter>[] {
  return [
    distanceFilter(query, data.searchByDistanceData),
    groupsFilter(query, data.groups),
    invitedByMeFilter(query),
    fieldsFilter(query, 'profileFields', getProfileFilterFields(data), data.customFields),
  ];
}

function invitedByMeFilter(query: UserQuery): Filter | null {
  if (!MobilePermissions.hasPermission(MobileAppOperationEnum.SEND_INVITE)) return null;
  return tickFilter(
    'USERS.invitedByMe',
    () => query.invitedBy === 'self',
    (isTicked) => {
      // The query holds either 'self' or null, never an id of the user. The tick is read back by
      // comparing with 'self', so a different value in `invitedBy` shows as not ticked.
      query.invitedBy = isTicked ? 'self' : null;
    },
  );
}
