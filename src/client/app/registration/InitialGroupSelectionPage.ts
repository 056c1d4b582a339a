import { Parameters } from '@/client/model/Parameters';
import { Page } from '@/client/ui/Page';
import type { PageConfiguration } from '@/client/ui/PageConfiguration';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { element } from '@/client/widgets/core/element';
import { UsersApi } from '@/rest/api/users/UsersApi';
import type { Group } from '@/rest/model/users/Group';
import { isBlank } from '@/utils/MobileUtils';
import { GroupSelectionForm } from './GroupSelectionForm';

/** The choice of a new user's group. If there is only one, the page stays hidden and out of the history. */
export class InitialGroupSelectionPage extends Page {
  private readonly isPublic = this.anchor === 'PUBLIC_INITIAL_GROUP_SELECT';
  private givenGroup: string | null = null;

  override getTitle(): string {
    return message('USERS.initialGroupHeading');
  }

  override getPageConfiguration(): PageConfiguration | null {
    return this.givenGroup === null ? null : { becomesCurrent: false, showsWidget: false };
  }

  override onShown(): void {
    if (this.givenGroup !== null) this.choose(this.givenGroup);
  }

  protected override async createWidget(): Promise<Content> {
    const current = this.navigation.getCurrentAnchor();
    const isWayBack = current === 'PUBLIC_REGISTRATION' || current === 'USER_REGISTRATION';
    const named = this.parameters.getString('group');
    if (!isBlank(named) && !isWayBack) return this.skipTo(named);
    const groups = await this.loadGroups();
    if (!this.isPublic && groups.length === 1) {
      return isWayBack ? this.leadBack() : this.skipTo(EntityHelper.getIdentifier(groups[0]));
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

  private skipTo(group: string | null): Content {
    this.givenGroup = group;
    return element('div');
  }

  private choose(group: string | null): void {
    const asMember = this.isPublic ? null : this.parameters.getString('asMember');
    this.navigation.open(
      this.isPublic ? 'PUBLIC_REGISTRATION' : 'USER_REGISTRATION',
      Parameters.of({ group, asMember }),
    );
  }
}
