/*
 * Builds a menu whose entries depend on the user's permissions: an entry that isn't permitted is
 * left in the list as a falsy value. A tap on an entry runs `begin`, which first withdraws the
 * users handed over for earlier cards and then opens the page. Formatting alone asks for
 * confirmation before that.
 */
import { Icon } from '@/client/model/Icon';
import type { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { describedEntry } from '@/client/ui/frames/describedEntry';
import { MenuPage } from '@/client/ui/frames/MenuPage';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { MobilePermissions } from '@/client/utils/access/MobilePermissions';
import { canInitializeAndPersonalizeAsManager } from '@/client/utils/compatibility/tokens';
import { message } from '@/client/utils/text/TranslationHelper';
import type { Optional } from '@/client/widgets/core/parts';
import type { MenuEntry } from '@/client/widgets/lists/MenuList';
import { personalizeForUser, userForInitializeCard } from './chosenUsers';
import { getUserChoice } from './personalize/getUserChoice';

const { hasPermission, hasAnyPermission } = MobilePermissions;

/** The menu of all that the user may do with cards. */
export class CardManagementPage extends MenuPage {
  protected override readonly title = 'CONFIGURATION.cardManagementHeading';
  /**
   * Worked out once for each page object. Without any of these four permissions the menu has
   * neither hint nor entries, even if `canInitializeAndPersonalizeAsManager` would allow one.
   */
  private readonly managesCards = hasAnyPermission([
    'personalizeNfc',
    'initializeNfc',
    'readNfc',
    'formatNfc',
  ]);

  protected override getHint(): string | null {
    return this.managesCards ? super.getHint() : null;
  }

  protected override getEntries(): Optional<MenuEntry>[] {
    if (!this.managesCards) return [];
    // Becomes part of a text key: brokers read `CONFIGURATION.readCardBroker.description`, others
    // `CONFIGURATION.readCard.description`. An entry that uses it needs both texts.
    const broker = LoggedUser.isBroker() ? 'Broker' : '';
    return [
      hasPermission('initializeNfc') &&
        describedEntry(Icon.INITIALIZE, 'CONFIGURATION.initialize', () => this.begin('INITIALIZE_CARD')),
      canInitializeAndPersonalizeAsManager(null) && {
        icon: Icon.INITIALIZE,
        key: 'CONFIGURATION.initializeAndPersonalize',
        description: message(`CONFIGURATION.initializeAndPersonalize${broker}.description`),
        // Opens the same page class as `INITIALIZE_CARD`, which recognises by this anchor that the
        // card also gets a user.
        onTap: () => this.begin('INITIALIZE_PERSONALIZE_CARD'),
      },
      hasPermission('personalizeNfc') &&
        describedEntry(Icon.PERSONALIZE, 'CONFIGURATION.personalize', () =>
          this.begin(hasOwnCards() ? 'PERSONALIZE_FOR_USER' : getUserChoice()),
        ),
      hasPermission('readNfc') && {
        icon: Icon.MAGNIFIER,
        key: 'CONFIGURATION.readCard',
        description: message(`CONFIGURATION.readCard${broker}.description`),
        onTap: () => this.begin('NFC_READ'),
      },
      hasPermission('formatNfc') &&
        describedEntry(Icon.TRASH, 'CONFIGURATION.format', () =>
          this.notificationHandler.confirm(message('CONFIGURATION.formatCardMessage'), () =>
            this.begin('NFC_FORMAT'),
          ),
        ),
    ];
  }

  /** Opens the page, and forgets the user who was chosen for an earlier card. */
  private begin(anchor: MobilePageAnchor): void {
    // Has to happen before the page opens. A user left in this hand-over would make even a plain
    // `INITIALIZE_CARD` continue as an initialisation for that user.
    userForInitializeCard.withdraw();
    personalizeForUser.withdraw();
    this.navigation.open(anchor);
  }
}

/** Whether the user may personalise cards not only for other members, but also for themselves or their operators. */
function hasOwnCards(): boolean {
  // `personalizeNfcSelf` is enough by itself, whereas `manageOperators` doesn't count for
  // administrators. An administrator with only `manageOperators` therefore goes straight to the
  // page that `getUserChoice` names.
  return (
    (hasPermission('manageOperators') && !LoggedUser.isAdministrator()) || hasPermission('personalizeNfcSelf')
  );
}
