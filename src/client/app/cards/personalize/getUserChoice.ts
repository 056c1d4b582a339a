import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';

/** The page on which to choose the user who gets a card. */
export function getUserChoice(): MobilePageAnchor {
  return MobilePermissions.hasPermission('usersSearch')
    ? 'PERSONALIZE_USER_SEARCH_SELECT'
    : 'PERSONALIZE_USER_SELECT';
}
