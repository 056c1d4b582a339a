import { Parameters } from '@/client/model/Parameters';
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
    navigation.open('RUN_CUSTOM_WIZARD', Parameters.ofIds(wizard.id));
  } else if (groups.length > 1) {
    navigation.open('PUBLIC_INITIAL_GROUP_SELECT');
  } else {
    const parameters = Parameters.of({ group: EntityHelper.getIdentifier(groups[0]) });
    navigation.open('PUBLIC_REGISTRATION', parameters);
  }
}
