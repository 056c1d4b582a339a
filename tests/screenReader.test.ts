import { expect, test } from 'vitest';
import { journey } from './journey';
import { balanceOf } from './journey/paying';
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
  await keyboard.type('1234');
  await keyboard.press('Enter');

  await reader.hear('Welcome back Dana Demmer');
  await reader.press('button "Payment"');
  await reader.hear('heading "Payment"');
  await reader.type('textbox "Login name"', 'ben');
  await reader.press('button "Next"');
  await reader.hear('heading "Make payment"');
  await reader.type(/textbox "Amount/, '5');
  await reader.press('button "Make payment"');
  await reader.hear('heading "Confirm payment"');
  await reader.press('button "Next"');
  await reader.hear('textbox "Enter Password here"');
  await keyboard.type('1234');
  await keyboard.press('Enter');
  await reader.hear('The payment was successful');
  expect(await app.page.title()).toBe('Transaction details');
  expect(balanceOf(app, 'ben')).toBeCloseTo(before + 5);

  await reader.press('button "Logout"');
  await reader.hear('dialog "Are you sure you want to logout?"');
  await reader.press('button "Yes"');
  await reader.hear('heading "Login"');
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
  expect(places).toEqual([...places].sort((a, b) => a - b));
});
