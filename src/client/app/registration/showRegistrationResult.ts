/*
 * Ends a registration according to who made it: the kind of the current actor decides both the
 * text and the next page. The notice is deferred before `open` is called, so that it appears on
 * the page that opens.
 */
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { canViewProfile } from '@/client/utils/compatibility/users';
import { type Navigator, shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { MobileAppOperationEnum } from '@/rest/model/enums';
import type { UserRegistrationResult } from '@/rest/model/users/UserRegistrationResult';
import { getPublicResultMessage, getUserResultMessage, rememberRegisteredUser } from './registeredUser';

/** Opens the page that follows a registration, and shows the result there. */
export function showRegistrationResult(result: UserRegistrationResult, open: Navigator['open']): void {
  const isGuest = Actor.current.kind === 'guest';
  const text = isGuest ? getPublicResultMessage(result) : getUserResultMessage(result);
  // An Html object never equals '', so this skips only the empty text that stands for an unknown
  // status.
  if (text !== '') shell().notices.deferToNextPage().showInfo(text);
  if (isGuest) {
    // Runs before the login page opens, because that page proposes the stored user.
    rememberRegisteredUser(result);
    open('LOGIN');
  } else if (
    MobilePermissions.hasPermission(MobileAppOperationEnum.VIEW_USER_PROFILE) &&
    canViewProfile(result.user)
  ) {
    open('USER_PROFILE', { id: result.user?.id });
  } else {
    open('HOME');
  }
}
