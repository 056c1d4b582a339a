/*
 * Fills in forms that name a user by typing instead of picking, and checks that a misspelt name
 * stops the request while a correct one puts the user's id into it. PLACES says how to reach each
 * form, and the first test walks through it with one server and one login. The requests that the
 * server has seen pile up over the whole walk, so a pattern in PLACES must not match what an
 * earlier place sends. The second test covers the popup with a search box, when a search fails
 * halfway.
 */
import { expect, it } from 'vitest';
import { defineField } from '../demo/server/bank/customFields';
import { Operations } from '../demo/server/features/operations/Operations';
import { Records } from '../demo/server/features/records/Records';
import { Wizards } from '../demo/server/features/wizards';
import { type App, journey } from './journey';
import { accountOf, enterPassword } from './journey/paying';

const { start, demonstrate } = journey();

/**
 * `open` has to leave the form complete except for the user, so that the user alone decides
 * whether it is sent. Without a `label` the field is "Partner", which the test adds to the bank
 * itself.
 */
interface Place {
  readonly open: (app: App) => Promise<unknown>;
  readonly label?: string;
  readonly submit: string;
  /** What sends the user who was typed. */
  readonly request: RegExp;
}

const PLACES: Readonly<Record<string, Place>> = {
  profile: { open: (app) => app.open('EDIT_USER'), submit: 'Next', request: /^PUT \/users\/self/ },
  record: {
    async open(app) {
      const recordTypeId = app.server.bank.use(Records).type('repair').type.id;
      await app.open('RECORD_DETAILS', { recordTypeId, userId: 'self' });
      await app.fill(/^Item/, 'Lamp');
    },
    submit: 'Save',
    request: /^POST .*records/,
  },
  operation: {
    open: (app) => app.open('RUN_CUSTOM_OPERATION', { id: '88', scope: 'USER' }),
    submit: 'Search',
    request: /^POST .*\/run/,
  },
  wizard: {
    async open(app) {
      await app.open('RUN_CUSTOM_WIZARD', { id: 'marketStall', scope: 'MENU' });
      await app.fill(/^What you sell/, 'Jam');
      await app.tap('Sunday');
    },
    submit: 'Bring my own table',
    request: /^POST \/wizard-executions/,
  },
  interest: {
    async open(app) {
      await app.open('EDIT_AD_INTEREST');
      await app.fill(/^Name/, 'Wheels');
    },
    label: 'User',
    submit: 'Save',
    request: /^POST .*marketplace-interests/,
  },
  history: {
    async open(app) {
      await app.open('ACCOUNT_DETAILS', { id: accountOf(app, 'demo').id });
      await app.tap('Filters');
    },
    label: 'User',
    submit: 'Search',
    request: /^GET .*history.*user=/,
  },
  contact: {
    open: (app) => app.open('EDIT_CONTACT'),
    label: 'Select user',
    submit: 'Save',
    request: /^POST .*contact/,
  },
  message: {
    async open(app) {
      await app.open('EDIT_MESSAGE');
      await app.content.locator('.editor').fill('Hello');
    },
    label: 'Send to',
    submit: 'Send',
    request: /^POST \/messages/,
  },
};

it('looks up the user who was typed before anything is sent, and sends nothing for a misspelt name', {
  timeout: 120_000,
}, async () => {
  const server = await demonstrate();
  const { bank } = server;
  // Without the right to search, the user is typed straight into the field. The second test keeps
  // that right and gets a popup instead.
  bank.views.permissions.add(() => ({ users: { search: false } }));
  const partner = defineField(bank, 'partner', 'Partner', 'linkedEntity', { linkedEntityType: 'user' });
  const wizard = bank.use(Wizards).marketStall;
  Object.assign(wizard, { customFields: [...wizard.customFields, partner] });
  // The wizard needs the field twice: in its list of fields, and by id in the step that shows it.
  Object.assign(wizard.steps[0], {
    fields: [...(wizard.steps[0].fields ?? []), { kind: 'wizardField', wizardField: partner.id }],
  });
  Object.assign(bank.use(Operations).get('88').operation, { formParameters: [partner] });
  bank.use(Records).type('repair').fields.push(partner);
  bank.members.fields.push(partner);
  const { id } = bank.members.get('zoe');

  const app = await start({ server, as: 'demo' });
  // Url and body are joined because the history search carries the user in its query. The patterns
  // start behind the first four characters of the url.
  const sent = (request: RegExp) =>
    server.seen
      .filter(({ method, url }) => request.test(`${method} ${url.slice(4)}`))
      .map(({ url, body }) => url + body);
  for (const [name, { open, label = 'Partner', submit, request }] of Object.entries(PLACES)) {
    await open(app);
    const field = app.field(new RegExp(`^${label}`)).first();
    await field.fill('zoee');
    await app.tap(app.button(submit).last());
    await app.seeNotice('The user was not found');
    // A soft expectation lets the walk go on, so one run reports all failing places by name.
    expect.soft([sent(request), await field.getAttribute('aria-invalid')], name).toEqual([[], 'true']);
    await app.screenshot(name);
    if (name === 'history') {
      await app.tap('Clear selection');
      expect([await field.inputValue(), await app.notice.count()]).toEqual(['', 0]);
    }
    await field.fill('zoe');
    await app.tap(app.button(submit).last());
    if (name === 'profile') await enterPassword(app);
    // The name is looked up first, so the request comes with a delay. The word boundaries keep an
    // id such as 12 from matching inside 312.
    await expect.poll(() => sent(request).join(), { message: name }).toMatch(new RegExp(`\\b${id}\\b`));
    await app.untilQuiet();
  }

  // The walk has saved zoe as demo's partner in its first place. Emptying the field must remove
  // that value, not keep the old one.
  await app.open('EDIT_USER');
  await app.fill('Partner', '');
  await app.tap('Next');
  await enterPassword(app);
  await expect.poll(() => bank.members.get('demo').customValues.partner).toBeUndefined();
});

it('keeps the popup and its text when a search fails while the user types', async () => {
  const app = await start({ as: 'demo' });
  await app.open('EDIT_AD_INTEREST');
  await app.tap('No user selected');
  const box = app.popup.getByRole('textbox');
  // The fault wears off: the search for "ben" further down gets its answer.
  app.server.faults.add({ path: '/users?', drop: true });
  await box.pressSequentially('be');
  await app.seeNotice('Could not connect');
  await app.screenshot('search-failed');
  // A failed search must not look like one that found nobody.
  expect(await app.popup.getByText('No search results').isVisible()).toBe(false);
  expect(await box.inputValue()).toBe('be');
  await box.pressSequentially('n');
  await app.tap('Ben Okafor');
  await app.see('Ben Okafor');
});
