import { Icon } from '@/client/model/Icon';
import { getItemIcon } from '@/client/utils/entities/getItemIcon';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Actor } from '@/client/utils/store/Actor';
import { Configuration } from '@/client/utils/store/Configuration';
import { ActionButton } from '@/client/widgets/buttons/ActionButton';
import { WizardKind } from '@/rest/model/enums';
import { nameOf } from '@/rest/model/enums/serverEnum';
import type { Wizard } from '@/rest/model/operations/Wizard';

/** From this screen size on, guests get the administration's wizard for larger screens. */
const MEDIUM_SCREEN = 768;

/** What other pages need to offer a wizard and to open it. */
export const WizardsHelper = {
  getIcon: (wizard: Wizard): string => getItemIcon(wizard, Icon.WIZARD),

  createButton(wizard: Wizard, userId: string | undefined): ActionButton {
    return new ActionButton({
      icon: WizardsHelper.getIcon(wizard),
      text: wizard.label,
      id: wizard.internalName ?? wizard.id,
      onTap: () => WizardsHelper.open(wizard, userId),
    });
  },

  open({ id, kind }: Wizard, userId: string | undefined): void {
    shell().navigation.open('RUN_CUSTOM_WIZARD', {
      id,
      userId: kind === WizardKind.USER ? userId : null,
      scope: nameOf(WizardKind, kind),
    });
  },

  /** The wizard that replaces the registration page for guests. */
  getRegistrationWizard(): Wizard | null {
    if (Actor.current.kind !== 'guest') return null;
    const data = Configuration.getGuestData();
    const isMedium = ScriptBridge.getMaxScreenSize() >= MEDIUM_SCREEN;
    return (isMedium ? data?.mediumScreenRegistrationWizard : data?.smallScreenRegistrationWizard) ?? null;
  },
};
