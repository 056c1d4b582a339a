import { MobilePageAnchor } from '@/client/model/MobilePageAnchor';
import { Parameters } from '@/client/model/Parameters';
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import type { Entity } from '@/rest/model/common/Entity';

/** From this size on the administration's wizard for larger screens runs. */
const MEDIUM_SCREEN = 768;

export function canRegister(): boolean {
  return (Configuration.getGuestData()?.groupsForRegistration ?? []).length > 0;
}

/** Leads a guest to the registration that the administration offers. */
export function startRegistration(): void {
  const { navigation } = shell();
  const wizard = getRegistrationWizard();
  const groups = Configuration.getGuestData()?.groupsForRegistration ?? [];
  if (wizard) {
    navigation.open(MobilePageAnchor.RUN_CUSTOM_WIZARD, Parameters.ofIds(wizard.id));
  } else if (groups.length > 1) {
    navigation.open(MobilePageAnchor.PUBLIC_INITIAL_GROUP_SELECT);
  } else {
    const parameters = new Parameters();
    parameters.set('group', EntityHelper.getIdentifier(groups[0]));
    navigation.open(MobilePageAnchor.PUBLIC_REGISTRATION, parameters);
  }
}

function getRegistrationWizard(): Entity | undefined {
  const data = Configuration.getGuestData();
  return ScriptBridge.getMaxScreenSize() >= MEDIUM_SCREEN
    ? data?.mediumScreenRegistrationWizard
    : data?.smallScreenRegistrationWizard;
}
