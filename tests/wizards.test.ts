/*
 * Takes members and guests through wizards and disturbs them on the way: responses are lost, the
 * connection drops, the application is restarted, links are forged, or the bank forgets the
 * execution. The bank keeps an execution under its key together with the step it has reached. The
 * page can fall behind that step, and the tests check that the two find together again without
 * losing what was typed. Some tests build or move an execution directly in the bank, and then let
 * the application meet it through a link, a rebuilt page or a step back.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import type { WizardTransitionParams } from '@/rest/model/operations/WizardExecutionData';
import { defineField } from '../demo/server/bank/customFields';
import type { Demonstration } from '../demo/server/Demonstration';
import { Wizards } from '../demo/server/features/wizards';
import type { StepDefinition } from '../demo/server/features/wizards/Definition';
import { Execution } from '../demo/server/features/wizards/Execution';
import { type App, journey } from './journey';
import { tapTwice, UNCLEAR } from './journey/paying';
import { ScreenReader } from './journey/ScreenReader';

declare const core: typeof Core;

const { start, demonstrate } = journey();

/**
 * A Map lists its keys in the order of insertion, so the last one belongs to the wizard started
 * most recently. Without any execution, the key is empty.
 */
const lastKey = ({ bank }: Demonstration) => [...bank.use(Wizards).executions.keys()].at(-1) ?? '';
const lastSent = (app: App, key = lastKey(app.server)) =>
  app.sent(`POST /wizard-executions/${key}`).at(-1) as WizardTransitionParams;
const seeTitle = (app: App, title: string) => expect.poll(() => app.title.innerText()).toBe(title);
const providerLink = (result: object) =>
  `tesmar://identityProviderWizard?result=${encodeURIComponent(JSON.stringify(result))}`;

/** Sorts the labels by their position on the screen, from the top down. */
function shownOrder(app: App, ...labels: string[]): Promise<string[]> {
  // A label that isn't visible has no box, counts as 0 and therefore comes first, which shows up
  // as a wrong order.
  const tops = labels.map(async (label) => ({ label, top: (await app.text(label).boundingBox())?.y ?? 0 }));
  return Promise.all(tops).then((all) => all.sort((a, b) => a.top - b.top).map(({ label }) => label));
}

async function typeCode(app: App): Promise<void> {
  // Hidden fields with the same placeholder are left out, because fill refuses a locator that
  // matches more than one element. The code is the last one that the bank has sent, so it must
  // have been requested before.
  await app.page
    .getByPlaceholder('Enter verification code')
    .filter({ visible: true })
    .fill(app.server.bank.outbox.lastCode());
}

async function typePasswords(app: App): Promise<void> {
  for (const box of await app.content.locator('.o-passwords input').all()) await box.fill('4321');
}

async function startRegistration(): Promise<App> {
  const server = await demonstrate();
  server.settings.registrationWizard = true;
  const app = await start({ server, phone: 'android' });
  await app.openLogin();
  await app.tap('Register new user');
  await app.see('Step 1 of 6');
  return app;
}

it('registers a guest through every kind of step', async () => {
  const app = await startRegistration();
  const { server } = app;
  await app.screenshot('group');
  await app.tap(/^Members/);

  await seeTitle(app, 'Your account');
  await app.screenshot('provider');
  // Somebody who is a member already is refused and stays on the step, so the second sign-in
  // starts from the same page.
  await app.signInAtProvider('Dana Demmer');
  await app.seeNotice('Dana Demmer is a member already.');
  await app.signInAtProvider('Robin Newcomer');
  await seeTitle(app, 'About you');
  expect(await app.field('Name').inputValue()).toBe('Robin Newcomer');
  // The labels are passed in another order than the expected one, so the result can't come from
  // the order of the arguments.
  expect(await shownOrder(app, 'Login name', 'Mobile phone', 'E-mail')).toEqual([
    'E-mail',
    'Mobile phone',
    'Login name',
  ]);

  // Only the e-mail address that the identity provider sent is verified. A different address needs a code.
  const sendCode = app.button('Send code to E-mail');
  expect(await sendCode.isVisible()).toBe(false);
  await app.fill('E-mail', '');
  await app.tap(sendCode);
  await app.seeNotice('E-mail is required');
  await app.fill('E-mail', 'robin');
  await app.tap(sendCode);
  await app.seeNotice('E-mail is invalid');
  await app.fill('E-mail', 'robin@example.org');
  await app.tap(sendCode);
  await app.seeNotice('The code was sent successfully');
  expect(await app.button(/^Send code to E-mail/).isDisabled()).toBe(true);
  await app.screenshot('profile');

  await app.fill('Login name', 'robin');
  await app.fill('Mobile phone', '0612345678');
  await typePasswords(app);
  await app.tap('Public contact information');
  await app.content.locator('.o-contactInfo').getByLabel('Name', { exact: true }).fill('Workshop');
  await app.tap(app.content.locator('.o-agreements [role=checkbox], .o-agreements input').first());
  await app.screenshot('contact');
  await app.tap('Continue');
  await app.seeNotice('The verification code is wrong.');
  await typeCode(app);
  await app.tap('Continue');
  await seeTitle(app, 'Your phone');
  await app.screenshot('phone');

  // After a step back, the form must hold what was sent before, the contact information included.
  // The passwords are typed again, while the address needs no second code.
  await app.back();
  await seeTitle(app, 'About you');
  const values = await app.content
    .locator('input')
    .evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value));
  expect(values).toEqual(expect.arrayContaining(['robin', 'robin@example.org', 'Workshop']));
  await typePasswords(app);
  await app.tap('Continue');
  await seeTitle(app, 'Your phone');
  expect(lastSent(app).user?.contactInfos).toMatchObject([{ name: 'Workshop' }]);

  await app.tap('Continue');
  await app.seeNotice('Verification code is required');
  await typeCode(app);
  await app.tap('Continue');
  await app.visitOutside('Next', 'Cancel');
  await app.seeNotice('Nothing was paid.');
  await app.screenshot('fee');
  await app.visitOutside('Next', 'Pay');
  await app.tap('Finish');
  await app.until('LOGIN');
  await app.see(/Login name: robin/);
  expect(server.bank.members.get('robin')).toMatchObject({ email: 'robin@example.org', password: '4321' });
});

/** The bank carries out all that leads a wizard on or back, but none of its responses arrives. */
async function loseSteps(app: App): Promise<void> {
  // Matches an execution itself, such as /wizard-executions/k, and its /back and /callback, but no
  // other path below it. The query plays no part, as only the pathname is tested.
  const isStep = ({ pathname }: URL) => /\/wizard-executions\/[^/]+(\/back|\/callback)?$/.test(pathname);
  await app.page.route(isStep, async (route) => {
    // Reading gets through, because it is how the application can learn which step the bank has
    // reached.
    if (route.request().method() === 'GET') return route.fallback();
    // The request must reach the bank before the response is dropped; aborting alone would leave
    // the step undone.
    await route.fetch();
    await route.abort();
  });
}

it('registers a guest though the responses to all steps are lost', async () => {
  const app = await startRegistration();
  await loseSteps(app);
  await app.tap(/^Members/);
  await app.tap('Go on without it');
  await seeTitle(app, 'About you');
  await app.back();
  await seeTitle(app, 'Your account');
  await app.signInAtProvider('Robin Newcomer');
  await seeTitle(app, 'About you');
  await app.fill('Login name', 'robin');
  await app.fill('Mobile phone', '0612345678');
  await typePasswords(app);
  await app.tap(app.content.locator('.o-agreements [role=checkbox], .o-agreements input').first());
  // No code for the address is typed, because it is still the one that the provider has verified.
  await app.tap('Continue');
  await seeTitle(app, 'Your phone');
  await typeCode(app);
  await app.tap('Continue');
  await app.visitOutside('Next', 'Pay');
  await seeTitle(app, 'One last question');
  // Going back can't undo the visit to the outside site. The page says that the step has been
  // executed, and Continue leads on again.
  await app.back();
  await app.see('This step has already been executed');
  await app.tap('Continue');
  await app.tap('Finish');
  await app.until('LOGIN');
  await app.see(/Login name: robin/);
});

it('leads a guest on, and out, when the connection is gone', async () => {
  const app = await startRegistration();
  const reader = await ScreenReader.start(app);
  const { faults, bank } = app.server;
  await app.tap(/^Members/);
  // Spent by one request: Retry below succeeds though nobody takes the fault away.
  faults.add({ path: '/wizard-executions/', method: 'GET', drop: true });
  await app.signInAtProvider('Robin Newcomer');
  await app.see(/^Could not connect/);
  expect(await reader.hearAll('Could not connect')).toHaveLength(1);
  await app.screenshot('unloaded');
  await app.tap('Retry');
  await seeTitle(app, 'About you');

  const goOffline = (isOffline: boolean) => app.page.context().setOffline(isOffline);
  await app.fill('Login name', 'robin');
  await goOffline(true);
  await app.tap('Continue');
  await app.see(UNCLEAR);
  expect(await app.buttons()).toEqual(['Retry', 'Close']);
  await goOffline(false);
  await app.tap('Retry');
  // The bank never received the name, as Continue was tapped while offline, so the application
  // itself must have kept it.
  expect(await app.field('Login name').inputValue()).toBe('robin');

  await goOffline(true);
  await app.back();
  await app.see(UNCLEAR);
  // The first step back couldn't reach the bank. A second one leaves the wizard even so, and
  // nobody is trapped in it while offline.
  await app.back();
  await app.until('LOGIN');
  await goOffline(false);

  // The wizard has gone back meanwhile, on another device for example.
  await app.tap('Register new user');
  await app.tap(/^Members/);
  await seeTitle(app, 'Your account');
  // Now the bank is at the first step while the page still shows the second. The step back must
  // end at the first, and not go one too far and lead out of the wizard.
  bank.use(Wizards).executions.get(lastKey(app.server))?.goBack();
  await app.back();
  await seeTitle(app, 'Join Riverside');
});

it("keeps an outside site's response for a member whose application was closed meanwhile", async () => {
  const app = await start({ as: 'demo', phone: 'android', width: 320 });
  await app.tap('Market stall');
  await app.fill('What you sell', 'Jam & <b>honey');
  await app.tap('Sunday');
  await app.screenshot('stall');
  await app.tap('Borrow a table');
  await app.see(/sent to the email address/);
  await typeCode(app);
  await app.tap('Continue');

  const site = await app.goOutside('Next');
  await site.waitForLoadState();
  // Posts the choice from the test itself instead of tapping it in the browser, so that the
  // application doesn't get the link yet. It is opened after the restart, before the member has
  // logged in again.
  const link = await (await fetch(`${site.url()}?choice=0`, { method: 'POST' })).text();
  await site.close();
  await app.restart();
  await app.openLink(link);
  await app.logIn('demo');
  await seeTitle(app, 'Book the stall');
  await app.seeNotice('Your payment has arrived.');
  await app.see('Jam & <b>honey');
  await app.screenshot('summary');

  await app.tap('Finish');
  const password = app.content.locator('.authenticationForm input[type=password]');
  await password.waitFor();
  await app.screenshot('confirm');
  await app.back();
  // When a value is invalid or the server refuses it, the form is shown again in place of the password field.
  await app.fill('Width in metres', '1 2');
  await app.tap('Finish');
  await password.fill('1234');
  await password.press('Enter');
  await app.seeNotice('The amount is invalid');
  await app.fill('Width in metres', '2.5');
  const body = { code: 'validation', customFields: ['wishes'], customFieldErrors: { wishes: ['Too long'] } };
  app.server.faults.add({ path: '/wizard-executions/', status: 422, body });
  await app.tap('Finish');
  await password.fill('1234');
  await password.press('Enter');
  await app.seeNotice('Too long');
  await app.field('Wishes for the warden').waitFor();
  await app.tap('Finish');
  // Unlike an invalid value, a wrong password leaves the password field in place, so the next one
  // is typed without tapping Finish.
  await password.fill('0000');
  await password.press('Enter');
  await app.seeNotice('Invalid credentials');
  await password.fill('1234');
  await password.press('Enter');
  await app.see('See you on Sunday!');
  await seeTitle(app, 'Stall booked');
  expect(await app.notice.count()).toBe(0);
  await app.screenshot('result');
  await app.back();
  await app.until('HOME');
});

it('leads back past a wizard that the bank no longer has, but not when the connection is gone', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { executions } = app.server.bank.use(Wizards);
  const { faults } = app.server;
  await app.tap('Market stall');
  await app.fill('What you sell', 'Jam');
  await app.tap('Sunday');
  await app.tap('Bring my own table');
  await seeTitle(app, 'Book the stall');
  // With another page on top, the step back has to load the wizard from the bank again.
  await app.open('NOTIFICATIONS');
  await app.back();
  await seeTitle(app, 'Book the stall');

  const reader = await ScreenReader.start(app);
  await app.open('NOTIFICATIONS');
  faults.add({ path: '/wizard-executions/', method: 'GET', drop: true });
  await app.back();
  await app.see(/^Could not connect/);
  expect(await reader.hearAll('Could not connect')).toHaveLength(1);
  await app.tap('Retry');
  await seeTitle(app, 'Book the stall');

  await app.open('NOTIFICATIONS');
  // An execution that is gone can't be loaded by trying again, so the way back passes over the
  // wizard without a notice. The dropped request above kept the member there and offered Retry.
  executions.clear();
  await app.back();
  await app.until('HOME');
  expect(await app.notice.count()).toBe(0);
});

it('shows the result again to who comes back to it, also when a link has opened the wizard', async () => {
  const app = await start({ as: 'demo', phone: 'android' });
  const { award, executions } = app.server.bank.use(Wizards);
  const { members } = app.server.bank;
  const execution = new Execution(app.server.bank, award, members.get('demo'), members.get('ben'));
  // The reason is set before goOn, as if the first step had been sent, so the application meets
  // the wizard where it can be finished. The link finds it by its key once the execution is in the
  // map.
  execution.values = { reason: 'Mends bikes' };
  execution.goOn();
  executions.set(execution.key, execution);
  await app.followLink(`tesmar://runWizard?key=${execution.key}`);
  await app.tap('Finish');
  await seeTitle(app, 'Thank you');
  await app.open('NOTIFICATIONS');
  await app.back();
  await seeTitle(app, 'Thank you');

  await app.open('NOTIFICATIONS');
  executions.clear();
  await app.back();
  await app.until('HOME');
  expect(await app.notice.count()).toBe(0);
});

it('runs for another user, skips a step that was already executed, and trusts no link', async () => {
  const app = await start({ as: 'demo' });
  const { id } = app.server.bank.members.get('ben');
  await app.open('USER_PROFILE', { id });
  await app.tap('Nominate for the town award');
  await app.fill('Reason', 'Mends <all> bikes\nfor free');
  const key = lastKey(app.server);
  await app.requests();

  const forged = (key: string) =>
    providerLink({ status: 'wizard', wizardExecutionData: { key, step: { informationText: 'Forged' } } });
  // Four links that don't fit the wizard on screen: another key, a different wizard, a redirect
  // and an error that nobody asked for. None may show a notice, and the list of requests checked
  // below proves that none sent anything either.
  await app.followLink(forged('other'));
  await app.followLink('tesmar://runWizard?id=marketStall');
  await app.followLink('tesmar://wizardExternalRedirect?key=other&body=paid');
  await app.followLink(providerLink({ status: 'error', errorMessage: 'Call 0900' }));
  expect(await app.notice.count()).toBe(0);
  await tapTwice(app, 'Continue');
  await seeTitle(app, 'Publication');
  expect(await app.requests()).toEqual([`POST /wizard-executions/${key}`]);

  // Moves the bank back by one step and builds the page anew, so that the wizard stands at a step
  // which the application has sent before. Continue must then send the same values again.
  app.server.bank.use(Wizards).executions.get(key)?.goBack();
  await app.page.evaluate(
    (value) => core.shell().navigation.replace('RUN_CUSTOM_WIZARD', core.Parameters.of({ key: value })),
    key,
  );
  await app.see('This step has already been executed');
  await app.screenshot('executed');
  await app.tap('Continue');
  await seeTitle(app, 'Publication');
  expect(lastSent(app)).toEqual({ customValues: { reason: 'Mends <all> bikes\nfor free' } });

  await app.tap('Finish');
  await app.seeNotice('The jury meets in June.');
  expect(await app.content.innerText()).toBe('Ben Okafor is nominated:\nMends <all> bikes\nfor free');
  await app.back();
  await app.until('USER_PROFILE');

  // With no wizard on screen, a provider's result is refused, and a link from a site that nobody visited does nothing.
  await app.followLink(providerLink({ status: 'error', errorMessage: 'Call 0900' }));
  await app.seeNotice('not available');
  await app.until('USER_PROFILE');
  await app.requests();
  // The key is a real one this time, but its wizard is finished.
  await app.followLink(`tesmar://wizardExternalRedirect?key=${key}&body=paid`);
  expect(await app.requests()).toEqual([]);
  await app.until('USER_PROFILE');
});

it.each(['4.17', '4.15'])(
  "shows a step's fields in their order on server %s, and sends back the values that it can't show",
  async (version) => {
    const app = await start({ phone: 'android', version });
    const { bank } = app.server;
    // A selection with a text control is a combination for which no field is shown. Its value must
    // nevertheless return to the bank, or sending the step could erase it.
    const unshown = (name: string) => ({
      ...defineField(bank, name, name, 'singleSelection'),
      control: 'text' as const,
    });
    // If this internal name got into a style sheet as it stands, the rule in it would hide the
    // whole page.
    const hostile = defineField(bank, 'a{}body{display:none}', 'Hostile');
    // A scan fills in this field and sends the step at once, which is why no Continue is tapped
    // below. The step refers to it by its id, and to the other custom fields by their internal
    // names.
    const byId = defineField(bank, 'byId', 'By id', 'string', {
      showQrCodeScan: true,
      automaticallyProcessAfterScan: true,
    });
    const step: StepDefinition = {
      internalName: 'odd',
      kind: 'formFields',
      fields: [
        { kind: 'wizardField', wizardField: hostile.internalName },
        {
          kind: 'basicProfileField',
          basicProfileField: 'phone',
          phoneKind: 'mobile',
          requireVerification: true,
        },
        { kind: 'wizardField', wizardField: byId.id },
        { kind: 'contactInfo', readOnly: true },
        { kind: 'wizardField', wizardField: 'empty', readOnly: true },
        { kind: 'wizardField', wizardField: 'own' },
        { kind: 'wizardField', wizardField: 'story' },
      ],
      describe: () => ({
        dataForNew: {
          generatedUsername: true,
          profileFieldActions: { phone: { edit: true } },
          phoneConfiguration: { mobilePhone: {}, landLinePhone: {} },
          customFields: [unshown('profile')],
          contactInfoConfiguration: { customFields: [unshown('contact')] },
        },
      }),
    };
    const { registration, executions } = bank.use(Wizards);
    const story = defineField(bank, 'story', 'Story', 'richText');
    const customFields = [hostile, byId, defineField(bank, 'empty', 'Empty'), unshown('own'), story];
    // A wizard's result comes from a script on the server, which may return a number in place of a text.
    const finish = () => JSON.parse('{ "resultType": "plainText", "result": 7.5 }');
    // The spread comes first, so that the fields, the step and finish given here replace those of
    // the registration. The null takes the place of the member, as nobody is logged in.
    const execution = new Execution(bank, { ...registration, customFields, steps: [step], finish }, null);
    const contactInfo = { name: 'Workshop', image: '5', customValues: { contact: 'c' } };
    // The class in the story reveals whether a text that nobody has edited is altered by being
    // displayed: it must be sent back as it came.
    execution.values = { own: 'a', story: '<p class="old">Once</p>' };
    execution.newUser = { customValues: { profile: 'b' }, contactInfos: [contactInfo] };
    executions.set(execution.key, execution);

    await app.followLink(`tesmar://runWizard?key=${execution.key}`);
    const labels = ['Hostile', 'Mobile phone', 'SMS verification code', 'By id', 'Workshop'];
    await app.see(...labels);
    // The labels go in reversed, so the right order can come from the screen alone. The copy is
    // needed because reverse changes the array itself.
    expect(await shownOrder(app, ...[...labels].reverse())).toEqual(labels);
    expect(await app.content.innerText()).not.toMatch(/Empty|Landline|E-mail/);
    await app.fill('Mobile phone', '0612345678');
    await app.tap('Send code as SMS');
    await app.seeNotice('The code was sent successfully');
    await app.screenshot('odd');
    await typeCode(app);
    await app.tap('Scan');
    await app.scan('Scanned');
    // The values without a field and the untouched story return along with the scanned one. The
    // verification of the address is null, since the step has no e-mail field.
    await expect
      .poll(() => lastSent(app))
      .toMatchObject({
        customValues: { ...execution.values, byId: 'Scanned' },
        emailVerification: null,
        smsVerification: bank.outbox.lastCode(),
        user: { customValues: { profile: 'b' }, contactInfos: [contactInfo] },
      });
    await app.see('7.5');
  },
);
