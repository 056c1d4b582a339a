import { Icon } from '@/client/model/Icon';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import { opens } from '@/client/widgets/core/opens';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';

/** Asks whether the logged user will manage the user who is about to be registered. */
export class RegisterTypeSelectionPage extends MenuPage {
  protected override readonly title = 'USERS.userRegistrationHeading';

  protected override getEntries(): MenuEntry[] {
    return [
      {
        icon: Icon.REGISTER_MANAGED,
        key: 'USERS.registerManaged',
        onTap: opens('USER_INITIAL_GROUP_SELECT'),
      },
      {
        icon: Icon.REGISTER_USER,
        key: 'USERS.registerUser',
        onTap: opens('USER_INITIAL_GROUP_SELECT', () => ({ asMember: true })),
      },
    ];
  }
}
