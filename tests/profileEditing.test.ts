/*
 * Edits profiles, public contacts, addresses and phones through the app's pages, and checks the
 * result on the demonstration server's own member objects or in the request that was sent. The
 * tests with a real save read the bank, where the objects found before an edit show its outcome
 * afterwards. The last test goes through saveWith instead, which feeds prepared data to the page
 * and returns the body of the PUT. Faults put on the server replace its next matching answers, so
 * they have to be added before the tap that causes the request.
 */
import { expect, it } from 'vitest';
import type { AddressData, PhoneData, UserDataForEdit } from '@/rest/model/users/profileEditing';
import { PublicContacts } from '../demo/server/features/users/PublicContacts';
import { journey } from './journey';
import type { App } from './journey/App';
import { confirmWithPassword, enterPassword, holdAnswer } from './journey/paying';

const { start } = journey();

/**
 * Markup used as a plain value. The tests expect it back character for character, both on the page
 * and in what is stored or sent.
 */
const HOSTILE = '<img src=x onerror=alert(1)>';

/** Opens the page with this data in place of the demonstration's, edits, saves, and returns what was sent. */
async function saveWith(
  app: App,
  anchor: Parameters<App['open']>[0],
  data: object,
  edit: () => Promise<void>,
) {
  // The data are loaded again before the save.
  for (let time = 0; time < 2; time++) {
    // A fault is used up by one request, so two loads need two of them.
    app.server.faults.add({ path: '/7/data-for-edit', status: 200, body: data });
  }
  // The PUT gets an empty 204 in place of the server's own answer, so callers judge the request
  // that was sent and not the stored member.
  app.server.faults.add({ path: '/7', method: 'PUT', status: 204 });
  await app.open(anchor, { id: '7' });
  await edit();
  // Waiting starts together with the tap. If it started after the tap, the request could already
  // be gone and the wait would run into its timeout.
  const [request] = await Promise.all([
    app.page.waitForRequest((sent) => sent.method() === 'PUT'),
    app.tap('Save'),
  ]);
  await app.until('HOME');
  return request.postDataJSON();
}

it('shows a long text whole at once, so that nothing below it jumps', async () => {
  const app = await start({ as: 'shop', width: 320 });
  await app.page.evaluate(() => {
    const heights = new Set<number>();
    Object.assign(window, { heights });
    const follow = () => {
      // The next page is in the document before it is on screen.
      const height = document.querySelector('main > :not([data-unseen]) textarea')?.clientHeight;
      // A missing box or a height of 0 is not yet a shown text and is skipped. The set keeps each
      // distinct height once, so a box that grows after it appears leaves two entries.
      if (height) heights.add(height);
      requestAnimationFrame(follow);
    };
    follow();
  });
  await app.open('EDIT_USER');
  await app.page.waitForTimeout(500);
  // The expression is a string because heights exists only as a global of the page, unknown to the
  // types here. A second height would mean that the box changed its size while being shown.
  const [height, other] = await app.page.evaluate<number[]>('[...heights]');
  expect(other).toBeUndefined();
  // A box as high as its scrollHeight shows its text without scrolling.
  expect(height).toBe(await app.field('About').evaluate((box) => box.scrollHeight));
});

it('edits the profile and a public contact, and shows the form again when a value is refused', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  const demo = bank.members.get('demo');
  await app.open('EDIT_USER');
  await app.screenshot('editUser');
  await app.fill('Name', HOSTILE);
  await app.fill('E-mail', 'ben@example.org');
  await app.tap('Next');
  // Going back after Next must keep what was typed. The values are not filled in again, and the
  // refusal that follows is about the address entered above.
  await app.back();
  await confirmWithPassword(app);
  await app.seeNotice('E-mail is already in use.');
  expect(await app.markedFields()).toEqual(['E-mail']);
  await app.fill('E-mail', 'dana@example.org');
  await confirmWithPassword(app);
  await app.until('HOME');
  await app.seeNotice('Profile has been edited');
  await app.see(`Welcome back ${HOSTILE}`);
  // demo is the member object of the server itself, fetched before the edit, so this reads what
  // the save has stored.
  expect(demo).toMatchObject({
    name: HOSTILE,
    email: 'dana@example.org',
    customValues: { district: expect.any(String) },
  });

  await app.open('USER_PROFILE', { id: demo.id });
  await app.tap('New public contact');
  await app.until('EDIT_CONTACT_INFO');
  await app.fill('Name', 'Choir');
  await app.fill('Landline phone', '12');
  await app.fill('Opening hours', 'Mondays');
  await app.chooseImage();
  await app.screenshot('contactInfo');
  await confirmWithPassword(app);
  await app.seeNotice('Phone number is invalid.');
  expect(await app.markedFields()).toEqual(['Landline phone']);
  await app.fill('Landline phone', '551234567');
  await app.fill('Landline phone extension', '007');
  await confirmWithPassword(app);
  await app.until('USER_PROFILE');
  // New contacts are added at the end. The same object is checked again after the edit and looked
  // for after the removal.
  const choir = bank.use(PublicContacts).of(demo).at(-1);
  const stored = {
    landLineExtension: '007',
    customValues: { hours: 'Mondays' },
    image: { id: expect.any(String) },
  };
  // The form was never given an address, yet the contact gets the member's first one.
  expect(choir).toMatchObject({ ...stored, addressId: demo.addresses[0]?.id });

  await app.tap(app.button('Edit public contact').last());
  await app.tap('Private');
  await confirmWithPassword(app);
  await app.seeNotice('has been edited');
  // Making the contact private must leave the extension, the opening hours and the image as they
  // were stored before.
  expect(choir).toMatchObject({ ...stored, hidden: true });
  await app.tap(app.button('Edit public contact').last());
  await app.tap(app.content.locator('#remove'));
  await app.tap('Yes');
  await enterPassword(app);
  await app.seeNotice('has been removed');
  expect(bank.use(PublicContacts).of(demo)).not.toContain(choir);
});

it("keeps an address's position until the address itself changes", async () => {
  const app = await start({ as: 'shop' });
  const shop = app.server.bank.members.get('shop');
  // The spread turns a missing address into an empty object, so that id falls back to an empty
  // string instead of the test failing on undefined.
  const { id = '', location } = { ...shop.addresses[0] };
  const save = async () => {
    await app.tap('Save');
    await app.until('HOME');
  };
  await app.open('EDIT_ADDRESS', { id });
  await app.screenshot('address');
  await app.fill('E-mail', 'door@example.org');
  await save();
  // An e-mail address says nothing about the place, so the position stays. The change of city and
  // zip code below must clear it, because the old position no longer belongs to that address.
  expect(shop.addresses[0]).toMatchObject({ location, contactInfo: { email: 'door@example.org' } });

  await app.open('EDIT_ADDRESS', { id });
  await app.fill('City', 'Nowhere');
  await app.fill('Zip code', '1000');
  await save();
  expect(shop.addresses[0]?.location).toBeUndefined();

  // A userId in place of an address id opens an empty form, and saving it adds an address to the
  // member.
  await app.open('EDIT_ADDRESS', { userId: 'self' });
  await app.fill('Name', 'Store');
  await app.fill('Address line 1', 'Quay 9');
  await app.tap('View map location');
  await app.pins.waitFor();
  await app.screenshot('addressMap');
  await app.tap('Close');
  await save();
  await app.seeNotice('created successfully');
  // No position was typed in: the new address has one after its map was viewed.
  expect(shop.addresses.at(-1)).toMatchObject({ name: 'Store', location: { latitude: expect.any(Number) } });
});

it('adds a phone, verifies it, and switches its text messages on and off', async () => {
  const app = await start({ as: 'demo' });
  const { bank, faults } = app.server;
  const demo = bank.members.get('demo');
  // Without the id of a phone these pages have nothing to work on. Each must say so and return to
  // the home page.
  for (const anchor of ['ENABLE_PHONE_FOR_SMS', 'DISABLE_PHONE_FOR_SMS', 'EDIT_PHONE'] as const) {
    await app.beginToOpen(anchor);
    await app.seeNotice('not available');
    await app.until('HOME');
  }
  await app.followLink('tesmar://editPhone?userId=self&canCreateMobile=true');
  await app.field('Mobile phone').waitFor();
  await app.open('USER_PROFILE', { id: demo.id });
  await app.tap('Create new phone');
  await app.until('EDIT_PHONE');
  await app.screenshot('phoneKind');
  // Next without a choice leads to the form for a landline, recognizable by its extension field.
  // Going back must still allow the other kind to be chosen.
  await app.tap('Next');
  await app.field('Landline phone extension').waitFor();
  await app.back();
  await app.tap('Mobile phone');
  await app.tap('Next');
  await app.fill('Name', 'Work');
  await app.fill('Mobile phone', '687654321');
  await app.screenshot('phone');
  await confirmWithPassword(app);
  await app.until('USER_PROFILE');
  const phone = demo.phones.at(-1);
  const id = phone?.id ?? '';
  // A new phone starts out unverified, which is why enabling it for SMS below asks for a code.
  expect(phone).toMatchObject({ kind: 'mobile', name: 'Work', verified: false });

  await app.open('ENABLE_PHONE_FOR_SMS', { id });
  await app.screenshot('enable');
  await app.tap('Confirm');
  await app.seeNotice('Verification code is required');
  await app.tap('Send verification code');
  await app.seeNotice('has been sent');
  await app.fill('Verification code', '1');
  await app.tap('Confirm');
  await app.seeNotice('code is invalid');
  expect(await app.markedFields()).toEqual(['Verification code']);
  await app.tap('Send verification code');
  await app.seeNotice('has been sent');
  const answer = await holdAnswer(app, /\/verify/);
  // Confirm is tapped three times with the same code: first the answer to the verification is
  // lost, then enabling is refused with 403, and then it succeeds. The member must not have to ask
  // for another code in between.
  answer.lose();
  await app.fill('Verification code', bank.outbox.lastCode());
  await app.tap('Confirm');
  await app.seeNotice('Could not connect');
  faults.add({ path: '/enable-for-sms', status: 403, body: { code: 'permissionDenied' } });
  await app.tap('Confirm');
  await app.seeNotice('permission');
  await app.tap('Confirm');
  await app.until('USER_CONFIGURATION');
  await app.seeNotice('now enabled for SMS');

  // The page lists an action per phone, so the pattern needs the phone's name as well.
  await app.tap(/^Disable.*Work/);
  await app.until('DISABLE_PHONE_FOR_SMS');
  await app.screenshot('disable');
  await enterPassword(app);
  await app.seeNotice('was disabled');
  // Disabling the text messages must not undo the verification.
  expect(phone).toMatchObject({ verified: true, enabledForSms: false });

  await app.open('EDIT_PHONE', { id });
  // The warning belongs to a changed number and not to the opening of the page. A single key press
  // is enough to bring it up.
  expect(await app.notice.count()).toBe(0);
  await app.field('Mobile phone').press('5');
  await app.seeNotice('Changing the number of a verified');
  await app.tap('Remove');
  await app.tap('Yes');
  await enterPassword(app);
  await app.seeNotice('removed');
  expect(demo.phones).not.toContain(phone);
});

it('shows the dialing code of a number from abroad in the list, where another choice replaces it', async () => {
  const app = await start({ as: 'shop' });
  const [phone] = app.server.bank.members.get('shop').phones;
  // Object.assign returns the phone object itself, so stored.number later reads what the server
  // holds after each save.
  const stored = Object.assign(phone ?? {}, { number: '+491511234567' });
  const edit = async (change: () => Promise<void>) => {
    await app.open('EDIT_PHONE', { id: phone?.id ?? '' });
    await app.see('+49');
    // The dialing code stands apart from the field: +491511234567 is shown as +49 and 1511234567.
    expect(await app.field('Mobile phone').inputValue()).toBe('1511234567');
    await change();
    await app.screenshot('phoneAbroad');
    await app.tap('Save');
    await app.seeNotice('The phone has been edited');
    return stored.number;
  };
  // Only the name changes here, so the number must come back exactly as it was stored, without a
  // space after the code.
  expect(await edit(() => app.fill('Name', 'Van'))).toBe('+491511234567');
  // Another country replaces +49 and leaves the digits alone: 1511234567 becomes "+598
  // 1511234567".
  expect(await edit(() => app.choose(app.content.locator('.countryPanel'), /Uruguay/))).toBe(
    '+598 1511234567',
  );
});

it('sends back unchanged what the user may not edit', async () => {
  const app = await start({ as: 'shop', version: '4.12', width: 320 });
  // The id, internal name and label are all the same word, so a field can be found on the page by
  // the key of its value.
  const define = (internalName: string, section: string) =>
    ({
      id: internalName,
      internalName,
      name: internalName,
      type: 'string',
      control: 'text',
      section: { id: section, name: section },
    }) as const;
  const user = { username: 'kept', version: 3, customValues: { fixed: 'a', unseen: 'b', open: 'c' } };
  // The four fields differ in what the user may do: open can be edited, fixed can only be seen,
  // unseen has a value but no entry among the actions, and empty has an entry but no value.
  const userData: UserDataForEdit = {
    user,
    customFields: [
      define('fixed', 'Trade'),
      define('open', 'Trade'),
      define('unseen', 'Secret'),
      define('empty', 'Secret'),
    ],
    profileFieldActions: { fixed: {}, empty: {}, open: { edit: true } },
  };
  const savedUser = await saveWith(app, 'EDIT_USER', userData, async () => {
    // Neither field of the section Secret has anything to show, so its heading must be absent as
    // well. The single text box is the one for open.
    expect(await app.content.locator('.formSection').allInnerTexts()).toEqual(['Trade']);
    expect(await app.content.getByRole('textbox').count()).toBe(1);
    await app.fill('open', 'd');
  });
  // The body must hold the fixed and the unseen value, too, and the version as it was loaded. Only
  // open goes from c to d.
  expect(savedUser).toEqual({ ...user, customValues: { ...user.customValues, open: 'd' } });

  const onlyPrivacy = { edit: false, remove: false, managePrivacy: true };
  // Returns the edit step for saveWith. With only the right to manage privacy there must be no
  // text box and no Remove button, just the choice Private.
  const makePrivate = (name: string) => async () => {
    expect(await app.content.getByRole('textbox').count()).toBe(0);
    expect(await app.button('Remove').count()).toBe(0);
    await app.tap('Private');
    await app.screenshot(name);
  };
  // street is not among the enabled fields but must still be sent back. The long name has to fit a
  // page 320 pixels wide.
  const address = { name: 'x'.repeat(100), addressLine1: HOSTILE, street: 'Unshown' };
  const addressData: AddressData = {
    ...onlyPrivacy,
    address,
    enabledFields: ['addressLine1', 'zip'],
    useMap: true,
  };
  expect(await saveWith(app, 'EDIT_ADDRESS', addressData, makePrivate('addressPrivacy'))).toEqual({
    ...address,
    hidden: true,
  });
  const phone = { name: 'Desk', number: '055 0012', verified: true, enabledForSms: false };
  const phoneData: PhoneData = { ...onlyPrivacy, phone, type: 'landLine', extensionEnabled: true };
  expect(await saveWith(app, 'EDIT_PHONE', phoneData, makePrivate('phonePrivacy'))).toEqual({
    ...phone,
    hidden: true,
  });

  const mobile = { name: 'Mobile', number: '+31 612345678', verified: false, enabledForSms: false };
  const mobileData: PhoneData = { phone: mobile, type: 'mobile', smsEnabled: true, manuallyVerify: true };
  // Verified goes on, SMS goes on, and Verified goes off again. Hiding the choice for SMS must
  // also undo it, so the body equals the phone as it was loaded, with enabledForSms false.
  const savedMobile = await saveWith(app, 'EDIT_PHONE', mobileData, async () => {
    await app.tap('Verified');
    await app.tap('Enabled for SMS');
    // This hides the choice for SMS.
    await app.tap('Verified');
  });
  expect(savedMobile).toEqual(mobile);
});
