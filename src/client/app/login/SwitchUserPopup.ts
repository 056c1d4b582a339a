/*
 * Lists the users stored on the device plus one entry without an id that stands for somebody new,
 * and hands the chosen id to the callback from the constructor. Picking an entry hides the popup
 * and calls back at once. Removing a user rebuilds the list from Configuration, and calls back
 * just when the current user is gone or nobody is left.
 */
import { Icon } from '@/client/model/Icon';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { Configuration } from '@/client/utils/store/Configuration';
import { message } from '@/client/utils/text/TranslationHelper';
import { createBlock, createPart } from '@/client/widgets/core/parts';
import { optionResolver } from '@/client/widgets/fields/selection/OptionResolver';
import { OptionMode, SelectionOptionList } from '@/client/widgets/fields/selection/SelectionOptionList';
import { createPicture, pictureOf } from '@/client/widgets/images/createPicture';
import type { User } from '@/rest/model/users/User';

/** The users whom the device remembers: to pick one, to remove one, or to log in as somebody else. */
export class SwitchUserPopup extends SelectionOptionList<User> {
  /** @param switchUser gets null for somebody whom the device doesn't know */
  constructor(private readonly switchUser: (userId: string | null) => void) {
    super();
    this.addStyleName('switchUserPopup');
    this.setTitle(message('LOGIN.selectOrRemoveUser'));
    this.setOptionMode(OptionMode.SINGLE);
    this.confirmButton.setVisible(false);
    this.setOptionResolver(optionResolver((user) => formatter().formatDisplayName(user)));
    this.setRowResolver((user) =>
      createBlock(
        'rowContent contentRowSmall',
        createPicture(user.id ? pictureOf(user) : { icon: Icon.USER_IMAGE }, 'listPicture'),
        createPart('infoBoxLabelNormalLeft', this.getText(user)),
      ),
    );
    // The second function is false for the entry that adds a new user, since that entry has no id.
    this.setRemoveHandler(
      (user) => this.removeUser(user),
      ({ id }) => id !== undefined,
    );
    this.listUsers();
  }

  protected override onOptionSelected({ id }: User): void {
    this.setVisible(false);
    this.switchUser(id ?? null);
  }

  private listUsers(): void {
    this.setOptions([...Configuration.getStoredUsers(), { display: message('LOGIN.addNewUser') }]);
    this.renderOptions();
    this.selectCurrentUser();
  }

  private selectCurrentUser(): void {
    const current = Configuration.getCurrentUserId();
    // The index is -1 when no entry has the current id.
    this.selectIndex(this.options.findIndex(({ id }) => id === current));
  }

  private removeUser({ id = '' }: User): void {
    // Compared before the removal, so that the answer doesn't depend on what the removal does to
    // the current id.
    const wasCurrent = id === Configuration.getCurrentUserId();
    Configuration.removeStoredUser(id);
    const [first] = Configuration.getStoredUsers();
    if (!first) this.setVisible(false);
    // With A current and B stored, removing B calls nothing, while removing A switches to B.
    // Removing the last user passes null.
    if (wasCurrent || !first) this.switchUser(first?.id ?? null);
    this.listUsers();
  }
}
