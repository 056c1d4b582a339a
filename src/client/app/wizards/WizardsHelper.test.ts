/*
 * Checks which parameters a wizard's button passes to the page it opens, and which registration
 * wizard is offered.
 */
import { expect, it, vi } from 'vitest';
import { Session } from '@/client/model/Session';
import { openShell } from '@/client/ui/testing/openShell';
import { ScriptBridge } from '@/client/utils/ScriptBridge';
import { Configuration } from '@/client/utils/store/Configuration';
import { WizardsHelper } from './WizardsHelper';

// Both cases pass the user id 7, but only the user wizard may keep it in its query.
it.each([
  ['user', 'id=4&userId=7&scope=USER'],
  ['system', 'id=4&scope=SYSTEM'],
] as const)('opens a wizard of the kind %s', (kind, query) => {
  const { navigation } = openShell();
  WizardsHelper.createButton({ id: '4', kind }, '7').element.click();
  expect(navigation.getCurrentPage()?.parameters.toQueryString()).toBe(query);
});

// The sizes lie on either side of the limit of 768, and a logged-in user gets no wizard.
it.each([
  [767, false, 'small'],
  [768, false, 'medium'],
  [768, true, undefined],
])('on a screen of %i (logged in: %s) offers the registration wizard %s', (size, isLogged, id) => {
  openShell();
  const wizards = {
    smallScreenRegistrationWizard: { id: 'small' },
    mediumScreenRegistrationWizard: { id: 'medium' },
  };
  Configuration.setMobileData(wizards, 'guestData');
  // Empty data is enough to count as logged in, while null makes a guest.
  Session.data = isLogged ? {} : null;
  vi.spyOn(ScriptBridge, 'getMaxScreenSize').mockReturnValue(size);
  expect(WizardsHelper.getRegistrationWizard()?.id).toBe(id);
});
