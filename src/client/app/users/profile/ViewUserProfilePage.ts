/*
 * Loads a user and lays out the header, actions, details and menu in one column. `loadUser` asks
 * the server where that is allowed and otherwise uses the few values in the page parameters. The
 * result is passed to the section builders, which decide by its data and permissions what to show,
 * so a minimal user gives a short page. Adding or removing a contact ends in a reload or in going
 * back, which builds the content anew.
 */
import { LoggedUser } from '@/client/ui/LoggedUser';
import { Page } from '@/client/ui/Page';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { removeContact } from '@/client/utils/compatibility/contacts';
import { isLogout } from '@/client/utils/errorQueries';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Content } from '@/client/widgets/core/AbstractWidget';
import { createBlock } from '@/client/widgets/core/parts';
import { column } from '@/client/widgets/forms/column';
import { MenuList } from '@/client/widgets/lists/MenuList';
import { UsersApi } from '@/rest/api/users/UsersApi';
import { ContentHelper } from '@/rest/files/ContentHelper';
import { MobileAppOperationEnum, RoleEnum } from '@/rest/model/enums';
import { PageNotAvailableException } from '@/rest/model/errors/exceptions';
import type { UserProfile } from '@/rest/model/users/UserProfile';
import { firstPresent } from '@/utils/MobileUtils';
import { addToContacts } from '../contacts/addToContacts';
import { BasicUserInformationPanel } from './BasicUserInformationPanel';
import { createActivitySections } from './createActivitySections';
import { createContactSections } from './createContactSections';
import { createMainActions, getProfileActions, type ViewedProfile } from './getProfileActions';
import { ProfileHeader } from './ProfileHeader';

/** A user's profile, as far as the viewer may see it, and what the viewer may do with the user. */
export class ViewUserProfilePage extends Page {
  /**
   * Without an `id` parameter the page shows the current user.
   */
  private readonly userId = firstPresent(this.parameters.getString('id'), Configuration.getCurrentUser()?.id);

  protected override readonly title = () =>
    message(this.anchor === 'MY_PROFILE' ? 'USERS.myProfileHeading' : 'USERS.profileHeading');

  protected override async createWidget(): Promise<Content> {
    const { userId, anchor } = this;
    const user = await this.loadUser();
    const profile: ViewedProfile = {
      user,
      userId,
      anchor,
      addContact: () => addToContacts(this, userId, user.display ?? '', () => this.layout.reload()),
      removeContact: () => this.removeContact(user),
    };
    const widget = column(
      createBlock('customHeaderContainer', new ProfileHeader(this, user, userId)),
      createMainActions(profile),
      new BasicUserInformationPanel(user, user.permissions?.profile?.editProfile === true),
      ...createActivitySections(user),
      ...createContactSections(user, userId),
      new MenuList(getProfileActions(profile)),
    );
    widget.classList.add('page-bottomSpace');
    return widget;
  }

  private async loadUser(): Promise<UserProfile> {
    const isOwn = LoggedUser.isCurrentUser(this.userId);
    // Read up front because it serves two cases, a viewer without the permission and a request
    // that fails.
    const known = this.readMinimalUser();
    // The user's own profile is requested whatever the permissions say. For others without the
    // permission no request is sent, and the page is refused if the parameters hold no name.
    if (!isOwn && !this.mayViewProfile()) {
      if (!known) throw new PageNotAvailableException('The profile may not be read');
      return known;
    }
    return this.load(UsersApi.viewUser, { user: isOwn ? 'self' : this.userId }).catch((error: unknown) => {
      // An error that means a logout is passed on even if a minimal user is known, so that it
      // isn't hidden behind a half-filled profile.
      if (!known || isLogout(error)) throw error;
      return known;
    });
  }

  private mayViewProfile(): boolean {
    // Operators may view the user they work for without having the general permission.
    const isEmployer =
      Actor.current.role === RoleEnum.OPERATOR && LoggedUser.getUser()?.user?.id === this.userId;
    return isEmployer || MobilePermissions.hasPermission(MobileAppOperationEnum.VIEW_USER_PROFILE);
  }

  /**
   * Reads the little that the contact list passes about a user. With it, a contact can be removed even if their profile
   * can't be viewed.
   */
  private readMinimalUser(): UserProfile | null {
    const display = this.parameters.getTextOfPage('username');
    const imageId = this.parameters.getTextOfPage('image');
    const contactId = this.parameters.getTextOfPage('contactId');
    // The name is the least that a profile needs. Without it the other parameters are ignored.
    if (!display) return null;
    // An id that consists only of dots would lead out of the path of the pictures, even if it's encoded.
    const hasImage = /[^.]/.test(imageId);
    // With a `contactId` the user gets both the contact and the right to remove it, since
    // `getContactEntry` needs the two together. No rights for payments, messages or editing are
    // set, so those actions stay away.
    return {
      id: this.userId,
      display,
      ...(hasImage && { image: { id: imageId, url: ContentHelper.getImageContentUrl(imageId) } }),
      ...(contactId && { contact: { id: contactId }, permissions: { contact: { remove: true } } }),
    };
  }

  private async removeContact({ contact, display }: UserProfile): Promise<void> {
    const request = { contactId: contact?.id ?? '', userId: this.userId };
    // If the write gives no success, the page and its parameters stay as they are.
    if (!(await this.write(removeContact, request))) return;
    // Has to happen before the reload, or `readMinimalUser` would bring the removed contact back.
    this.parameters.remove('contactId');
    // Deferred because both branches below replace the current content.
    this.notificationHandler.deferToNextPage().showInfo(message('USERS.contactRemoved', display));
    if (this.navigation.getPreviousAnchor() === 'CONTACT_SEARCH') this.navigation.back();
    else this.layout.reload();
  }
}
