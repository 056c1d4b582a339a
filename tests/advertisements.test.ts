/*
 * Follows advertisements from both sides: buyers view, favor, order and ask, while owners and a
 * broker create, edit, authorize, hide and answer. The tests act through the app's labels, and
 * read or change the demo server's state directly through `app.server.bank`. Faults replace,
 * refuse or delay a response, and must be added before the step that sends the request. `view`,
 * `ask` and `addToGallery` are the steps that several tests or passages share, and each leaves the
 * app ready for the next step.
 */
import { expect, it } from 'vitest';
import { Interests } from '../demo/server/features/marketplace/interests';
import { Market } from '../demo/server/features/marketplace/Market';
import { type App, journey } from './journey';
import { holdAnswer, UNCLEAR } from './journey/paying';
import { titlesOf } from './journey/rows';

const { start, demonstrate } = journey();

/**
 * Kept in the code, so that the uploads need no file on the disk.
 */
const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkqP9fDwADhQHAzHkGzAAAAABJRU5ErkJggg==',
  'base64',
);

const adOf = (app: App, name: string) => app.server.bank.use(Market).get(name);
const view = (app: App, name: string) => app.open('VIEW_AD', { id: adOf(app, name).id });
/**
 * The name must match exactly, because Playwright otherwise accepts any group whose name contains
 * 'price'.
 */
const amount = (app: App, label: string) =>
  app.content.getByRole('group', { name: label, exact: true }).locator('input').first();

/**
 * Needs the gallery to be open already, as it looks for the name inside the popup.
 */
async function addToGallery(app: App, name: string): Promise<void> {
  await app.addImage(name, PICTURE);
  // Wait for the name in the gallery: the row of the upload shows it earlier, while the gallery still ignores taps.
  await app.popup.locator('.imageName', { hasText: name }).waitFor();
}

async function ask(app: App, question: string): Promise<void> {
  await app.tap('Ask a question');
  await app.popup.getByRole('textbox').fill(question);
  // A touch beside the popup must not lose the text.
  await app.page.touchscreen.tap(5, 300);
  // This tap finds its button only if the popup has survived the touch. Waiting for the question
  // afterwards lets callers act on it at once.
  await app.tap('Submit question');
  await app.see(question);
}

it('shows an advertisement and a product, and marks a favourite only when the server has saved it', async () => {
  const app = await start({ as: 'demo' });
  await view(app, 'Oak kitchen chair');
  await app.see('€ 28.00', '€ 35.00', 'Used', 'Not yet, but I am working on its twin.');
  // The chair belongs to Ben, and its status is not shown to other members.
  expect(await app.text('Status').count()).toBe(0);
  await app.screenshot('view');
  const heart = app.button('Favorite');
  // The fault serves for one request: the first tap is refused and leaves the heart unmarked, the
  // second one is saved.
  app.server.faults.add({ path: '/mark-as-favorite', status: 403, body: { code: 'permissionDenied' } });
  await app.tap(heart);
  await app.seeNotice('permission');
  expect(await heart.getAttribute('aria-pressed')).toBe('false');
  await app.tap(heart);
  await app.seeNotice('added to your favorites');
  expect(adOf(app, 'Oak kitchen chair').favoriteOf.size).toBe(1);
  await app.button('Ask a question').scrollIntoViewIfNeeded();
  await app.screenshot('view-end');
  await app.tap('Images');
  await app.popup.getByText('Oak kitchen chair').first().waitFor();
  await app.page.keyboard.press('Escape');

  await view(app, 'Farmhouse cheese, per kilo');
  await app.see('7.50', '0.25', 'P-106');
  await app.tap('Bicycle courier');
  await app.see('€ 2.50', '2 days');
  await app.screenshot('delivery');
  await app.tap('Close');
  // While the answer for the cart is held back, the Enter key on the heart must have no effect.
  // When the answer is then lost, the app can't know whether the product is in the cart, and says
  // so. After that, the heart works again.
  const answer = await holdAnswer(app, /shopping-carts\/items/);
  await app.button('Add to cart').click();
  await heart.press('Enter');
  expect(await heart.getAttribute('aria-pressed')).toBe('false');
  answer.lose();
  await app.seeNotice(UNCLEAR);
  await app.tap(heart);
  await app.seeNotice('added to your favorites');
  for (const notice of ['The product was added to cart', 'added previously']) {
    await app.tap('Add to cart');
    await app.seeNotice(notice);
    // Makes sure that each round gets its own notice: the first may not contain 'previously', the
    // second must.
    expect((await app.notice.innerText()).includes('previously')).toBe(notice.includes('previously'));
  }
  await app.screenshot('product');
  await view(app, 'Basil in a pot');
  await app.see('Out of stock');

  // This response has `canAsk`, but not `questionsEnabled`: the user can still ask a question.
  const { id } = adOf(app, 'Dog walking');
  const deliveryMethods = [{ name: 'By arrangement' }, { name: 'By boat', description: 'In summer.' }];
  const adAddresses = [{ name: 'Boathouse', addressLine1: 'Quay 3' }];
  // A fault with status 200 puts this sparse body in place of the real response. One delivery
  // method has no description and the address has a single line, yet each of them must open a
  // popup with its name. The `id` stays the real one, so the question below goes to an
  // advertisement that the server knows.
  app.server.faults.add({
    path: `/marketplace/${id}`,
    status: 200,
    body: { id, name: 'Bare', canAsk: true, kind: 'webshop', deliveryMethods, adAddresses },
  });
  await view(app, 'Dog walking');
  for (const name of ['By arrangement', 'By boat', 'Boathouse']) {
    await app.tap(name);
    await app.popup.getByRole('heading', { name }).waitFor();
    await app.screenshot(name);
    await app.tap('Close');
  }
  // A locator searches anew at each use, so `heart` now looks at this page. The response above
  // doesn't mention favorites, and no heart is offered.
  expect(await heart.count()).toBe(0);
  await ask(app, 'Two dogs?');
  await app.tap('Remove');
  await app.tap('Yes');
  await app.seeNotice('The question has been removed');
  expect(await app.text('Two dogs?').count()).toBe(0);

  // Not even a name is in this response. Where a user may both buy and remove, the button for
  // removing must look secondary.
  app.server.faults.add({
    path: `/marketplace/${id}`,
    status: 200,
    body: { id, canBuy: true, canRemove: true },
  });
  await view(app, 'Dog walking');
  expect(await app.button('Remove').getAttribute('class')).toContain('secondary');
});

it('creates an advertisement and a copy of it, which both await authorization', async () => {
  const app = await start({ as: 'ben' });
  await app.open('MY_ADVERTISEMENTS');
  await app.tap('New');
  await app.until('AD_DETAILS');
  await app.tap('Save');
  await app.seeNotice('Title is required');
  await app.fill(/^Title/, 'Bird house');
  await app.choose(/^Categories/, 'Garden');
  await amount(app, 'Price').fill('12');
  await app.field(/^Description/).fill('For wrens and sparrows');
  await app.chooseImage();
  await app.screenshot('new');
  await app.tap('Save and insert new');
  await app.seeNotice('created successfully');
  const first = adOf(app, 'Bird house');
  // The amount '12' is sent as '12.00', and the picture by the id under which the server has
  // stored it. Nothing is submitted for authorization yet, so the advertisement starts as a draft.
  expect(app.sent('POST /self/marketplace').at(-1)).toMatchObject({
    kind: 'simple',
    price: '12.00',
    submitForAuthorization: false,
    promotionalPeriod: null,
    images: [first.images[0]?.id],
  });

  // The form for the next advertisement keeps the category, so the test only fills in a title and
  // a description.
  await app.see('Garden');
  await app.fill(/^Title/, 'Bat box');
  await app.field(/^Description/).fill('For the gable');
  await app.tap('Save');
  await app.until('VIEW_AD');
  await app.see('Bat box', 'Draft');
  await app.screenshot('own');
  await app.tap('Submit for authorization');
  await app.see('Pending');
  await app.seeNotice('submitted for further authorization');
  await app.tap('Set as draft to edit');
  await app.see('Draft');
  await app.tap('Remove');
  await app.tap('Yes');
  await app.seeNotice('has been removed');
  // Waits for the list first. Counting 'Bat box' on a page that is still loading would prove
  // nothing.
  await app.see('Bird house');
  expect(await app.text('Bat box').count()).toBe(0);

  await app.tap('Filters');
  await app.choose('Status', 'Draft');
  await app.tap('Search');
  await expect.poll(() => titlesOf(app)).toEqual(['Bird house']);
  await app.screenshot('my-ads');
  // Switches authorization off after the draft was made, so opening the draft must tell its owner
  // that the step is no longer needed.
  app.server.bank.use(Market).supervised.clear();
  await app.open('AD_DETAILS', { id: first.id });
  await app.seeNotice('Authorization is no longer required');
});

it.each(['4.17', '4.13'] as const)('edits and hides an advertisement on %s', async (version) => {
  const server = await demonstrate();
  const market = server.bank.use(Market);
  // Without this, the changes below would have to be authorized first.
  market.supervised.clear();
  // The two runs also cover both limits: two categories on 4.17, a single one on 4.13.
  market.maxCategories = version === '4.17' ? 2 : 1;
  const ad = market.get('Oak kitchen chair');
  const app = await start({ server, as: 'ben', version });
  const edit = async () => {
    await app.tap('Edit');
    await app.button('Save and insert new').waitFor();
  };
  // Returns the requests that write the advertisement or read it again for editing. The record is
  // emptied first, or the loading of the form would count as well. Waiting for quiet makes sure
  // that no late request is missed.
  const save = async () => {
    await app.requests();
    await app.tap('Save');
    await app.until('VIEW_AD');
    await app.seeNotice('has been edited');
    await app.untilQuiet();
    // The notice must not lie above the upper edge of the screen. Without a box, the value is
    // undefined and the check fails, too.
    expect((await app.notice.boundingBox())?.y).toBeGreaterThan(0);
    return (await app.requests()).filter((request) => /^PUT|data-for-edit/.test(request));
  };
  await view(app, ad.name);
  await edit();
  await app.screenshot(`edit-${version}`);
  await amount(app, 'Price').fill('40');
  // Only the price has changed, so one PUT is enough. After changes in the gallery, which raise
  // the version on the server, a GET for the current data must come first.
  expect(await save()).toEqual([`PUT /marketplace/${ad.id}`]);
  await app.see('€ 40.00', '€ 28.00', 'Furniture', 'Used');

  await edit();
  await app.tap('Use promotional price');
  await app.tap('Images');
  await addToGallery(app, 'seat.png');
  // The gallery shows the name while the picture is still loading, and ignores taps until the picture is there.
  await app.page.locator('.imageGalleryAction[aria-pressed=false]').waitFor();
  await app.tap('Main image');
  // The main image is the first one in the server's list, so 'seat.png' has to move to index 0.
  await expect.poll(() => ad.images[0]?.name).toBe('seat.png');
  await app.page.locator('.imageGalleryAction-highlight').waitFor();
  await app.tap('Close');
  expect(await save()).toEqual([`GET /marketplace/${ad.id}/data-for-edit`, `PUT /marketplace/${ad.id}`]);
  expect(ad.promotion).toBeUndefined();

  // Adding a picture and removing it again changes nothing in the end, but raises the advertisement's version on the
  // server. Saving must send the new version.
  ad.images = [];
  await edit();
  await app.tap('Images');
  await addToGallery(app, 'back.png');
  await app.untilQuiet();
  await app.tap('Remove');
  await expect.poll(() => ad.images.length).toBe(0);
  await app.tap('Close');
  // The check is in `save` itself: if the server refused an outdated version, the notice 'has been
  // edited' would not appear.
  await save();

  await app.tap('Hide ad');
  await app.see('Hidden');
  await app.tap('Unhide ad');
  await app.see('Published');
});

it('brings a question to the owner, who answers or removes it', async () => {
  const buyer = await start({ as: 'demo' });
  await view(buyer, 'Raspberry cake');
  await ask(buyer, 'Any nuts in it?');

  // Both apps use one server, so the owner finds the question that the buyer has just asked.
  const app = await start({ server: buyer.server, as: 'shop' });
  await app.open('AD_QUESTIONS');
  await app.see('May I bring my daughter?');
  await app.screenshot('questions');
  await app.tap('Filters');
  await app.tap('Webshop');
  await app.tap('Search');
  await app.tap('Any nuts in it?');
  // The pattern finds a label that starts with 'Answer', but not 'Answer question'. Two spaces
  // count as no answer.
  await app.fill(/^Answer\b(?! question)/, '  ');
  await app.tap('Submit');
  await app.seeNotice('Answer is required');
  await app.screenshot('answer');
  await app.fill(/^Answer\b(?! question)/, ' Almonds ');
  await app.tap('Submit');
  await app.seeNotice('The answer was submitted');
  // Exactly one answer has reached the server: the blank one was stopped in the app, and the
  // spaces around 'Almonds' are sent as typed.
  expect(app.server.seen.filter(({ url }) => url.endsWith('/answer')).map(({ body }) => body)).toEqual([
    ' Almonds ',
  ]);
  await expect.poll(() => titlesOf(app)).toEqual(['Sourdough loaf']);
  await app.tap('Sourdough loaf');
  await app.tap('Remove');
  await app.tap('Yes');
  await app.see('No search results');

  await view(buyer, 'Raspberry cake');
  await buyer.see('Almonds');
  // The buyer could remove a question before it was answered, but not this one any more.
  expect(await buyer.button('Remove').count()).toBe(0);
});

it('edits interests, and keeps their user also while the look-up of the user is pending', async () => {
  const app = await start({ as: 'demo' });
  const { bank, faults } = app.server;
  const ben = bank.members.get('ben');
  const kept = [...bank.use(Interests).byId.values()].find(({ seller }) => seller === ben);
  await app.open('AD_INTERESTS');
  await app.see('Keywords: piano, notes', 'Category: Services / Lessons / Music');
  await app.screenshot('interests');

  // Delays the look-up of Ben by three seconds, so that the form is filled in and saved while it
  // is still pending.
  faults.add({ path: `/${ben.id}`, delay: 3000 });
  await app.tap("From Ben's workshop");
  await app.field('Min. price').first().fill('0');
  await app.field(/^Name/).press('Tab');
  await app.button('Save').press('Enter');
  await app.seeNotice('has been edited');
  // Exactly one PUT may be sent, and it must name Ben although the form hasn't received his data
  // yet. A minimum of '0' is kept as '0.00' and doesn't count as empty.
  expect(app.sent(`PUT /marketplace-interests/${kept?.id}`)).toMatchObject([
    { version: 0, user: ben.id, category: null, minPrice: '0.00', maxPrice: '50.00' },
  ]);

  await app.tap('Create ad interest');
  await app.tap('Save');
  await app.seeNotice('Name is required');
  await app.fill(/^Name/, 'Wheels');
  await app.choose('Category', 'Bicycles and sport');
  await app.screenshot('interest');
  await app.tap('Save');
  await app.tap('Category: Bicycles and sport');
  await app.tap('Remove');
  await app.tap('Yes');
  await app.seeNotice('has been removed');
  expect(await app.text('Wheels').count()).toBe(0);
});

it("publishes a member's next advertisement under their name, too, when a broker inserts it", async () => {
  const app = await start({ as: 'broker' });
  const carlas = [...app.server.bank.use(Market).ads].find(({ owner }) => owner.username === 'carla');
  await app.open('AD_DETAILS', { id: carlas?.id ?? '' });
  await app.tap('Save and insert new');
  // The existing advertisement is saved as an edit, and the empty form that follows stays with its
  // owner, Carla, rather than passing to the broker.
  await app.seeNotice('edited');
  await app.see('Create new advertisement', 'Carla Moreno');
  await app.screenshot('for-carla');
  await app.fill(/^Title/, 'Picnic basket');
  await app.field(/^Description/).fill('For four');
  await app.tap('Save');
  await app.until('VIEW_AD');
  await app.see('Picnic basket', 'Carla Moreno');
});
