/*
 * Tells whether guests can register, and opens the page where they begin. A registration wizard
 * takes precedence over the groups; without one, several groups lead to a choice and a single
 * group straight to the form.
 */
import { EntityHelper } from '@/client/utils/entities/EntityHelper';
import { shell } from '@/client/utils/shell';
import { Configuration } from '@/client/utils/store/Configuration';
import { WizardsHelper } from '../wizards/WizardsHelper';

export function canRegister(): boolean {
  return (Configuration.getGuestData()?.groupsForRegistration ?? []).length > 0;
}

/** Leads a guest to the registration that the administration offers. */
export function startRegistration(): void {
  const { navigation } = shell();
  const wizard = WizardsHelper.getRegistrationWizard();
  const groups = Configuration.getGuestData()?.groupsForRegistration ?? [];
  if (wizard) {
    navigation.open('RUN_CUSTOM_WIZARD', { id: wizard.id });
  } else if (groups.length > 1) {
    navigation.open('PUBLIC_INITIAL_GROUP_SELECT');
  } else {
    // Relies on canRegister having been true, so that there is a first group.
    navigation.open('PUBLIC_REGISTRATION', { group: EntityHelper.getIdentifier(groups[0]) });
  }
}
