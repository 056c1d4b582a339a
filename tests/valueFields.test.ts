/*
 * Tests the fields that turn typed text and chosen options into values, on the trial pages
 * "Numbers", "Form" and "Filters" of a fixture. The tests fill the fields as a user would and then
 * ask the fixture, through `read`, what the fields now hold. What is typed and what is held often
 * differ, and the expected objects record that difference. The last test takes its search texts
 * and expected ids from the bank of the demo server.
 */
import { expect, it } from 'vitest';
import type { HostLibrary } from '@/host/HostLibrary';
import { Market } from '../demo/server/features/marketplace/Market';
import { Records } from '../demo/server/features/records/Records';
import type { ValueFields } from './fixtures/valueFieldsTrial';
import { journey } from './journey';
import type { App } from './journey/App';

/**
 * Defined by the fixture inside the page, so it can be used only in code that `page.evaluate` runs
 * there.
 */
declare const valueFields: ValueFields;

const { start } = journey();

/**
 * The values cross from the browser as JSON text. Expectations therefore compare plain objects,
 * strings and nulls, and a property that is undefined in the page is absent here.
 */
const read = async (app: App): Promise<unknown> =>
  JSON.parse(await app.page.evaluate(() => JSON.stringify(valueFields.read())));

/**
 * `box` is a CSS selector for the element around the field. Several options can be given for a
 * field that allows more than one.
 */
const choose = (app: App, box: string, ...options: string[]) =>
  app.choose(app.content.locator(box).getByRole('combobox'), ...options);

it('types amounts and a phone number, and chooses a distance, a period and a size', async () => {
  const app = await start({ as: 'demo', phone: 'android', fixture: 'valueFieldsTrial' });
  await app.openTrial('Numbers');
  await app.screenshot('numbers-empty');
  await app.fill('Amount', '12a');
  await app.tap('Send');
  await app.seeNotice(/amount/i);
  await app.screenshot('numbers-wrong');

  // When the decimal separator is typed, the field already holds its maximum number of digits.
  await app.fill('Amount', '');
  // The first eight digits fill the field, so the 9 is dropped, yet the comma and the decimals are
  // still accepted: the value becomes `12345678.50`. The keys go to the amount field because
  // `fill` has just focused it.
  await app.page.keyboard.type('123456789,50');
  await choose(app, '.currencyAmountField', '¥');
  await app.content.getByPlaceholder('Amount in Yen').fill('300');
  await choose(app, '.phoneNumberField', 'Italy (+39)');
  await app.content.getByPlaceholder('312 345 6789').pressSequentially('0612345678901');
  await choose(app, '.distance', '5 km');
  await app.page.evaluate(() => {
    const host = globalThis as unknown as HostLibrary;
    const { getCurrentPosition } = host;
    // Replaces the host's function for one call. It puts the real one back before it reports the
    // error, so the first "Find near me" ends in a notice and the second finds a position.
    host.getCurrentPosition = ({ error }) => {
      host.getCurrentPosition = getCurrentPosition;
      error('600');
    };
  });
  await choose(app, '.address', 'Find near me');
  await app.seeNotice(/permission/i);
  await choose(app, '.address', 'Find near me');
  await choose(app, '.preselectedPeriodField', 'Own dates');
  const end = app.content.locator('.datePeriodField').getByLabel('To');
  // The end of a period includes its whole day: this date is held as 23:59:59 on 31 March. The
  // beginning is left empty and stays null.
  await end.fill('2024-03-31');
  await app.see('31/03/2024');
  // Removes only the day: the former date comes back when the user goes on to the next field.
  await end.press('Delete');
  // Pressing a key in this field takes the focus from the date, which is what brings the former
  // date back.
  await app.field('Size').press('ArrowRight');
  await app.see('115%');
  await expect
    .poll(() => read(app))
    .toMatchObject({
      amount: '12345678.50',
      price: { amount: '300', currency: { name: 'Yen' } },
      mobile: '+39 0612345678901',
      distance: { maxDistance: 5, address: { location: { latitude: expect.any(Number) } } },
      period: { begin: null, end: '2024-03-31T23:59:59.000' },
      size: '115',
    });
  await app.screenshot('numbers-filled');
});

it('edits custom fields, shows them and filters by them', async () => {
  const app = await start({ as: 'demo', fixture: 'valueFieldsTrial' });
  await app.openTrial('Form');
  await app.screenshot('custom-form');
  await app.tap('Newsletter');
  await app.fill('Founded', '2020-02-29');
  await app.field('Rate').pressSequentially('2.5');
  // Types key by key, so that the field can format along the way: `1234` turns into `12-34`.
  await app.field('Code').pressSequentially('1234');
  await app.fill('Website', 'a.example');
  await app.field('Story').pressSequentially('Old');
  await app.tap(app.content.locator('.cf-sells').getByText('Honey'));
  await choose(app, '.cf-country', 'Italy');
  await choose(app, '.cf-markets', 'North', 'South');
  await choose(app, '.cf-size', '1,000');
  expect(await read(app)).toMatchObject({
    newsletter: 'true',
    founded: '2020-02-29T00:00:00.000',
    rate: '2.5',
    code: '12-34',
    website: 'http://a.example',
    story: 'Old',
    sells: '3',
    country: 'IT',
    markets: 'n|s',
    size: '1000',
  });
  await app.tap('Show stored');
  await app.see('04/05/2024', 'deed.pdf');
  // `count` does not wait, so the stored values must have been seen first. After that, no visible
  // input may remain.
  expect(await app.content.locator('input:visible, textarea:visible, [contenteditable=true]').count()).toBe(
    0,
  );
  await app.screenshot('custom-shown');

  await app.openTrial('Filters');
  await app.tap(app.content.getByRole('radiogroup', { name: 'Newsletter' }).getByText('No'));
  await app.content.getByRole('group', { name: 'Rate' }).getByPlaceholder('To').pressSequentially('3.5');
  await app.fill('Website', 'a.example');
  await choose(app, '.multiSelectionField:has-text("Main")', 'Apples', 'Honey');
  expect(await read(app)).toEqual(['newsletter:false', 'rate:|3.5', 'website:a.example', 'main:1|3']);
  await app.screenshot('custom-filters');
});

it.each(['4.17', '4.10'])('links each kind of thing in a custom field on a %s server', async (version) => {
  const app = await start({ as: 'demo', version, fixture: 'valueFieldsTrial' });
  const { bank } = app.server;
  const demo = bank.members.get('demo');
  const transfer = [...bank.ledger.transfers.values()].find(({ from }) => from.owner === demo);
  // Each entry gives the text to type and the id that the field must then hold. Where the id is
  // left out, the typed text is itself the id. The two transfer fields are searched by the same
  // number but hold different ids.
  const links = {
    partner: ['Dana', demo.id],
    offer: [[...bank.use(Market).ads][0]?.id],
    visit: [bank.use(Records).all.find(({ owner }) => owner === demo)?.id],
    payment: [transfer?.transactionNumber, transfer?.transactionId],
    transfer: [transfer?.transactionNumber, transfer?.id],
  };
  await app.openTrial('Form');
  for (const [name, [typed = '', id = typed]] of Object.entries(links)) {
    await app.tap(app.content.locator(`.cf-${name}`).getByRole('combobox'));
    await app.popup.getByRole('textbox').fill(typed);
    await app.tap(app.popup.locator('.optionLabel').first());
    // The fields filled in earlier rounds keep their values, so only the current one is compared.
    expect(await read(app)).toMatchObject({ [name]: id });
  }
});
