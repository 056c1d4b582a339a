/*
 * Settles the group of a new user before a registration page opens. A group named in the
 * parameters is taken at once; otherwise the groups come from the stored guest data or from the
 * server. Every way forward ends in choose, which opens the registration page for a guest or for a
 * logged user.
 */
import { Page } from '@/client/ui/Page';
import type { PageContent } from '@/client/ui/PageConfiguration';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { UsersApi } from '@/rest/api/users/UsersApi';
import type { Group } from '@/rest/model/users/Group';
import { isBlank } from '@/utils/MobileUtils';
import { GroupSelectionForm } from './GroupSelectionForm';

/** The choice of a new user's group. If there is only one, the page stays hidden and out of the history. */
export class InitialGroupSelectionPage extends Page {
  protected override readonly title = 'USERS.initialGroupHeading';
  private readonly isPublic = this.anchor === 'PUBLIC_INITIAL_GROUP_SELECT';

  protected override async createWidget(): Promise<PageContent> {
    // Coming from a registration page means that the user went back. Leading forward again would
    // trap the user between the two pages, so a named group is ignored then and a single group
    // leads further back.
    const current = this.navigation.getCurrentAnchor();
    const isWayBack = current === 'PUBLIC_REGISTRATION' || current === 'USER_REGISTRATION';
    const named = this.parameters.getString('group');
    if (!isBlank(named) && !isWayBack) return { leadOn: () => this.choose(named) };
    const groups = await this.loadGroups();
    // A guest gets the list even if it has just one group.
    if (!this.isPublic && groups.length === 1) {
      const only = EntityHelper.getIdentifier(groups[0]);
      return isWayBack ? this.leadBack() : { leadOn: () => this.choose(only) };
    }
    const hint = message(
      this.isPublic ? 'USERS.selectGroupToRegisterIn.self' : 'USERS.selectGroupToRegisterIn.user',
    );
    return new GroupSelectionForm(groups, hint, (group) => this.choose(EntityHelper.getIdentifier(group)));
  }

  private async loadGroups(): Promise<readonly Group[]> {
    if (this.isPublic) return Configuration.getGuestData()?.groupsForRegistration ?? [];
    return this.load(UsersApi.getGroupsForUserRegistration, {
      asMember: this.parameters.getChoice('asMember'),
    });
  }

  private choose(group: string | null): void {
    const asMember = this.isPublic ? null : this.parameters.getString('asMember');
    this.navigation.open(this.isPublic ? 'PUBLIC_REGISTRATION' : 'USER_REGISTRATION', { group, asMember });
  }
}
