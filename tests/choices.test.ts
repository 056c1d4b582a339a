/*
 * Fills the trial forms with choice fields, address boxes and user searches, and reads the outcome
 * from the notice after Submit, which lists the values joined by " | ". That notice is the proof
 * of what a form really holds, as opposed to what it displays. Another test measures the option
 * list on very low screens, where both the options and the buttons below them must stay within
 * reach.
 */
import { expect, it } from 'vitest';
import { drag, journey } from './journey';

const { start } = journey();

it('chooses from lists and ticks boxes', async () => {
  const app = await start({ as: 'demo', fixture: 'choicesTrial' });
  await app.openTrial('Choices');
  await app.tap(app.field('Country'));
  await app.screenshot('countries');
  await app.popup.getByPlaceholder('Search').fill('germ');
  await app.tap('Germany (+49)');
  await app.screenshot('country-found');
  await app.tap('Confirm');

  await app.tap(app.field('Goods'));
  await app.tap('Cheese');
  await app.field('Bikes').check();
  await app.screenshot('goods');
  await app.tap('Confirm');

  for (const text of ['Later', 'Friday', 'I accept the terms']) await app.tap(text);
  const box = app.page.getByRole('textbox', { name: 'Send to' });
  await box.fill('anna@example.org');
  await box.press('Enter');
  // No Enter follows this address, unlike the first. Submit must still include it.
  await box.fill('bert@example.org');
  await app.screenshot('choices');
  await app.tap('Submit');
  // The country arrives as its code, not as the label that was tapped, and several choices in one
  // field are joined by commas.
  await app.seeNotice('DE | Cheese,Bikes | Later | Friday | true | anna@example.org,bert@example.org');

  // The tap turns the typed address into a chip on a new line, which moves the button. The tap must still count.
  await box.fill('carla.moreno@example.org');
  await app.button('Submit').tap();
  await app.seeNotice('bert@example.org,carla.moreno@example.org');
});

it.each([
  ['on a phone held sideways, with the largest text', 844, 390, 'large'],
  ['at a computer with 250 % zoom', 512, 290],
] as const)(
  'leaves room for two options, and a way to the buttons, %s',
  async (_, width, height, look?: 'large') => {
    // The second case has no look, and spreading undefined adds nothing to the options.
    const app = await start({ as: 'demo', fixture: 'choicesTrial', ...(look && { look }) });
    const { page, popup } = app;
    await app.openTrial('Choices');
    await page.setViewportSize({ width, height });
    await app.tap(app.field('Country'));
    const list = popup.locator('.optionsItemsContainer');
    // If no row is found, its height falls back to 0 and the check for 48 pixels fails, instead of
    // the comparison with twice the row passing unnoticed.
    const [room = 0, row = 0] = await list.evaluate((element) => [
      element.clientHeight,
      element.querySelector('.selectionOptionRow')?.clientHeight,
    ]);
    expect(row).toBeGreaterThanOrEqual(48);
    expect(room).toBeGreaterThanOrEqual(2 * row);
    await app.screenshot(`low-list-${width}`);

    // At its end, the list hands the finger's way on to the popup.
    await list.evaluate((element) => element.scrollTo(0, element.scrollHeight));
    const { y = 0 } = (await list.boundingBox()) ?? {};
    await drag(page, y + 60, 5);
    // What is left to scroll must come down to 0. The position can be a fraction while the heights
    // are whole numbers, hence the rounding up: 500 - 290 - 209.4 would leave 0.6, but with 210 it
    // leaves 0.
    await expect
      .poll(() => popup.evaluate((box) => box.scrollHeight - box.clientHeight - Math.ceil(box.scrollTop)))
      .toBeLessThanOrEqual(0);
    await app.tap('Confirm');

    // A single option leaves no empty row below it.
    await app.tap(app.field('Town'));
    // The locator now finds the list of the new popup, while "row" is still the height measured in
    // the first one. With an option of 48 pixels in a list of 96, 48 would be empty, which is more
    // than the 24 allowed.
    const empty = await list.evaluate((box) => box.scrollHeight - (box.firstElementChild?.clientHeight ?? 0));
    expect(empty).toBeLessThan(row / 2);
  },
);

it('finds users by a search and by what is typed', async () => {
  const app = await start({ as: 'demo', fixture: 'choicesTrial' });
  await app.openTrial('Users');
  await app.requests();
  const search = async (label: string, text: string) => {
    await app.tap(app.field(label));
    // The text goes to whatever has the focus, so the tap before it must have put the cursor into
    // the search box.
    await app.page.keyboard.insertText(text);
  };
  await search('Found', 'an');
  await app.see('Anna Lindqvist');
  await app.screenshot('search');
  // This name contains "an" as well, so its absence is due to the exclusion that the request asks
  // for. Anna has been awaited first, otherwise a list that is still empty would pass.
  expect(await app.popup.innerText()).not.toContain('Dana Demmer');
  expect(await app.requests({ withQuery: true })).toContainEqual(
    expect.stringMatching(/^GET \/users\?ignoreProfileFieldsInList=true&keywords=an&usersToExclude=\w+$/),
  );
  await app.tap('Anna Lindqvist');
  for (const name of ['Ben Okafor', 'Corner Bakery']) {
    await search('Many', name);
    await app.tap(name);
  }

  await app.fill('Typed', 'carla');
  // The name must have been recognised before Submit, because the form hands over the user found,
  // Carla Moreno, and not the typed "carla".
  await app.page.locator('.inputTextfieldValid:visible').waitFor();
  await app.screenshot('users');
  await app.tap('Submit');
  await app.seeNotice('Anna Lindqvist | Carla Moreno | Ben Okafor,Corner Bakery');
  // Typing another name drops Carla at once, even if the search for that name is still running at the tap.
  await app.fill('Typed', 'nobody');
  await app.tap('Submit');
  await app.seeNotice('Anna Lindqvist | undefined | Ben Okafor,Corner Bakery');
  // Polled, because the search may start later than the tap on Submit.
  await expect.poll(() => app.requests()).toContain('GET /users/nobody');
});
