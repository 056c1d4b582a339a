/*
 * Shows a user's name and makes it open the profile page when tapped. One check decides both
 * whether the name becomes a link and, at the time of the call, whether the page opens. So
 * navigateToProfile needs no check by its caller, and does nothing for a user whose profile can't
 * be opened.
 */
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { canViewProfile } from '@/client/utils/compatibility/users';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { AbstractWidget } from '@/client/widgets/core/AbstractWidget';
import { ComponentEventHelper } from '@/client/widgets/core/ComponentEventHelper';
import { element } from '@/client/widgets/core/element';
import { createBlock } from '@/client/widgets/core/parts';
import type { User } from '@/rest/model/users/User';
import { isBlank } from '@/utils/MobileUtils';

/** A user's name, with a link to the profile if the logged user may view it. */
export class ProfileLink extends AbstractWidget {
  constructor(user: User) {
    super();
    const label = element('span', '', formatter().formatDisplayName(user));
    if (canOpen(user)) {
      label.className = 'anchor';
      ComponentEventHelper.addTapHandler(label, () => ProfileLink.navigateToProfile(user), true);
    }
    this.initWidget(createBlock('', label));
  }

  static navigateToProfile(user: User): void {
    if (canOpen(user)) shell().navigation.open('USER_PROFILE', { id: user.id });
  }
}

function canOpen(user: User): boolean {
  // All three conditions must hold. The id comes first, since the page is opened by it.
  return !isBlank(user.id) && canViewProfile(user) && MobilePermissions.hasPermission('viewUserProfile');
}
