/*
 * Plays whole journeys through the demo application and checks what a screen reader would say and
 * where the focus lands. Most tests attach a ScreenReader to the started app before the steps they
 * judge. They then alternate between acting by key or tap and waiting for the words that prove the
 * next page or field has arrived, so each hear also paces the step after it. The tests of the
 * popup, the frame around a row and the top bar read document.activeElement inside the page
 * instead.
 */
import { expect, test } from 'vitest';
import { journey } from './journey';
import { balanceOf, confirmWithPassword, holdAnswer, typeAmount, UNCLEAR } from './journey/paying';
import { ScreenReader } from './journey/ScreenReader';

const { start } = journey();

test('a member who sees nothing logs in, pays and logs out by keyboard', async () => {
  const app = await start();
  const { keyboard } = app.page;
  const before = balanceOf(app, 'ben');
  const reader = await ScreenReader.start(app);
  await app.openLogin();
  await reader.hear('heading "Login"');
  await reader.type('textbox "User"', 'demo');
  await reader.type('textbox "Password"', 'wrong');
  await keyboard.press('Enter');
  await reader.hear('password are incorrect');
  await reader.hear('textbox "Password"');
  // No move to the field comes first: the login can succeed here only if the focus went back to
  // the password by itself and the new text takes the place of "wrong".
  await keyboard.type('1234');
  await keyboard.press('Enter');

  await reader.hear('Welcome back Dana Demmer');
  // When the counts of messages come, Chromium turns the order of the top bar's buttons round for the tab key.
  await app.untilQuiet();
  await reader.press('button "Payment"');
  await reader.hear('heading "Payment"');
  await reader.type('textbox "Login name"', 'ben');
  await reader.press('button "Next"');
  await reader.hear('heading "Make payment"');
  // The pattern leaves the closing quote out, so it also matches a name with more words after
  // "Amount".
  await reader.type(/textbox "Amount/, '5');
  await reader.press('button "Make payment"');
  await reader.hear('heading "Confirm payment"');
  await reader.press('button "Next"');
  await reader.hear('textbox "Enter Password here"');
  await keyboard.type('1234');
  await keyboard.press('Enter');
  await reader.hear('The payment was successful');
  expect(await app.page.title()).toBe('Transaction details');
  // The balance is a sum of floating point numbers, so it is compared with a small tolerance and
  // against the value read before the login, not against a fixed amount.
  expect(balanceOf(app, 'ben')).toBeCloseTo(before + 5);

  await reader.press('button "Logout"');
  await reader.hear('dialog "Are you sure you want to logout?"');
  await reader.press('button "Yes"');
  await reader.hear('heading "Login"');
});

test('a member who sees nothing finds a product and buys it by keyboard', async () => {
  const app = await start({ as: 'demo' });
  const { keyboard } = app.page;
  const reader = await ScreenReader.start(app);
  await reader.press('button "Marketplace"');
  await reader.hear('heading "Search advertisements"');
  await reader.press('button "Food and drink"');
  await reader.hear('Or select category below');
  await reader.type('textbox "Search by keywords"', 'unicorn');
  await keyboard.press('Enter');
  await reader.hear('No search results');
  await reader.press('button "Back"');
  await reader.hear('heading "Search advertisements"');
  await reader.moveTo('textbox "Search by keywords"');
  // Selects whatever the field still holds, so that "loaf" replaces it. Without this, a leftover
  // "unicorn" would mix with the new word and the search would find nothing.
  await keyboard.press('ControlOrMeta+A');
  await keyboard.type('loaf');
  await keyboard.press('Enter');
  await reader.hear('Results: 2');
  await reader.press(/button "Sourdough loaf/);
  await reader.hear('heading "View advertisement"');
  await reader.press('button "Add to cart"');
  await reader.hear('The product was added to cart');

  await reader.press('button "Back to home"');
  await reader.hear('Welcome back');
  await reader.press(/button "Shopping cart/);
  await reader.hear('heading "Shopping cart"');
  await reader.press('button "Checkout"');
  await reader.hear('heading "Checkout"');
  await reader.press('button "Next"');
  await reader.hear('Select address');
  await reader.moveTo('radio "Custom address"');
  // A browser treats a group of radio buttons as one stop of the tab key, and the arrow keys move
  // the choice inside it. "Home" is therefore reached from "Custom address" by ArrowUp, not by
  // another Tab.
  await keyboard.press('ArrowUp');
  await reader.hear('radio "Home"');
  await reader.press('button "Next"');
  await reader.hear('Confirm order & pay');
  await reader.press('button "Next"');
  await reader.hear('textbox "Password"');
  await keyboard.type('1234');
  await keyboard.press('Enter');
  await reader.hear('The order has been created');
});

test('a new step of a page is heard, and none of its controls waits for another Enter', async () => {
  const app = await start({ as: 'demo' });
  const reader = await ScreenReader.start(app);
  await app.open('PIN_CONFIGURATION');
  // Each character of the string is the label of one button, so this enters 2, 5, 8, 0 in turn.
  for (const key of '2580') await app.button(key).press('Enter');
  await reader.press('button "Next"');
  await reader.hear('heading "Confirm device PIN"');

  await app.open('VOUCHER_TYPE_SELECT');
  await reader.press('button "Gifts"');
  await reader.hear('group "Gifts"');

  await app.open('HOME');
  await reader.press(/^button ".*Tool library/);
  await reader.hear('heading "Tool library"');
  await reader.press('button "Search"');
  await reader.hear('Results: 40+');
  // The number of results is spoken while the focus rests on the heading of the page. A search
  // that pulled the focus to its results would fail here. toMatch with a string looks for a part
  // of the text, so further words around the heading do no harm.
  expect(await reader.getFocus()).toMatch('heading "Tool library"');
});

test('an unclear outcome is spoken once', async () => {
  const app = await start({ as: 'demo' });
  const reader = await ScreenReader.start(app);
  await app.open('SEND_INVITE');
  await reader.type('textbox "E-mail"', 'kim@example.org');
  await app.page.keyboard.press('Enter');
  // The loss is arranged before the tap that sends the request, since an answer that has already
  // arrived can no longer be held back.
  (await holdAnswer(app, '**/invite')).lose();
  await app.tap('Send');
  await app.seeNotice('There was no clear answer');
  expect(await reader.hearAll('There was no clear answer')).toHaveLength(1);

  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '5');
  await app.tap('Make payment');
  (await holdAnswer(app, '**/self/payments')).lose();
  await confirmWithPassword(app);
  await app.see(UNCLEAR);
  // One again, although this is the second unclear outcome of the test: hearAll counts what was
  // spoken since it was last asked, not since the start.
  expect(await reader.hearAll('There was no clear answer')).toHaveLength(1);
});

test('a payment is told after the error of the page that was to follow it, which would cut it off', async () => {
  const app = await start({ as: 'demo' });
  const reader = await ScreenReader.start(app);
  await app.open('MAKE_PAYMENT', { id: app.server.bank.members.get('ben').id });
  await typeAmount(app, '5');
  await app.tap('Make payment');
  // Only GET requests are dropped, so the payment itself goes through and just the page of the new
  // transaction fails to load.
  app.server.faults.add({ path: '/transactions/', method: 'GET', drop: true });
  await confirmWithPassword(app);
  await app.seeNotice(/^Could not connect/);
  const spoken = await reader.hearAll('');
  // Comparing the whole filtered list checks the order and also that neither message is spoken
  // twice.
  expect(spoken.filter((text) => /successful|connect/.test(text))).toEqual([
    expect.stringMatching(/^Could not connect/),
    'The payment was successful',
  ]);
});

test.each(['ACCOUNT_DETAILS', 'NOTIFICATIONS'] as const)(
  'the number of results takes no room, and is not spoken again on the way back: %s',
  async (list) => {
    const app = await start({ as: 'demo' });
    const reader = await ScreenReader.start(app);
    await app.open(list, { typeId: 'main' });
    expect(await reader.hearAll('Results: ')).toHaveLength(1);
    // Zero means that the document is no taller than the window, so the element that carries the
    // number for the screen reader has not stretched the page.
    expect(await app.page.evaluate(() => document.documentElement.scrollHeight - innerHeight)).toBe(0);
    await app.tap(app.content.locator('.rowTitle').first());
    await app.until();
    await app.back();
    expect(await reader.hearAll('Results: ')).toEqual([]);
  },
);

test('in an old web view, the tab key stays in an open popup', async () => {
  const app = await start({ as: 'demo' });
  // An init script runs before the page's own scripts, but just on later loads. The restart after
  // it is what makes the application start without inert.
  await app.page.addInitScript('delete HTMLElement.prototype.inert');
  await app.restart();
  await app.logIn('demo');
  await app.tap(app.page.getByRole('button', { name: 'Logout' }).first());
  await app.popup.waitFor();
  const places: (string | undefined)[] = [];
  for (let press = 0; press < 6; press++) {
    await app.page.keyboard.press('Tab');
    // Yields MAIN or HEADER if the focus has slipped to the page behind the popup, and undefined
    // otherwise. The filter below drops the undefined ones, so an empty list means that none of
    // the six presses left the popup for those parts.
    places.push(await app.page.evaluate(() => document.activeElement?.closest('main, header')?.tagName));
  }
  expect(places.filter(Boolean)).toEqual([]);
});

test('only who moves by the tab key sees a frame around the row to which they come back', async () => {
  const app = await start({ as: 'demo' });
  // Opens the account and comes back with Enter both ways, then reports whether the focused
  // element is the row and how its outline is drawn. If nothing had the focus, the result would be
  // null and the comparison would fail.
  const returnToRow = async () => {
    await app.button(/^Main account/).press('Enter');
    await app.until('ACCOUNT_DETAILS');
    await app.button('Back').press('Enter');
    await app.until('ACCOUNTS');
    return app.page.evaluate(() => {
      const { activeElement: focus } = document;
      return focus && [focus.textContent?.includes('Main account'), getComputedStyle(focus).outlineStyle];
    });
  };
  await app.open('ACCOUNTS');
  expect(await returnToRow()).toEqual([true, 'none']);
  // This press is the sole difference between the two rounds. Enter alone, used in both, does not
  // bring the frame.
  await app.page.keyboard.press('Tab');
  expect(await returnToRow()).toEqual([true, 'solid']);
});

test('the way back leads to the rows from which the user went on, and who taps sees no frame around them', async () => {
  const app = await start({ as: 'demo' });
  const reader = await ScreenReader.start(app);
  const seesFrame = () =>
    app.page.evaluate(
      () => getComputedStyle(document.activeElement ?? document.body).outlineStyle !== 'none',
    );
  const rows: string[] = [];
  for (const [row, title] of [
    [app.button('Accounts'), 'Accounts'],
    [app.text('Main account'), 'Account details'],
    [app.content.locator('.rowTitle').nth(4), 'Transfer details'],
  ] as const) {
    // The text is read before the tap, while the row is still on screen. Adding it at the front
    // makes the list run backwards: the transfer comes first, then "Main account", then
    // "Accounts", which is the order in which the way back meets them.
    rows.unshift(await row.innerText());
    await app.tap(row);
    await reader.hear(`heading "${title}"`);
    // The phone may report only now that its keyboard has closed.
    await app.page.evaluate('onHideKeyBoard()');
    await reader.hear(`heading "${title}"`);
    expect([await app.page.title(), await seesFrame()]).toEqual([title, false]);
  }
  for (const row of rows) {
    await app.back();
    // Only the last line of the row's text is expected, so a row that reads "A", line break, "B"
    // is recognised by "B".
    await reader.hear(row.split('\n').at(-1) ?? '');
    expect([await reader.getFocus(), await seesFrame()]).toEqual([expect.stringMatching(/^button/), false]);
  }
});

test.each([
  ['HOME', 'Tab'],
  ['ACCOUNTS', 'Shift+Tab'],
] as const)('the buttons of the top bar are reached in the order on screen: %s', async (anchor, key) => {
  const app = await start({ as: 'demo' });
  await app.open(anchor);
  const places: number[] = [];
  // Ends at the first press that lands outside the top bar. If the very first one does, the list
  // stays empty and the check of its length fails. The test is for undefined and not for any falsy
  // value, since 0 is a valid left edge.
  for (;;) {
    await app.page.keyboard.press(key);
    const place = await app.page.evaluate(
      () => document.activeElement?.closest('.topBarButton')?.getBoundingClientRect().left,
    );
    if (place === undefined) break;
    if (key === 'Tab') places.push(place);
    else places.unshift(place);
  }
  expect(places).toHaveLength(5);
  // The copy matters, because sort changes its array in place and the list would otherwise be
  // compared with itself. Without the comparing function, numbers are sorted as text, with 1000
  // before 200.
  expect(places).toEqual([...places].sort((a, b) => a - b));
});
