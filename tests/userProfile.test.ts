/*
 * Opens users' profiles in different roles and checks what they show, which actions they offer and
 * where those lead. From there it goes on to contacts, QR codes and agreements. Most tests arrange
 * the demo bank first, by adding views or changing members, and then let the app show the result.
 * Destinations are read from the buttons without leaving the page, while changes are checked in
 * the bank, in the requests or in what the app shows next.
 */
import { expect, it } from 'vitest';
import type * as Core from '@/client/main';
import { Decimal } from '@/utils/Decimal';
import { Agreements } from '../demo/server/features/access/agreements';
import { Contacts } from '../demo/server/features/users/contacts';
import { Directory } from '../demo/server/features/users/Directory';
import { type App, journey } from './journey';
import { accountOf } from './journey/paying';
import { titlesOf } from './journey/rows';
import { readQrCode } from './readQrCode';

/**
 * Exists in the page alone. It may be used only inside functions that are handed to `evaluate`;
 * here in the test process it has no value.
 */
declare const core: typeof Core;

const { start, demonstrate } = journey();

/**
 * Collects the labels from both places where a profile lists its actions, so that a missing action
 * can be told from one that has moved.
 */
const actions = (app: App) =>
  app.content.locator('.profileActions button, .menuEntries .inputButtonText').allInnerTexts();
/**
 * Measured in the page: content wider than the window would have to be scrolled sideways.
 */
const overflows = (app: App) => app.content.evaluate((main) => main.scrollWidth > window.innerWidth);

it("leads from one's own profile to the pages that edit it", async () => {
  const app = await start({ as: 'demo' });
  const { id, phones, addresses } = app.server.bank.members.get('demo');
  await app.open('MY_PROFILE');
  expect(await app.requests()).toContain('GET /users/self');
  await app.see('Dana Demmer', 'Piano lessons and a hand in the garden.', 'piano@example.org');
  await app.screenshot('own');
  const shortcuts = [
    ['Edit profile', `EDIT_USER?id=${id}`],
    ['Create new phone', `EDIT_PHONE?userId=${id}&canCreateLandline=true&canCreateMobile=true`],
    ['Edit', `EDIT_PHONE?userId=${id}&id=${phones[0]?.id}`],
    ['Create new address', `EDIT_ADDRESS?userId=${id}`],
    ['Address details', `EDIT_ADDRESS?userId=${id}&id=${addresses[0]?.id}`],
    ['New public contact', `EDIT_CONTACT_INFO?userId=${id}`],
    ['Edit public contact', `EDIT_CONTACT_INFO?userId=${id}&id=`],
  ] as const;
  // Part of the destination is enough, since the one for the public contact ends in an id that is
  // left open here.
  for (const [name, destination] of shortcuts) expect(await app.destinationOf(name)).toContain(destination);
  await app.screenshot('own-end');
  // Fails as soon as one label matches: nobody pays or adds themselves.
  expect(await actions(app)).not.toEqual(
    expect.arrayContaining([expect.stringMatching(/Pay user|contacts|Set reference|View ad/)]),
  );
  await app.tap(app.button(/map/));
  await app.popup.locator('canvas').waitFor();
});

it('offers exactly what the server allows with a user, and keeps hostile texts harmless', async () => {
  const server = await demonstrate();
  const { views, members } = server.bank;
  const [shop, markup] = [members.get('shop'), members.get('markup')];
  // The address carries a question mark and the phone number a hash, which would begin a new part
  // of a link if they got there unchanged.
  markup.email = 'a@b.example?bcc=spy@c.example';
  Object.assign(markup.phones[0] ?? {}, { number: '+31 6 1#2?3' });
  // The profile below grants just the view of references. The right to give one, which "Set
  // reference" needs, belongs to the logged-in user.
  views.permissions.add(() => ({ references: { give: true } }));
  // With this layout the button leads straight to the record, while the tiled type leads to a
  // list. The view gives no count for it, so its label ends in (0).
  const single = {
    id: '52',
    name: 'Licence',
    pluralName: 'Licences',
    layout: 'single',
    useViewPage: true,
  } as const;
  const status = { balance: '12.50', transactionsAllTime: 1204, receivedAllTime: 800, paidAllTime: 404 };
  // Yields false for anyone but the shop, so the other profiles in this test stay as they are.
  views.profile.add(
    (user) =>
      user === shop && {
        online: false,
        references: { score: '4.5', count: 2 },
        accounts: [
          { number: '77', type: { name: 'Till' }, currency: { suffix: ' R', decimalDigits: 2 }, status },
        ],
        records: { visit: { count: 3 } },
        permissions: {
          messages: { send: true },
          references: { view: true },
          marketplace: { webshop: { view: true } },
          records: [
            { type: { id: '51', internalName: 'visit', pluralName: 'Visits', layout: 'tiled' } },
            { type: single },
          ],
          operations: [{ id: '61', label: 'Ask for a quote', scope: 'user', resultType: 'resultPage' }],
        },
      },
  );
  // The narrow screen matters for the last check, where a long name must not widen the page.
  const app = await start({ server, as: 'demo', width: 320 });
  await app.open('USER_PROFILE', { id: shop.id });
  await app.see(
    'Never logged',
    'Account information: Till - 77',
    '12.50 R',
    '800 (total received)',
    'Cake orders',
  );
  expect(await app.content.getByRole('img', { name: '4.5 / 5, (2 ratings)' }).count()).toBe(1);
  // Another user's profile offers nothing to edit.
  expect(await app.button(/Edit|Create new|New public/).count()).toBe(0);
  // The main action has to be near the top. A missing button has no position and fails as well.
  expect((await app.button('Pay user').boundingBox())?.y).toBeLessThan(400);
  await app.screenshot('shop');
  const offers = [
    [/ratings/, `REFERENCES_SEARCH?userId=${shop.id}`],
    ['Pay user', `MAKE_PAYMENT?id=${shop.id}`],
    ['Send message', `EDIT_MESSAGE?userId=${shop.id}`],
    ['Set reference', `REFERENCE_DETAILS?userId=${shop.id}`],
    ['View web shop', `BROWSE_AD_CATEGORIES?kind=WEBSHOP&seller=${shop.id}`],
    ['Visits (3)', `RECORD_USER_TILED?recordTypeId=51&userId=${shop.id}`],
    ['Licences (0)', `RECORD_DETAILS?recordTypeId=52&userId=${shop.id}`],
    ['Ask for a quote', `RUN_CUSTOM_OPERATION?id=61&ownerId=${shop.id}&scope=USER`],
  ] as const;
  for (const [name, destination] of offers) {
    // A pattern may match more than one button, so the first is taken.
    const button = typeof name === 'string' ? app.button(name) : app.button(name).first();
    // Compared as a whole, so a parameter too many fails too.
    expect(await app.destinationOf(button)).toBe(destination);
  }
  await app.screenshot('shop-end');
  await app.text('Cake orders').scrollIntoViewIfNeeded();
  await app.screenshot('shop-middle');

  await app.open('USER_PROFILE', { id: markup.id });
  // The texts of this user must appear as text; an image would mean that they had become elements.
  expect(await app.content.locator('img').count()).toBe(0);
  // The reserved signs arrive encoded: "?" as %3F, "=" as %3D and "#" as %23. The blanks of the
  // phone number are dropped.
  expect(
    await app.content.locator('a').evaluateAll((links) => links.map((a) => a.getAttribute('href'))),
  ).toEqual(['mailTo:a@b.example%3Fbcc%3Dspy@c.example', 'tel:+3161%232%3F3']);
  await app.open('USER_PROFILE', { id: members.get('longname').id });
  await app.screenshot('long');
  expect(await overflows(app)).toBe(false);
});

it('offers cards and no message to an administrator, and an operator the profile of their shop', async () => {
  const server = await demonstrate();
  const { views, members } = server.bank;
  const tokens = [{ type: { id: '5', tokenType: 'nfcTag' }, create: true, activate: true }];
  // The operator loses the right to view profiles; the other roles get the right to handle cards.
  views.permissions.add(({ role }) =>
    role === 'operator' ? { users: { viewProfile: false } } : { tokens: { user: tokens } },
  );
  // The profile itself allows messages to everyone, so if the button is missing, it is because of
  // the administrator's role.
  views.profile.add(() => ({ permissions: { tokens, messages: { send: true } } }));
  const app = await start({ server, as: 'admin', phone: 'android' });
  await app.open('USER_PROFILE', { id: members.get('ben').id });
  expect(await actions(app)).not.toContain('Send message');
  expect(await app.destinationOf('Personalize NFC card')).toBe('PERSONALIZE_FOR_USER');
  expect(await app.destinationOf('Initialize & Personalize NFC card')).toBe('INITIALIZE_CARD');

  await app.logIn('operator');
  await app.open('MY_PROFILE');
  // The shop's profile opens although the operator may not view profiles in general.
  await app.tap('View user profile');
  await app.see('Cake orders');
  expect(await actions(app)).not.toContain('Initialize & Personalize NFC card');
  // The page is refused and never arrives, so the test waits for the notice instead.
  await app.beginToOpen('USER_PROFILE', { id: members.get('ben').id });
  await app.seeNotice('not available');
  await app.open('USER_SEARCH');
  await app.see('Anna Lindqvist');
  // The name is listed, but not as a button, since it would lead to a closed profile.
  expect(await app.button(/Anna Lindqvist/).count()).toBe(0);
});

it("changes the logged-in user's picture only on their own profile", async () => {
  const app = await start({ as: 'broker' });
  const { members } = app.server.bank;
  // Reads the picture that the app itself remembers for the logged-in user, not the one in the
  // bank.
  const ownPicture = () => app.page.evaluate(() => core.Configuration.getCurrentUser()?.image?.id);
  const removePicture = async (login: string) => {
    const member = members.get(login);
    await app.open('USER_PROFILE', { id: member.id });
    await app.screenshot(`managed-${login}`);
    await app.tap('Images');
    await app.tap('Remove');
    // Without a picture the circle falls back to a letter, which is B for both users.
    await expect.poll(() => app.content.locator('.circlePicture').textContent()).toBe('B');
    // The popup with the images stays open after the removal and would lie over the next profile.
    await app.page.evaluate(() => core.shell().popups.hide());
  };
  // The other user comes first. If the broker's own picture were already gone, the check after it
  // would compare nothing with nothing.
  await removePicture('ben');
  expect(await ownPicture()).toBe(members.get('broker').images[0]?.id);
  await removePicture('broker');
  expect(await ownPicture()).toBeUndefined();
});

it.each(['4.17', '4.10'])(
  'adds and removes contacts, also one whose profile is closed, on %s',
  async (version) => {
    const server = await demonstrate({ version });
    const { members } = server.bank;
    // Kenji stays in the contacts, but his profile can no longer be read.
    server.bank.use(Directory).closedProfiles.add(members.get('kenji'));
    const app = await start({ server, as: 'demo' });
    await app.open('USER_PROFILE', { id: members.get('zoe').id });
    await app.tap('Add to contacts');
    await app.seeNotice('Zoë Martin has been added');
    await app.tap('Remove from contacts');
    await app.seeNotice('Zoë Martin has been removed');
    // The page stays and offers the opposite action again.
    await app.see('Add to contacts');

    await app.open('CONTACT_SEARCH');
    await app.screenshot('contacts');
    await app.tap('Kenji Sato');
    await app.until('USER_PROFILE');
    // Without the data of the profile, removing the contact is all that can be done.
    expect(await actions(app)).toEqual(['Remove from contacts']);
    await app.screenshot('closed');
    await app.tap('Remove from contacts');
    // Here the app goes back to the list, unlike with the open profile above, where it stays.
    await app.until('CONTACT_SEARCH');
    await app.see('Maya Patel');
    await app.text('Kenji Sato').waitFor({ state: 'hidden' });

    await app.tap('Add new contact');
    await app.tap('Save');
    await app.seeNotice(version === '4.10' ? 'No user selected' : 'Contact is required');
    await app.tap(app.field(/Select user/));
    // The input can have either role, so both are accepted.
    await app.popup.getByRole('textbox').or(app.popup.getByRole('searchbox')).fill('hugo');
    await app.tap('Hugo Lefèvre');
    await app.tap('Save');
    await app.until('CONTACT_SEARCH');
    await app.see('Hugo Lefèvre');

    // The link names the user, so the form can be saved without choosing one.
    await app.followLink(`tesmar://editContact?userId=${members.get('leila').id}`);
    await app.until('EDIT_CONTACT');
    await app.see(members.get('leila').name);
    await app.tap('Save');
    await app.seeNotice(`${members.get('leila').name} has been added`);

    // The id of the picture comes with the parameters and looks like a path. Its slashes and
    // question mark must be encoded, so that it stays one segment below /images/content.
    await app.open('USER_PROFILE', { id: members.get('kenji').id, username: 'Kenji', image: '../../auth?x' });
    await expect.poll(() => app.sent('GET /images/content/..%2F..%2Fauth%3Fx')).not.toEqual([]);
  },
);

it('notes something about a contact, and filters by it', async () => {
  const app = await start({ as: 'shop' });
  const { bank } = app.server;
  const [shop, zoe] = [bank.members.get('shop'), bank.members.get('zoe')];
  await app.open('USER_PROFILE', { id: zoe.id });
  await app.tap('Add to contacts');
  // Contacts of the shop have fields of their own, so a form opens here instead of the contact
  // being added at once.
  await app.until('EDIT_CONTACT');
  await app.fill('Note', 'Cakes');
  await app.screenshot('new-contact');
  await app.tap('Save');
  await app.see('Remove from contacts');

  // From now on the note can be read but not changed: its text still shows, yet the form has no
  // textbox.
  Object.assign(bank.use(Contacts).shopFields[1] ?? {}, { readonly: true });
  await app.open('CONTACT_SEARCH');
  await app.tap('Zoë Martin');
  await app.until('EDIT_CONTACT');
  await app.see('Cakes');
  expect(await app.content.getByRole('textbox').count()).toBe(0);
  await app.tap(app.field('Relation'));
  await app.tap('Supplier');
  await app.tap('Confirm');
  await app.screenshot('edit-contact');
  await app.tap('Save');
  await app.seeNotice('Zoë Martin has been edited');
  // Saving the relation must not lose the note, although the form could not edit it.
  expect(bank.use(Contacts).find(shop, zoe)?.customValues).toEqual({ note: 'Cakes', relation: 'supplier' });

  await app.tap('Filters');
  await app.tap(app.field('Relation'));
  await app.tap('Supplier');
  await app.tap('Confirm');
  await app.tap('Search');
  // Zoë is listed because of the relation saved above; the other two had it before.
  await expect.poll(() => titlesOf(app)).toEqual(['Café Heron', 'Willow Farm', 'Zoë Martin']);
  await app.tap('Willow Farm');
  await app.tap('To user profile');
  await app.until('USER_PROFILE');
  await app.back();
  await app.until('CONTACT_SEARCH');
});

it('shows a QR code for each account, reports a payment that arrives, and saves optional agreements', async () => {
  const app = await start({ as: 'demo' });
  const { bank } = app.server;
  const demo = bank.members.get('demo');
  const [main, time] = [accountOf(app, 'demo'), accountOf(app, 'demo', 'time')];
  // This kind of identification is not offered to the user, so a notice appears instead of the
  // page.
  await app.beginToOpen('VIEW_USER_IDENTIFICATION', { tokenValue: 'ben', tokenTypeId: 'username' });
  await app.seeNotice('There are not any user identifications');
  await app.open('USER_IDENTIFICATIONS');
  await app.tap('Account number');
  // Takes a fresh look at the code at every poll, as it is redrawn when another account is chosen.
  const code = () => readQrCode(app.page.locator('.qrContent'));
  await expect.poll(code).toBe(main.number);
  await app.screenshot('qr');
  // The number is tied to the end of the label, so that a longer number beginning with the same
  // digits does not match.
  await app.tap(new RegExp(` - ${time.number}$`));
  await expect.poll(code).toBe(time.number);
  // The app has to be listening before the payment is made, or the event would go out unheard.
  await app.untilListening('demo');
  // Paid in the bank directly and not through the app, so the amount can reach the screen only as
  // news from the server.
  bank.ledger.pay({
    from: accountOf(app, 'ben'),
    to: main,
    amount: Decimal.parse('4.25'),
  });
  await app.see(/4\.25/);

  const survey = bank.use(Agreements).all.find(({ name }) => name === 'Yearly survey');
  await app.open('USER_AGREEMENTS');
  await app.tap(app.field('Yearly survey'));
  await app.screenshot('agreements');
  await app.tap('Save');
  await app.seeNotice('Agreements saved successfully');
  // The bank keeps the members who have accepted. If no agreement had this name, the value would
  // be undefined and the check would fail.
  expect(survey?.accepted.has(demo)).toBe(true);
});
