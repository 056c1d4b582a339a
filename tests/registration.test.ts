/*
 * Takes people through registration in a browser: guests, guests who come from an identity
 * provider, and users whom a broker or a point of sale registers. The helpers fill in the common
 * parts of the form, and each test then varies the server's version, its answers or the order of
 * steps. Three things are compared: what the screen says, what the application sent to POST
 * /users, and what the bank stored. Faults and settings that concern the start of the application
 * are put in place before start is called.
 */
import { expect, it } from 'vitest';
import type { UserDataForNew } from '@/rest/model/users/UserDataForNew';
import { ISSUED_CARDS } from '../demo/cards';
import { Cards } from '../demo/server/features/cards/Cards';
import { Captchas } from '../demo/server/features/confirmation/captchas';
import { Registrations } from '../demo/server/features/registration/Registrations';
import { journey } from './journey';
import type { App } from './journey/App';
import { copyCaptcha } from './journey/confirming';
import { findPasswordBoxes } from './journey/inspect';

const { start, demonstrate } = journey();

/**
 * As HTML this would run a script as soon as the image failed to load. The first test registers it
 * as a name and expects the bank to hold it unchanged, character for character.
 */
const HOSTILE = '<img src=x onerror=alert(1)>';

async function fillNames(app: App, name: string, username: string): Promise<void> {
  await app.fill('Name', name);
  await app.fill('Login name', username);
  await app.fill('E-mail', `${username}@example.org`);
}

/**
 * Another confirmation than the default makes the two entries differ, which the form must refuse.
 */
async function fillPassword(app: App, confirmation = 'secret'): Promise<void> {
  await app.fill('Enter Password', 'secret');
  await app.fill('Enter confirmation for Password', confirmation);
}

/** Opens the registration from the login page, and fills in Robin's data. */
async function fillRegistration(app: App, { hasProviders = true } = {}): Promise<void> {
  await app.tap(app.content.locator('#register'));
  await app.tap(/^Members/);
  // Without identity providers the choice of a group leads straight to the form, and there is no
  // such button to tap.
  if (hasProviders) await app.tap('Fill-in the registration form');
  await fillNames(app, 'Robin', 'robin');
  await app.fill('Mobile phone', '0612345678');
  await app.fill('Address line 1', 'Mill Lane 3');
  await app.fill('City', 'Riverside');
  await fillPassword(app);
  await app.tap(app.content.locator('.o-agreements').getByRole('checkbox').first());
  await copyCaptcha(app);
}

/**
 * A switch, so a second tap would turn the address on again. While it is off, the form can be sent
 * without a street and a city.
 */
const switchAddressOff = (app: App) => app.tap('Address');

it('registers a guest with all that the form asks, marks what is refused, and lets them log in', async () => {
  const app = await start({ phone: 'android' });
  await app.openLogin();
  await app.tap(app.content.locator('#register'));
  await app.until('PUBLIC_INITIAL_GROUP_SELECT');
  await app.screenshot('groups');
  await app.tap(/^Members/);
  await app.until('PUBLIC_REGISTRATION');
  await app.screenshot('providers');
  await app.tap('Fill-in the registration form');
  await app.screenshot('form');
  // This first attempt is wrong on purpose: a login name in use, a phone number of two digits, no
  // city, and a confirmation with two letters swapped.
  await fillNames(app, HOSTILE, 'ben');
  await app.fill('Mobile phone', '61');
  await app.fill('Website', 'https://robin.example.org');
  await app.fill('Address line 1', 'Mill Lane 3');
  await app.chooseImage();
  await app.choose('Security question', 'In which street did you grow up?');
  // The space at the end must be gone from the request: 'Elm Street ' is sent as 'Elm Street'.
  await app.fill('Answer', 'Elm Street ');
  await fillPassword(app, 'secrte');
  await copyCaptcha(app);
  await app.screenshot('formEnd');

  await app.tap('Register');
  await app.seeNotice('Login name is already in use.');
  await app.screenshot('refused');
  // All refused fields are marked after a single attempt, in the order of the form, although the
  // notice may start with just one of them.
  expect(await app.markedFields()).toEqual([
    'Login name',
    'E-mail',
    'Mobile phone',
    'City',
    'Enter confirmation for Password',
  ]);
  // The form keeps its values when the user goes back to the choice of identity providers: only the refused fields are
  // filled in again.
  await app.back();
  await app.see('Fill-in the registration form');
  expect(await app.notice.count()).toBe(0);
  await app.tap('Fill-in the registration form');
  await app.fill('Login name', 'robin');
  await app.fill('E-mail', '<b>robin</b>@example.org');
  await app.fill('Mobile phone', '0612345678');
  await app.fill('City', 'Riverside');
  // Both password fields are typed again, but the captcha is not: what was copied before the first
  // attempt still counts.
  await fillPassword(app);
  await app.tap(app.content.getByRole('checkbox', { name: 'Terms of use' }));
  await app.tap('Register');
  await app.until('LOGIN');
  await app.seeNotice('E-mail: <b>robin</b>@example.org');
  await app.screenshot('registered');

  // The last request is the one that succeeded. The question goes out as its internal value
  // 'street', not as the text that was chosen.
  expect(app.sent('POST /users').at(-1)).toMatchObject({
    acceptAgreements: ['1'],
    securityQuestion: 'street',
    securityAnswer: 'Elm Street',
    skipActivationEmail: false,
    userAgentId: expect.any(String),
  });
  // The bank's number has the country's prefix and no leading zero: 0612345678 becomes +31
  // 612345678. The country and the location were not typed by the test, so the form and the server
  // have to supply them.
  expect(app.server.bank.members.get('robin')).toMatchObject({
    name: HOSTILE,
    customValues: { website: 'https://robin.example.org' },
    phones: [{ kind: 'mobile', number: '+31 612345678' }],
    addresses: [{ name: 'Home', country: 'NL', location: { latitude: expect.any(Number) } }],
    images: [{}],
  });
  await app.submitLogin('robin', 'secret');
  // After the first login the phone shows a dialog of its own. Refusing it must not keep the user
  // from HOME.
  await app.tapOnPhone('Refuse');
  await app.until('HOME');
});

it('registers at an old server, which uses the captcha of another service', async () => {
  // The server is created apart from the application, because the captcha provider has to be set
  // before the application starts.
  const server = await demonstrate({ version: '4.12', options: { phonesAddressAboveFields: false } });
  server.bank.use(Captchas).provider = 'recaptchaV2';
  const app = await start({ server, width: 320 });
  await app.openLogin();
  // The link names the group, so the page to choose one is skipped.
  await app.followLink('tesmar://register?group=shops');
  await app.until('PUBLIC_REGISTRATION');
  await app.screenshot('narrow');
  const labels = await app.content.locator('.fieldLabel').allTextContents();
  // With phonesAddressAboveFields off, the address comes below the profile fields, so City has to
  // follow About.
  expect(labels.indexOf('City')).toBeGreaterThan(labels.indexOf('About'));
  await fillNames(app, 'Mill Shop', 'mill');
  await app.fill('Address line 1', 'Mill Lane 3');
  await app.fill('City', 'Nowhere');
  await fillPassword(app);
  // This captcha appears after the tap on Register and sits in a frame of its own. It has to be
  // passed again for each attempt.
  const pass = async () => {
    await app.tap('Register');
    await app.page.frameLocator('.recaptcha iframe').getByRole('checkbox').click();
  };
  await pass();
  // The first attempt passes the captcha but is refused for the agreements, which one checkbox
  // accepts all together here.
  await app.seeNotice('You have to accept');
  await app.tap(app.content.locator('.acceptAll').getByRole('checkbox'));
  await pass();
  await app.until('LOGIN');
  await app.seeNotice('You will receive an E-mail');
  const sent = app.sent('POST /users').at(-1);
  expect(sent).toMatchObject({ acceptAgreement: true });
  // This server gets the single flag acceptAgreement. The other properties must be absent
  // altogether: even a null value would fail this check.
  for (const absent of ['acceptAgreements', 'userAgentId', 'mobilePhones', 'addresses.0.location']) {
    expect(sent).not.toHaveProperty(absent);
  }

  // The code comes from the message that the bank sent last. The same link is followed twice, and
  // the second time it must be recognized as used.
  await app.followLink(`tesmar://validateRegistration?key=${server.bank.outbox.lastCode()}`);
  await app.seeNotice('Login name: mill');
  await app.followLink(`tesmar://validateRegistration?key=${server.bank.outbox.lastCode()}`);
  await app.seeNotice('This link was used already');
});

it('registers a guest although the countries and the text of an agreement did not load, and loads both again', async () => {
  const server = await demonstrate();
  // A form that needs the countries loads them again.
  server.faults.add({ path: '/addresses/countries', drop: true });
  // The fault exists before the start, so it already hits the application's first attempt to load
  // the countries.
  const app = await start({ server });
  app.server.faults.add({ path: '/agreements/1/content', drop: true, times: 2 });
  await app.openLogin();
  await fillRegistration(app);
  const open = () => app.tap(app.content.getByRole('button', { name: 'Terms of use' }));
  // The first tap ends in a notice about the connection. The second must ask the server again
  // instead of remembering the failure.
  await open();
  await app.seeNotice('Could not connect');
  await open();
  await app.see(/^Members pay each other fairly/);
  await app.tap('Close');
  await app.tap('Register');
  await app.until('LOGIN');
  // The prefix +31 shows that the countries arrived in the end. The comparison with a list of one
  // element also proves that just one registration was sent.
  expect(app.sent('POST /users')).toMatchObject([{ mobilePhones: [{ number: '+31 0612345678' }] }]);
});

it('proposes a new member at the login, and still lets in those whom the phone knows', async () => {
  const app = await start({ as: 'ben' });
  await app.openLogin();
  // Ben is the user whom this phone knows. Registration starts from the entry for a new user, and
  // afterwards the login page must propose Robin without losing Ben.
  await app.tap('Select or remove user');
  await app.tap('Add new user');
  await fillRegistration(app);
  await app.tap('Register');
  await app.seeNotice('Thank you for registering');
  await app.see('Robin');
  await app.tap('Select or remove user');
  await app.tap('Ben Okafor');
  await app.submitLogin('ben');
  await app.until('HOME');
  await app.openLogin();
  await app.tap('Select or remove user');
  await app.tap('Robin');
  await app.submitLogin('robin', 'secret');
  await app.until('HOME');
});

it("accepts a provider's response only when it was requested", async () => {
  const app = await start({ phone: 'android' });
  const { bank } = app.server;
  // The token belongs to a real session of Ben, so the bank itself would accept it. What must stop
  // the link is that the application has not asked for any response.
  const stranger = {
    status: 'registrationDone',
    sessionToken: bank.sessions.start(bank.members.get('ben')).token,
  };
  // The JSON has to be encoded, because it would otherwise break the query of the link.
  const forged = `tesmar://identityProviderRegister?result=${encodeURIComponent(JSON.stringify(stranger))}`;
  await app.openLogin();
  await app.followLink(forged);
  await app.seeNotice('not available');
  await app.until('LOGIN');

  await app.open('PUBLIC_REGISTRATION', { group: 'members' });
  // The server names an address that is no web page. The application must show a notice instead of
  // opening it, and the link that follows must find no request to answer.
  app.server.faults.add({ path: '/register', method: 'POST', status: 200, body: { url: 'tel:112' } });
  await app.tap(/^Continue with/);
  await app.notice.waitFor();
  await app.followLink(forged);
  await app.signInAtProvider('Dana Demmer');
  await app.seeNotice('is registered already');
  // The link comes right before a genuine sign-in and must not disturb it: the login name in the
  // form is Sam's, as given by the provider.
  await app.followLink(forged);
  await app.signInAtProvider('Sam Secret');
  await expect.poll(() => app.field('Login name').inputValue()).toBe('sam.secret');
  // The absence of this request shows that the application never began to use the session from the
  // link.
  expect(await app.requests()).not.toContain('GET /auth');
  await app.fill('E-mail', 'secret@example.org');
  await switchAddressOff(app);
  await fillPassword(app);
  await app.tap(app.content.getByRole('checkbox', { name: 'Terms of use' }));
  await copyCaptcha(app);
  await app.tap('Register');
  await app.until('LOGIN');
  // The id ties the registration to the sign-in at the provider, and it must be sent with the rest
  // of the form.
  expect(app.sent('POST /users')).toMatchObject([{ identityProviderRequestId: expect.any(String) }]);
  expect(bank.members.get('sam.secret').addresses).toEqual([]);

  // The phone ends the application while the user is on the identity provider's site.
  await app.open('PUBLIC_REGISTRATION', { group: 'members' });
  const site = await app.goOutside(/^Continue with/);
  await site.close();
  await app.restart();
  // The same link that was refused above is accepted now, because a request is open and has
  // survived the restart. The user still lands on the login page and has to log in there.
  await app.followLink(forged);
  await app.seeNotice('Now you can login');
  await app.until('LOGIN');

  // With this setting the sign-in at the provider is enough: no form follows, and the newcomer
  // goes straight to the agreements.
  bank.use(Registrations).trustsProviders = true;
  await app.open('PUBLIC_REGISTRATION', { group: 'members' });
  await app.signInAtProvider('Robin Newcomer');
  await app.until('PENDING_AGREEMENTS');
});

it('lets a broker register others, and forgets a card that was refused', async () => {
  const app = await start({ as: 'broker', phone: 'android' });
  const { members } = app.server.bank;
  // Opened without a group, the page has nothing to register for and must say so.
  await app.beginToOpen('USER_REGISTRATION');
  await app.seeNotice('not available');
  await app.tap(app.content.locator('.ha-registerUser'));
  await app.until('REGISTER_TYPE_SELECT');
  // The page to choose a group is skipped when there is only one, also on the way back.
  await app.tap('Register user');
  await app.until('USER_REGISTRATION');
  await app.field('Enter Password').waitFor();
  await app.back();
  await app.until('REGISTER_TYPE_SELECT');

  await app.tap('Register and assign user');
  await app.tap(/^Members/);
  await app.until('USER_REGISTRATION');
  await fillNames(app, 'Kim Lee', 'kim');
  await switchAddressOff(app);
  // A broker need not set a password, so the fields stay hidden until the switch is on.
  expect(await app.field('Enter Password').count()).toBe(0);
  // The broker types a password, but then turns "Assign password" off: the password must not be sent.
  await app.tap('Assign password');
  await fillPassword(app);
  await app.tap('Assign password');
  // The switch starts on, so this tap turns the e-mail off, and skipActivationEmail must be true
  // below.
  await app.tap('Send activation E-mail');
  await app.screenshot('managed');
  await app.tap('Register and personalize card');
  // Ben's card has a holder already. The request carries its token and is refused. The plain
  // Register afterwards must leave the token out, or it would be refused for the same reason.
  await app.holdCard('ben');
  await app.seeNotice('already assigned to other user');
  expect(app.sent('POST /users')).toMatchObject([{ nfcToken: { token: ISSUED_CARDS.ben.token.tokenValue } }]);
  await app.tap('Register');
  await app.until('USER_PROFILE');
  await app.seeNotice('successfully registered');
  const sent = app.sent('POST /users').at(-1);
  expect(sent).toMatchObject({ skipActivationEmail: true, passwords: [{ value: '' }] });
  expect(sent).not.toHaveProperty('nfcToken');
  // Compares the objects themselves, so the broker must be the very member in the bank and not a
  // copy.
  expect(members.get('kim').broker).toBe(members.get('broker'));

  // Frees the card of demo so that it can be given away. Object.assign returns the stored card
  // itself, which is why its new holder can be read at the end. If no card were found, the empty
  // object would keep its null holder and the last check would fail.
  const { tokenTypeId, tokenValue } = ISSUED_CARDS.demo.token;
  const card = Object.assign(app.server.bank.use(Cards).find(tokenTypeId, tokenValue) ?? {}, {
    holder: null,
  });
  await app.open('USER_REGISTRATION', { group: 'members' });
  // Once the user goes on without a card, the application stops waiting for one.
  const listening = app.page.locator('#pretendPhone .listening');
  await app.tap('Register and personalize card');
  await listening.waitFor({ state: 'attached' });
  // The names are still empty, so this attempt does not leave the page, and the form can be filled
  // in below. Waiting for a card must end nevertheless.
  await app.tap('Register');
  await listening.waitFor({ state: 'detached' });
  await fillNames(app, 'Jo Lee', 'jolee');
  await switchAddressOff(app);
  await app.tap('Register and personalize card');
  await app.holdCard('demo');
  await app.until('USER_PROFILE');
  expect(card.holder).toBe(members.get('jolee'));
});

it('shows values that the server has fixed as text, and omits fields that nobody may fill in', async () => {
  const app = await start();
  // The e-mail address and the mobile phone have a value but no right to edit, so they appear as
  // text. The image, the landline and the rank have neither and are omitted. The login name is
  // missing because the server generates it.
  const data: UserDataForNew = {
    group: { id: '9' },
    generatedUsername: true,
    user: { email: 'invited@example.org', mobilePhones: [{ number: '+31612345678' }] },
    profileFieldActions: { name: { edit: true }, email: {}, phone: {}, image: {} },
    customFields: [{ id: '5', internalName: 'rank', name: 'Rank', type: 'string', control: 'text' }],
    phoneConfiguration: { mobilePhone: {}, landLinePhone: {} },
    imageConfiguration: { manage: true },
    passwordTypes: [{ id: '1', name: 'Password', internalName: 'login' }],
  };
  app.server.faults.add({ path: '/users/data-for-new', status: 200, body: data });
  app.server.faults.add({ path: '/api/users', method: 'POST', status: 201, body: { status: 'inactive' } });
  await app.openLogin();
  await app.open('PUBLIC_REGISTRATION', { group: '9' });
  expect(await app.content.locator('.fieldLabel:visible').allTextContents()).toEqual([
    'Name',
    'E-mail',
    'Mobile phone',
    'Enter Password',
    'Enter confirmation for Password',
  ]);
  // Nobody knows the login name yet, so browsers save nothing.
  expect(await findPasswordBoxes(app)).toEqual([
    'Enter Password: one-time-code of "-"',
    'Enter confirmation for Password: one-time-code of "-"',
  ]);
  // Although no login name is shown, the page must contain exactly one element that tells browsers
  // where it belongs.
  expect(await app.content.locator('[autocomplete=username]').count()).toBe(1);
  await app.fill('Name', 'Ida');
  // Waiting begins before the tap, since the request could otherwise be gone before anyone listens
  // for it.
  const [request] = await Promise.all([app.page.waitForRequest('**/api/users'), app.tap('Register')]);
  // The fixed values are sent along with the name that was typed. The login name is null, for the
  // server to fill in.
  expect(request.postDataJSON()).toMatchObject({
    group: '9',
    name: 'Ida',
    username: null,
    email: 'invited@example.org',
    mobilePhones: [{ kind: 'mobile', number: expect.stringMatching(/^\+31 ?612345678$/) }],
  });
  await app.seeNotice('activated by the administration');
});

it('stays a point of sale after it has registered somebody', async () => {
  const server = await demonstrate();
  const { members, views } = server.bank;
  views.permissions.add(() => ({ users: { registerAsMember: true } }));
  const data: UserDataForNew = { group: { id: '9' }, profileFieldActions: { name: { edit: true } } };
  // The registration is answered with Ben's id, so that the profile which opens afterwards belongs
  // to a member who exists in the bank.
  const user = { id: members.get('ben').id };
  // With a single group there is nothing to choose, so the button leads directly to the form.
  server.faults.add({ path: '/users/groups-for-registration', status: 200, body: [data.group] });
  server.faults.add({ path: '/users/data-for-new', status: 200, body: data });
  server.faults.add({ path: '/api/users', method: 'POST', status: 201, body: { status: 'active', user } });
  const app = await start({ server, pointOfSale: 'shop-pos' });
  await app.tap('Register user');
  await app.until('USER_REGISTRATION');
  await app.tap('Register');
  await app.seeNotice('the user is successfully registered');
  // The profile opens as it does for a broker. Had the application taken the new user for a guest,
  // it would have gone to the login page.
  await app.until('USER_PROFILE');
});

it.each(['4.10', '4.13', '4.15'])(
  'lets a newcomer register, find a shop and edit their data on %s',
  async (version) => {
    const app = await start({ version });
    await app.openLogin();
    // Version 4.10 offers no identity providers, so the form follows the choice of a group at
    // once.
    await fillRegistration(app, { hasProviders: version !== '4.10' });
    await app.tap('Register');
    await app.seeNotice('Thank you for registering');
    await app.logIn('robin', 'secret');

    await app.tap(app.content.locator('.ha-searchUsers'));
    await app.tap('Filters');
    await app.fill('City', 'Riverside');
    await app.choose('Groups', 'Shops');
    await app.tap('Search');
    await app.tap('Corner Bakery');
    await app.tap('Pay user');
    await app.until('MAKE_PAYMENT');

    // Robin exists in the bank only after the registration, so the member cannot be looked up
    // earlier. The confirmation is set before the profile opens, and the edits below then go
    // through without a further password.
    const robin = app.server.bank.members.get('robin');
    robin.confirmation = 'none';
    await app.open('MY_PROFILE');
    await app.tap('Address details');
    await app.fill('Zip code', '7412');
    await app.tap('Save');
    await app.seeNotice('The address has been edited');
    await app.tap('Edit');
    await app.tap('Remove');
    await app.tap('Yes');
    await app.seeNotice('The phone has been removed');
    // Reads the same object as above, which shows the edits because the bank changes its members
    // in place.
    expect(robin).toMatchObject({ phones: [], addresses: [{ zip: '7412' }] });
  },
);
