/*
 * Builds the block that tells who is using the application: a member with picture and last login,
 * or a point of sale with its owner. The kind of the current actor decides between the two, both
 * for the header and for the greeting, which HomePage also hands to the top bar.
 */
import { Icon } from '@/client/model/Icon';
import { LoggedUser } from '@/client/ui/LoggedUser';
import { formatter } from '@/client/utils/format/MobileFormatter';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { message, messageHtml } from '@/client/utils/text/TranslationHelper';
import { ActionPanel } from '@/client/widgets/buttons/ActionPanel';
import { createBlock } from '@/client/widgets/core/parts';
import { HomeImagePanel } from '@/client/widgets/images/HomeImagePanel';

export function getGreeting(): string {
  return Actor.current.kind === 'member'
    ? message('UI.welcome', formatter().formatCurrentUserName())
    : message('UI.pointOfSale');
}

/** Shows who is logged in. Above a home page that the administration wrote, the user's name has no greeting. */
export function createHeader(isCustomHome: boolean): HTMLElement {
  const panel = new ActionPanel();
  panel.addFormStyle('noSpace');
  panel.add(Actor.current.kind === 'member' ? showUser(isCustomHome) : showPointOfSale());
  return createBlock('customHeaderContainer', createBlock('customHeader', panel));
}

function showUser(isCustomHome: boolean): HomeImagePanel {
  const name = formatter().formatCurrentUserName();
  const lastLogin = Configuration.getLastLoginText();
  // A global user gets a fixed icon and no image. For others the initial of the name is passed
  // along with the image, which may be undefined.
  const picture = LoggedUser.isGlobal()
    ? { icon: Icon.ADMIN, isIcon: true }
    : { icon: formatter().formatInitialOfText(name), image: Configuration.getCurrentUser()?.image };
  const panel = new HomeImagePanel({
    ...picture,
    name: isCustomHome ? name : getGreeting(),
    subtitle: lastLogin ? messageHtml('UI.lastLogin', lastLogin) : null,
  });
  panel.addTapHandler(() => shell().navigation.open('MY_PROFILE'));
  return panel;
}

/**
 * The configuration's current user is taken as the owner here, and may be missing, in which case
 * no image is passed.
 */
function showPointOfSale(): HomeImagePanel {
  const owner = Configuration.getCurrentUser();
  return new HomeImagePanel({
    name: getGreeting(),
    subtitle: message('UI.owner', formatter().formatDisplayName(owner)),
    image: owner?.image,
    icon: Icon.POS,
    isIcon: true,
  });
}
