/*
 * Checks that the plain registration form and the wizard's form give the same user data for a
 * typed phone number and city when the server sent no values to start from. Each case supplies a
 * function that creates its form and a matching submit action. The shared body then builds the
 * form, fills the inputs, submits and compares what arrived.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { HistoryEntry } from '@/client/ui/HistoryEntry';
import { openShell } from '@/client/ui/testing/openShell';
import { PlainPage } from '@/client/ui/testing/PlainPage';
import { host } from '@/host/HostLibrary';
import type { UserNew } from '@/rest/api/users/UsersApi';
import type { UserDataForNew } from '@/rest/model/users/UserDataForNew';
import { readBundle } from '../../../../../scripts/keys.mjs';
import { fill, inputOf } from '../../../../../tests/fixtures/fieldTests';
import { RegistrationForm, type UserHandler } from '../../registration/form/RegistrationForm';
import { WizardRegistrationForm } from './WizardRegistrationForm';

/**
 * The test finds inputs by position: the mobile number at 0 and the city at 1. Another enabled
 * field could shift these positions.
 */
const DATA: UserDataForNew = {
  generatedUsername: true,
  profileFieldActions: { phone: { edit: true }, address: { edit: true } },
  phoneConfiguration: { mobileAvailability: 'optional', landLineAvailability: 'disabled' },
  addressConfiguration: { enabledFields: ['city'], availability: 'required' },
};

beforeEach(() => {
  openShell();
  Object.assign(host, { keys: readBundle().texts });
});

it.each<[string, (page: PlainPage, handler: UserHandler) => readonly [RegistrationForm, () => void]]>([
  [
    'the registration',
    (page, handler) => {
      const form = new RegistrationForm(page, { data: DATA });
      return [form, () => form.submit(handler)];
    },
  ],
  [
    'a wizard',
    (page, handler) => {
      // The wizard's form offers a mobile phone only if the step lists an entry with this phone
      // kind, whatever `DATA` allows.
      const fields = [{ phoneKind: 'mobile' }] as const;
      const form = new WizardRegistrationForm(page, { step: { dataForNew: DATA, fields } }, null);
      return [form, () => form.collect(async ({ user }) => void handler(user ?? null))];
    },
  ],
])('%s sends the typed phone and address, also when the server has prefilled neither', async (_, create) => {
  const sent: (UserNew | null)[] = [];
  const page = new PlainPage(new HistoryEntry('HOME'));
  vi.spyOn(page, 'loadForWrite').mockResolvedValue(undefined);
  const [form, submit] = create(page, (user) => sent.push(user));
  form.build();
  for (const [index, text] of ['0612345678', 'Riverside'].entries()) fill(inputOf(form, index), text);
  submit();
  // The user may arrive asynchronously after `submit` returns, so the test polls instead of
  // checking at once.
  await expect.poll(() => sent).toHaveLength(1);
  expect(sent[0]).toMatchObject({
    mobilePhones: [{ kind: 'mobile', name: 'Mobile phone', number: '0612345678' }],
    addresses: [{ name: 'Address', city: 'Riverside' }],
  });
});
